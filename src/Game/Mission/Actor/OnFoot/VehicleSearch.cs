using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>Finds the vehicle in front of the hero.</summary>
public sealed class VehicleSearch(LayerMask sourcesLayer) : ISubBean
{
    /// <summary>Degrees by which he must face another vehicle more than the last one found, at which the sign points, or a passing car would come between.</summary>
    private const float Advantage = 30;

    /// <summary>The same for a vehicle of his quest: whoever leans on it means it, even with a passing one before his eyes.</summary>
    private const float QuestAdvantage = 90;

    /// <summary>The same for an empty one over one that he would have to steal from its driver.</summary>
    private const float EmptyAdvantage = 45;

    /// <summary>Metres that he has to go before he means what he walks up to, and not the one at which the sign points.</summary>
    private const float LeastWay = 0.3f;

    /// <summary>Speed in metres a second from which on a vehicle passes by.</summary>
    private const float PassingSpeed = 1.5f;

    /// <summary>Height above his soles of what he walks up to, in metres.</summary>
    private const float LookHeight = 0.8f;

    [Inject] private IVehicleManager[] vehicleManagers = null!;
    [Inject] private IQuestVehicleAdapter questVehicleAdapter = null!;

    /// <summary>Results of the overlap query. It is large, since people and props are found too and must not crowd the vehicles out.</summary>
    private readonly Collider[] vehicleColliders = new Collider[256];

    /// <summary>Where he stood when the sign began to point at what it does.</summary>
    private Vector3 foundFrom;

    /// <summary>The vehicle of the last search, if that found one.</summary>
    public Transform? Found { get; private set; }

    /// <summary>
    /// Finds the vehicle within a radius that he has walked up to, or else the one that he faces most, and returns its id, or -1. The one of the last
    /// search, those of his quest and empty ones have an advantage.
    /// </summary>
    /// <param name="body">Where he stands and how he faces.</param>
    /// <param name="radius">Metres.</param>
    /// <param name="keepsLast">Whether the one of the last search is found again, however he has turned since, as long as it is in reach.</param>
    public int Find(Transform body, float radius, bool keepsLast = false)
    {
        var physics = body.Object.World.Physics;
        var last = Found;
        if (last == null || Vector3.Distance(body.Position, foundFrom) > LeastWay)
        {
            var ahead = physics.Ray(body.Position + Vector3.UnitY * LookHeight, body.Forward, radius, new(sourcesLayer, WithTriggers: true, Except: body.Object));
            if (ahead.Found && RuntimeIDUtils.OwnerOf(ahead.Collider!) is var id && FindManager(id)?.IsPlayerCanGetInVehicle(id) == true
                && !IsPassing(ahead.Collider!.Transform)) return Choose(id, ahead.Collider.Transform);
        }
        int count = physics.Overlap(Probe.Sphere(body.Position, radius), new(sourcesLayer, WithTriggers: true), vehicleColliders);
        int found = RuntimeIDUtils.UndefinedID;
        float smallest = 180;
        Transform? best = null;
        for (int i = 0; i < count; i++)
        {
            int id = RuntimeIDUtils.OwnerOf(vehicleColliders[i]);
            if (FindManager(id) is not { } manager || !manager.IsPlayerCanGetInVehicle(id)) continue;
            var vehicle = vehicleColliders[i].Transform;
            if (keepsLast && vehicle == last) return id;
            float angle = Vectors.Angle(body.Forward, vehicle.Position - body.Position) - (vehicle == last ? Advantage : 0)
                - (questVehicleAdapter.IsIDQuestVehicle(id) ? QuestAdvantage : 0) - (manager.HasDriver(id) ? 0 : EmptyAdvantage);
            if (angle <= smallest) (found, smallest, best) = (id, angle, vehicle);
        }
        return Choose(found, best);

        int Choose(int id, Transform? vehicle)
        {
            if (vehicle != last) foundFrom = body.Position;
            Found = vehicle;
            return id;
        }
    }

    /// <summary>Whether a vehicle drives past.</summary>
    public static bool IsPassing(Transform vehicle) => vehicle.Object.FindUpwards<Body>()?.Velocity.Length() > PassingSpeed;

    private IVehicleManager? FindManager(int id)
    {
        foreach (var manager in vehicleManagers)
            if (manager.IsContainsParentId(id)) return manager;
        return null;
    }
}
