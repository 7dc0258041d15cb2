using System.Text.Json.Nodes;
using Halyard.Engine;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Cheats;

namespace Halyard.Game.Global.Composition;

/// <summary>
/// The global scene under construction, to which subjects add their parts. All beans on these objects belong to the global context.
/// </summary>
internal sealed class GameSetup
{
    public required SceneObject Services { get; init; }

    /// <summary>Parent of the menu's full screens. Toolbar and dialogs lie above them.</summary>
    public required SceneObject Screens { get; init; }

    /// <summary>The menu's canvas: the parent of its pop-ups.</summary>
    public required SceneObject Canvas { get; init; }

    public required GlobalContext Context { get; init; }

    /// <summary>Cheats. They look up services when they are called, so those of a mission are added here too.</summary>
    public required List<Cheat> Cheats { get; init; }

    public World World => Services.World;

    /// <summary>Adds a canvas beside the menu's, for what is also shown over a mission.</summary>
    /// <param name="order">Higher ones lie above lower ones.</param>
    public SceneObject AddCanvas(string name, int order)
    {
        var canvas = Services.Scene.AddObject(name);
        canvas.Add(new Rectangle());
        canvas.Add(new Canvas { Order = order });
        Context.SingletonBeanPresetObjects.Add(canvas);
        return canvas;
    }

    /// <summary>Adds a value to the state that scripts read. It is read from the nearest bean of a type, also of a mission's.</summary>
    /// <param name="name">Dots nest it, as in "counts.people".</param>
    /// <param name="read">Gets null while there is no such bean.</param>
    public void Report<T>(string name, Func<T?, JsonNode?> read) where T : class, IBean
    {
        var live = World.Companion<LiveContexts>();
        World.Report.Add(name, () => read(live.Find<T>()));
    }
}
