using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Composition;

/// <summary>
/// A mission's scene under construction, to which subjects add their parts. All beans on these objects belong to the scene's context.
/// </summary>
internal sealed class MissionSetup
{
    public const float SeaBed = -60;

    public required SceneContext Context { get; init; }

    /// <summary>Parent of the HUD's panels. Blackout and dialogs lie above them.</summary>
    public required SceneObject Screens { get; init; }

    /// <summary>The mission's canvas: the parent of its pop-ups.</summary>
    public required SceneObject Canvas { get; init; }

    /// <summary>Height in metres below which the hero has fallen out of the location, and is brought back.</summary>
    public float Depth { get; init; } = SeaBed;

    /// <summary>The object with the hero's control modes.</summary>
    public SceneObject Actors => field ??= AddHolder("Actors");

    public Scene Scene => Context.Object.Scene;
    public World World => Context.World;

    /// <summary>
    /// Adds a root object, whose beans and those of its descendants are registered. Beans that wait for each other start in this order.
    /// </summary>
    public SceneObject AddHolder(string name)
    {
        var holder = Scene.AddObject(name);
        holder.Add(new BeanHolder());
        return holder;
    }
}
