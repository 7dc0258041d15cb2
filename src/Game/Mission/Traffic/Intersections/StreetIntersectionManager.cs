using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.LoadScene;

namespace Halyard.Game.Mission.Traffic.Intersections;

/// <summary>Switches the traffic lights of the location.</summary>
[Singleton]
public sealed class StreetIntersectionManager : Component, IBean, IPostResolved
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    private StreetIntersectionContainer? container;

    public IReadOnlyList<StreetIntersection> Intersections => container?.Intersections ?? [];

    public void PostResolved() => loadSceneManager.OnLocation(location => container = location.Find<StreetIntersectionContainer>());

    /// <summary>Switches the lights, also far from the hero: they are seen, and cars that he sees drive, well beyond the active sectors.</summary>
    protected override void OnStep()
    {
        if (container is not { IsAlive: true }) return;
        for (int i = 0; i < Intersections.Count; i++) Intersections[i].Update(Clock.Now);
    }
}
