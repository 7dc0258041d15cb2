using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.LoadScene;

namespace Halyard.Game.Mission.Traffic.Intersections;

public interface IStreetIntersectionManager : IBean
{
    /// <summary>Whether the middle of a crossing lies on a street whose light for people is red.</summary>
    bool IsRedForPeople(Vector3 crossing);
}

/// <summary>Switches the traffic lights of the location.</summary>
[Singleton]
public sealed class StreetIntersectionManager : Component, IStreetIntersectionManager, IPostResolved
{
    /// <summary>Seconds. A car that waits for two other lines must not yet count as stuck.</summary>
    public const float ChangeLineInterval = 12;

    /// <summary>Metres from a street's stop line within which a crossing is that street's.</summary>
    private const float CrossingReach = 5;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    private double nextTime;

    public IReadOnlyList<StreetIntersection> Intersections { get; private set; } = [];

    public void PostResolved() => loadSceneManager.AddListener<LoadSceneEvent>(loaded =>
    {
        if (loaded.SceneContainer.SceneType != SceneType.Location) return;
        Intersections = loaded.Scene!.Find<StreetIntersectionContainer>()?.Intersections ?? [];
        ChangeLines();
    }, EventContextType.Scene);

    public bool IsRedForPeople(Vector3 crossing)
    {
        for (int i = 0; i < Intersections.Count; i++)
            for (int line = 0; line < Intersections[i].Lines.Count; line++)
            {
                var streets = Intersections[i].Lines[line].Streets;
                for (int street = 0; street < streets.Count; street++)
                    if (Vector3.Distance(streets[street].Signal.Stop, crossing) < CrossingReach) return streets[street].PedestrianLights.Status == SignalStatus.Red;
            }
        return false;
    }

    protected override void OnStep()
    {
        if (Clock.Now > nextTime) ChangeLines();
    }

    /// <summary>Also far from the hero: lights are seen, and cars that he sees drive, well beyond the active sectors.</summary>
    private void ChangeLines()
    {
        nextTime = Clock.Now + ChangeLineInterval;
        for (int i = 0; i < Intersections.Count; i++) Intersections[i].ChangeLine();
    }
}
