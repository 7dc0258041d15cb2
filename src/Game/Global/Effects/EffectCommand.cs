/*
 * Lets a developer put samples of effects into the world from the console. Run finds the effect by
 * name, works out a spot from the main eye, drops it to the ground or water with FindFoot, and
 * adds a child object whose EffectSample does the playing. The objects stay in a list until a call
 * without words destroys them all.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Development;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Effects;

/// <summary>The console command that shows effects where the developer looks.</summary>
internal sealed class EffectCommand(VFXManager manager, IReadOnlyList<BaseVFX> effects) : Command("effect",
    "NAME [AHEAD UP RIGHT TURN SPEED]: plays an effect, named without its spaces, so many metres ahead, above the ground and to the right, "
    + "turned by degrees and moving by metres a second; without a name all end")
{
    private const float Ahead = 8, GroundSearch = 100;

    private readonly List<SceneObject> shown = [];

    public override string Run(CommandWords words)
    {
        if (words.Count == 0)
        {
            // Destroying the object also ends its effect, because EffectSample stops it in
            // OnDestroy.
            foreach (var sample in shown) sample.Destroy();
            shown.Clear();
            return "";
        }
        // An effect called "Big Fire" is typed as BigFire; upper and lower case count.
        var effect = effects.FirstOrDefault(known => known.Type.Replace(" ", "") == words[0])
            ?? throw new CommandException($"There is no effect \"{words[0]}\".");
        var eye = manager.World.Picture.MainEye?.Transform ?? throw new CommandException("Nobody looks.");
        var forward = eye.Forward.Flat().Unit();
        var foot = FindFoot(eye.Position + forward * words.Number(1, Ahead) + eye.Right * words.Number(3, 0));
        var thing = manager.Object.AddChild("Sample");
        // Unless it is turned it faces the one who looks, as what flies off a wall does.
        thing.Transform.Place(foot + Vector3.UnitY * words.Number(2, 0), Rotations.Euler(0, words.Number(4, 0), 0) * Rotations.Look(-forward));
        thing.Add(new EffectSample { Manager = manager, Effect = effect, Speed = words.Number(5, 0) });
        shown.Add(thing);
        return "";
    }

    /// <summary>The position on the ground, or on the water above it.</summary>
    private Vector3 FindFoot(Vector3 place)
    {
        // The ray starts at the eye's height and goes down. If it hits nothing, the flattened
        // place serves as the ground.
        var ground = manager.World.Physics.Ray(place, -Vector3.UnitY, GroundSearch, LayerMask.Everything);
        var foot = ground.Found ? ground.Point : place.Flat();
        // A water height replaces the ground's; if there is none, the ground's stays.
        return foot.WithY(manager.World.Picture.WaterAt?.Invoke(foot) ?? foot.Y);
    }
}
