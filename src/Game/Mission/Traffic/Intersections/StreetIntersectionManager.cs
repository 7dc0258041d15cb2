using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.LoadScene;

namespace Halyard.Game.Mission.Traffic.Intersections;

/// <summary>Switches the traffic lights of the location.</summary>
[Singleton]
public sealed class StreetIntersectionManager : Component, IBean, IPostResolved
{
    /// <summary>Seconds. A car that waits for two other lines must not yet count as stuck.</summary>
    public const float ChangeLineInterval = 12;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    private StreetIntersectionContainer? container;

    public IReadOnlyList<StreetIntersection> Intersections => container?.Intersections ?? [];

    public void PostResolved() => loadSceneManager.AddListener<LoadSceneEvent>(loaded =>
    {
        if (loaded.SceneContainer.SceneType != SceneType.Location) return;
        container = loaded.Scene!.Find<StreetIntersectionContainer>();
        ChangeLines();
    }, EventContextType.Scene);

    protected override void OnStep()
    {
        if (container is { IsAlive: true } && Clock.Now > container.NextChange) ChangeLines();
    }

    /// <summary>Also far from the hero: lights are seen, and cars that he sees drive, well beyond the active sectors.</summary>
    private void ChangeLines()
    {
        container?.NextChange = Clock.Now + ChangeLineInterval;
        for (int i = 0; i < Intersections.Count; i++) Intersections[i].ChangeLine();
    }
}
