using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>Rotors and propellers of a model. Fast ones are drawn as a disc instead of blades.</summary>
public sealed class Rotors
{
    /// <summary>Share of the blades' speed that the eye sees, so that they do not seem to stand still.</summary>
    private const float MostShownRate = 1100;

    private const string DiscPicture = "rotor";

    private readonly List<Rotor> rotors = [];

    /// <param name="kit">The model.</param>
    /// <param name="blades">Parts with the axis about which each turns. One that the model lacks is left out.</param>
    public Rotors(ModelKit kit, params (string Part, Vector3 Axis, float Gear)[] blades)
    {
        foreach (var (name, axis, gear) in blades)
            if (kit.Find(name) is { } part) rotors.Add(new(part, axis, gear, AddDisc(kit, part, name, axis)));
    }

    /// <summary>Reads the picture of the disc, so that the first helicopter need not wait for it.</summary>
    public static void Preload(World world) => world.Effects.GetPicture(DiscPicture);

    /// <param name="rate">Degrees a second of the first rotor.</param>
    /// <param name="blur">From 0 to 1, how far the blades have become a disc.</param>
    /// <param name="delta">Seconds.</param>
    public void Show(float rate, float blur, float delta)
    {
        foreach (var (part, axis, gear, disc) in rotors)
        {
            part.LocalRotation = Quaternion.Normalize(part.LocalRotation * Rotations.About(axis, MathF.Min(rate * gear, MostShownRate) * delta));
            disc.IsEnabled = blur > 0;
            disc.Colour = disc.Colour with { W = blur };
        }
    }

    private static SpriteRenderer AddDisc(ModelKit kit, Transform blades, string name, Vector3 axis)
    {
        var size = kit.Renderer.Model!.Parts.Where(part => part.Name == name).Select(part => part.Levels[0].Bounds.Size).FirstOrDefault();
        var place = (kit.Find(name + "Disc") ?? blades).Object.AddChild("Disc");
        place.Transform.LocalRotation = Rotations.Between(Vector3.UnitZ, axis);
        return place.Add(new SpriteRenderer
        {
            Image = place.World.Effects.GetPicture(DiscPicture), Facing = SpriteFacing.Fixed, Size = new((size - size * axis).Length()),
            CastsShadow = false, IsEnabled = false,
        });
    }

    private sealed record Rotor(Transform Blades, Vector3 Axis, float Gear, SpriteRenderer Disc);
}
