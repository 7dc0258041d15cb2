using System.Numerics;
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

    /// <summary>
    /// Gives green to the street whose cars wait nearest to a place, for a player who arrives there and has not seen the lights before: else he could face
    /// an empty road until they change.
    /// </summary>
    public void OpenStreetNear(Vector3 place)
    {
        const float near = 40;
        (StreetIntersection? Intersection, int Line, float Away) nearest = (null, 0, near);
        foreach (var intersection in Intersections)
            for (int line = 0; line < intersection.Lines.Count; line++)
                foreach (var street in intersection.Lines[line].Streets)
                    if (Vector3.Distance(street.Signal.Stop, place) is var away && away < nearest.Away) nearest = (intersection, line, away);
        nearest.Intersection?.Open(nearest.Line, Clock.Now);
    }

    /// <summary>Switches the lights, also far from the hero: they are seen, and cars that he sees drive, well beyond the active sectors.</summary>
    protected override void OnStep()
    {
        if (container is not { IsAlive: true }) return;
        for (int i = 0; i < Intersections.Count; i++) Intersections[i].Update(Clock.Now);
    }
}
