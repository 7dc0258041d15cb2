using System.Collections;
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Development;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>
/// The script action that wrecks vehicles like a plain player: it shoots or strikes the nearest one in sight, keeps away from what it blows up, and
/// stays in the area of a quest.
/// </summary>
internal sealed class WreckAction(VehicleScripting vehicles)
    : FightingAction("wreck", "SECONDS: attacks one vehicle after another, on foot or in a tank, until the time is over or a talk comes between")
{
    /// <summary>Metres between which he keeps with a gun, and from which he strikes without one. Then he walks on, for a blow goes where he walks.</summary>
    private const float Near = 12, Far = 35, Reach = 3;

    /// <summary>Degrees by which the crosshair may be off.</summary>
    private const float Aimed = 1.5f;

    /// <summary>Seconds for which he goes to one side.</summary>
    private const double SideSeconds = 1.8;

    /// <summary>Seconds without harm to it after which a vehicle is left alone, since something stands before it.</summary>
    private const double Patience = 8;

    /// <summary>Metres to the edge of a quest's area beyond which nothing is worth the way.</summary>
    private const float Margin = 5;

    [Inject] private IQuestNpcAdapter quest = null!;

    private readonly List<VehicleContainer> leftAlone = [];

    /// <summary>The vehicle under attack, until it is a wreck.</summary>
    private VehicleContainer? victim;

    private float victimHealth;
    private double harmedAt;

    protected override IEnumerable Fight(CommandWords words)
    {
        double end = vehicles.Clock.UnscaledNow + words.Number(0);
        victim = null;
        leftAlone.Clear();
        while (vehicles.Clock.UnscaledNow < end)
        {
            if (Hands.HasLost) throw new CommandException("The hero has lost.");
            if (vehicles.Clock.Scale == 0) yield break;
            Attack();
            yield return null;
        }
    }

    private void Attack()
    {
        if (victim is not { Status.IsAlive: true } || !vehicles.Others.Contains(victim) || IsInVain(victim)) (victim, victimHealth) = (FindNearest(), 0);
        if (victim == null)
        {
            Hands.LetGo();
            return;
        }
        var centre = CentreOf(victim);
        float distance = (centre - Hands.Place).Flat().Length() - victim.Info.VehicleDimensions.X / 2;
        bool hasGun = Hands.HasGun, isOnTarget = Hands.Turn(centre - Hands.Eye) < Aimed;
        if (!vehicles.IsDriving) Hands.Move(ahead: !hasGun || distance > Far ? 1 : distance < Near ? -1 : 0, hasGun ? SideSeconds : 0);
        Hands.Attack(aims: false, strikes: hasGun ? isOnTarget : distance < Reach);
    }

    private bool IsInVain(VehicleContainer attacked)
    {
        if (attacked.Status.CurrentHealth != victimHealth) (victimHealth, harmedAt) = (attacked.Status.CurrentHealth, vehicles.Clock.Now);
        if (vehicles.Clock.Now - harmedAt < Patience) return false;
        leftAlone.Add(attacked);
        return true;
    }

    /// <summary>Finds the nearest one in plain sight; without any, one behind other vehicles, but not behind a house.</summary>
    private VehicleContainer? FindNearest()
    {
        var layers = vehicles.World.Layers;
        var others = vehicles.Others.Except(leftAlone).Where(IsInArea).OrderBy(vehicle => Vector3.DistanceSquared(vehicle.Transform.Position, Hands.Place)).ToArray();
        return Array.Find(others, vehicle => IsSeen(vehicle, MissionLayers.Cover(layers)))
            ?? Array.Find(others, vehicle => IsSeen(vehicle, MissionLayers.FixedGround(layers)));
    }

    private bool IsInArea(VehicleContainer vehicle)
        => !quest.TryGetCurrentZone(out var zone) || (vehicle.Transform.Position - zone.Position).Flat().Length() < zone.ZoneRadius - Margin;

    /// <summary>Whether nothing else lies before him or before the crosshair.</summary>
    private bool IsSeen(VehicleContainer vehicle, LayerMask cover)
    {
        var (centre, filter) = (CentreOf(vehicle), new QueryFilter(cover, Except: vehicle.Transform.Object));
        return !vehicles.World.Physics.IsBlocked(Hands.Place + Vector3.UnitY, centre, filter) && !vehicles.World.Physics.IsBlocked(Hands.Eye, centre, filter);
    }

    private static Vector3 CentreOf(VehicleContainer vehicle) => vehicle.Transform.ToWorld(Vector3.UnitY * (vehicle.Info.VehicleDimensions.Y / 2));
}
