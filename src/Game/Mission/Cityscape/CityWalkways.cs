using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Paths;
using Halyard.Engine.Navigation;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>Streams the navmesh for one size of walker round the camera. Workers build it, one tile after the other.</summary>
internal sealed class CityWalkways(WalkableCity city, int kind, float radius) : Component
{
    /// <summary>Distances to a square at which its ways are found, and at which they are forgotten, in metres.</summary>
    private const float Near = 120, Hold = 220;

    /// <summary>
    /// Seconds between two squares that are found anew, so that a car in a fence does not keep a worker busy, and from a knocked-over thing to the first.
    /// </summary>
    private const float RenewalSeconds = 3, AfterBlast = 1.5f;

    /// <summary>Distance from a thing's middle within which it can be in the way, in metres.</summary>
    private const float ThingReach = 4;

    private readonly HashSet<(int X, int Z)> known = [];
    private readonly HashSet<(int X, int Z)> stale = [];
    private readonly HashSet<Thing> gone = [];
    private double nextRenewal;
    private (int X, int Z) inWork;
    private Task<NavigationTile?>? work;

    /// <summary>Whether nothing is found before somebody of this size wants to know a way.</summary>
    public bool WaitsToBeAsked { get; init; }

    private NavigationMesh Ways => World.Navigation[kind];

    /// <summary>Notes that a thing has been knocked out of the way, or is back.</summary>
    public void SetStanding(Thing thing, bool stands)
    {
        if (!(stands ? gone.Remove(thing) : gone.Add(thing))) return;
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(-1, -1), new(-1, 1), new(1, -1), new(1, 1)])
            if (stale.Add(SquareAt(thing.At + corner * ThingReach))) nextRenewal = Math.Max(nextRenewal, Clock.Now + AfterBlast);
    }

    protected override void OnLateFrame()
    {
        if (World.Picture.Eyes.Count == 0 || (WaitsToBeAsked && !Ways.WasAsked)) return;
        var place = World.Picture.Eyes[0].Transform.Position;
        var eye = new Vector2(place.X, place.Z);
        do
        {
            if (work == null && !BeginNearest(eye)) return;
            // A world that is stepped must know the same ways at the same step, so it waits.
            if (!work!.IsCompleted && !World.Scenes.WaitsForPreparation) return;
            if (work.GetAwaiter().GetResult() is { } tile) Ways.Add(tile);
            known.Add(inWork);
            work = null;
        }
        while (World.Scenes.WaitsForPreparation);
    }

    protected override void OnDestroy()
    {
        foreach (var (x, z) in known) Ways.Remove(x, z);
    }

    private bool BeginNearest(Vector2 eye)
    {
        foreach (var square in known)
            if (DistanceTo(square, eye) > Hold)
            {
                Ways.Remove(square.X, square.Z);
                known.Remove(square);
                break;
            }
        float nearest = Near;
        bool mayRenew = Clock.Now >= nextRenewal;
        var (fromX, fromZ) = SquareAt(eye - new Vector2(Near));
        var (toX, toZ) = SquareAt(eye + new Vector2(Near));
        for (int x = fromX; x <= toX; x++)
            for (int z = fromZ; z <= toZ; z++)
            {
                float distance = DistanceTo((x, z), eye);
                if (distance < nearest && (!known.Contains((x, z)) || (mayRenew && stale.Contains((x, z))))) (inWork, nearest) = ((x, z), distance);
            }
        if (nearest >= Near) return false;
        if (stale.Remove(inWork)) nextRenewal = Clock.Now + RenewalSeconds;
        work = Begin(inWork, [.. gone]);
        return true;
    }

    private Task<NavigationTile?> Begin((int X, int Z) square, Thing[] without)
        => World.Failures.Work<NavigationTile?>(() => city.Build(square.X, square.Z, radius, without), null, () => $"The ways of {square} can't be found.");

    private static (int X, int Z) SquareAt(Vector2 place) => ((int)MathF.Floor(place.X / NavigationTile.Size), (int)MathF.Floor(place.Y / NavigationTile.Size));

    private static float DistanceTo((int X, int Z) square, Vector2 place)
    {
        var corner = new Vector2(square.X, square.Z) * NavigationTile.Size;
        return Vector2.Distance(place, Vector2.Clamp(place, corner, corner + new Vector2(NavigationTile.Size)));
    }
}
