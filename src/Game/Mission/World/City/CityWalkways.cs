using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Navigation;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.World.City;

/// <summary>Keeps the ways for one size of walker round the eye known. Workers find them, one square after the other.</summary>
internal sealed class CityWalkways(WalkableCity city, int kind, float radius) : Component
{
    /// <summary>Metres to a square at which its ways are found, and at which they are forgotten.</summary>
    private const float Near = 120, Hold = 220;

    private readonly HashSet<(int X, int Z)> known = [];
    private (int X, int Z) inWork;
    private Task<NavigationTile>? work;

    /// <summary>Nothing is built until somebody asks for a way.</summary>
    public bool IsOnDemand { get; init; }

    private NavigationMesh Ways => World.Navigation[kind];

    protected override void OnLateFrame()
    {
        if (World.Picture.Eyes.Count == 0 || (IsOnDemand && !Ways.IsWanted)) return;
        var place = World.Picture.Eyes[0].Transform.Position;
        var eye = new Vector2(place.X, place.Z);
        do
        {
            if (work == null && !BeginNearest(eye)) return;
            // A world that is stepped must know the same ways at the same step, so it waits.
            if (!work!.IsCompleted && !World.Scenes.WaitsForPreparation) return;
            Ways.Add(work.GetAwaiter().GetResult());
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
        var (fromX, fromZ) = SquareAt(eye - new Vector2(Near));
        var (toX, toZ) = SquareAt(eye + new Vector2(Near));
        for (int x = fromX; x <= toX; x++)
            for (int z = fromZ; z <= toZ; z++)
            {
                float distance = DistanceTo((x, z), eye);
                if (distance < nearest && !known.Contains((x, z))) (inWork, nearest) = ((x, z), distance);
            }
        if (nearest >= Near) return false;
        var (chosenX, chosenZ) = inWork;
        work = Task.Run(() => city.Build(chosenX, chosenZ, radius));
        return true;
    }

    private static (int X, int Z) SquareAt(Vector2 place) => ((int)MathF.Floor(place.X / NavigationTile.Size), (int)MathF.Floor(place.Y / NavigationTile.Size));

    private static float DistanceTo((int X, int Z) square, Vector2 place)
    {
        var corner = new Vector2(square.X, square.Z) * NavigationTile.Size;
        return Vector2.Distance(place, Vector2.Clamp(place, corner, corner + new Vector2(NavigationTile.Size)));
    }
}
