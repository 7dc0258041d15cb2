using Halyard.Engine.Development;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Particles;

/// <summary>Shows a developer an effect where he looks.</summary>
internal sealed class EffectCommand(World world) : Command("effect", "explosion 8: plays an effect on the ground so many metres ahead; without a name it ends")
{
    private const float Ahead = 6;

    private ParticleSystem? shown;

    public override string Run(CommandWords words)
    {
        shown?.Object.Destroy();
        shown = null;
        if (words.Count == 0) return "";
        if (world.Picture.MainEye?.Transform is not { } eye) throw new CommandException("Nobody looks.");
        var way = eye.Forward.WithY(0);
        var place = eye.Position + way / way.Length() * words.Number(1, Ahead);
        var ground = world.Physics.Ray(place, -System.Numerics.Vector3.UnitY, 100, LayerMask.Everything);
        var thing = world.Scenes.Kept.AddObject("Effect");
        thing.Transform.Position = (ground.Found ? ground.Point : place) + System.Numerics.Vector3.UnitY * words.Number(2, 0.05f);
        shown = thing.Add(new ParticleSystem { Plan = world.Effects.Get(words[0]) });
        shown.Play();
        return $"{words[0]} at {thing.Transform.Position}";
    }
}
