using Halyard.City.Look.Structures;
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Global.LoadScene;

namespace Halyard.Game.Mission.Location.Placed;

/// <summary>The stairs and ladders of a location.</summary>
public interface IWaysUp : IBean
{
    WayUp[] Stairs { get; }

    QuayLadder[] Ladders { get; }
}

/// <summary>Finds them behind the loading screen: whoever searched a whole city for them in play would hold up a frame.</summary>
[Singleton]
public sealed class WaysUp : Component, IWaysUp, IPostResolved
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    public WayUp[] Stairs { get; private set; } = [];

    public QuayLadder[] Ladders { get; private set; } = [];

    public void PostResolved() => loadSceneManager.OnLocation(Take);

    internal void Take(Scene location)
    {
        Stairs = Find<WayUp>(location);
        World.Interlude.Offer();
        Ladders = Find<QuayLadder>(location);
    }

    private static T[] Find<T>(Scene location) where T : Component
    {
        var found = new List<T>();
        location.Collect(found);
        return [.. found];
    }
}
