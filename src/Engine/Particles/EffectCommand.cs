/*
 * Plays a named effect on the ground ahead of the main camera and remembers its object, so that a
 * later run without words can destroy all of them.
 */
using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Particles;

/// <summary>Shows a developer effects where he looks.</summary>
internal sealed class EffectCommand(World world)
    : Command("effect", "explosion 8 1 -2: plays an effect so many metres ahead, above the ground and to the right; without a name all end")
{
    private const float Ahead = 6;

    /// <summary>
    /// Effects that have played out stay listed too, until a run without words empties it.
    /// </summary>
    private readonly List<SceneObject> shown = [];

    public override string Run(CommandWords words)
    {
        if (words.Count == 0)
        {
            foreach (var effect in shown) effect.Destroy();
            shown.Clear();
            return "";
        }
        if (world.Picture.MainEye?.Transform is not { } eye) throw new CommandException("Nobody looks.");
        // Flattening the view direction keeps the distance level when the eye looks up or down.
        // "explosion 8 1 -2" gives 8 metres ahead and 2 to the left.
        var place = eye.Position + eye.Forward.Flat().Unit() * words.Number(1, Ahead) + eye.Right * words.Number(3, 0);
        // Starts at about eye height, so indoors it meets the floor and not the roof.
        var ground = world.Physics.Ray(place, -Vector3.UnitY, 100, LayerMask.Everything);
        var thing = world.Scenes.Kept.AddObject("Effect");
        // It faces the one who looks, as what flies off a wall does.
        var foot = ground.Found ? ground.Point : place.Flat();
        thing.Transform.Place(foot + Vector3.UnitY * words.Number(2, 0.05f), Rotations.Look(eye.Position - place));
        thing.Add(new ParticleSystem { Plan = world.Effects.Get(words[0]) }).Play();
        shown.Add(thing);
        return $"{words[0]} at {thing.Transform.Position}";
    }
}
