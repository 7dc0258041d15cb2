using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Driving;

namespace Halyard.Game.Mission.Smart.Hovering;

/// <summary>
/// Flies a police helicopter. It avoids towers and roofs on its way to a position with a view of the hero, and stays there as long as it sees him.
/// Once he is wanted less, or has dived, it flies away.
/// </summary>
public sealed class HelicopterAutopilotController : HoverAutopilotController
{
    public const int CriminalStarsCount = 3;

    /// <summary>
    /// Height that it keeps above the hero and the roofs, in metres, and the speed of climb or descent from which on it is left alone.
    /// </summary>
    private const float MinHeightDifference = 12, MaxHeightDifference = 18, MaxVelocity = 3;

    /// <summary>Distance to the hero at which it goes to a place, and the longer one at which it leaves it, in metres.</summary>
    private const float MinDistanceToTarget = 50, Tolerance = 6;

    /// <summary>Distance to the side of his way at which it flies before a hero who flees, in metres.</summary>
    private const float Aside = 14;

    /// <summary>Height above a roof that it needs to fly there, in metres.</summary>
    private const float Clearance = 5;

    private const float LookSeconds = 0.2f, PlanSeconds = 1;

    /// <summary>Seconds after a shot for which it still counts as firing, so that he has time to turn to it.</summary>
    private const double FireMemory = 3;

    /// <summary>The shortest and the longest burst of its gun in seconds, and the pause after each, in which he can hear all else and run.</summary>
    private const float ShortBurst = 1.2f, LongBurst = 2.8f, BurstPause = 1.3f;

    /// <summary>
    /// How well a police pilot has learnt to fly, and the greatest speeds that he holds, in metres a second: at five stars more than a fast car's, and at
    /// three and four one that a car on a free road leaves behind.
    /// </summary>
    private const float Skill = 1, TopSpeed = 48, PatientSpeed = 14;

    /// <summary>Share of the hero's own speed that it then holds where he flies or sails, so that only a long flight shakes it off.</summary>
    private const float Following = 0.8f;

    /// <summary>The hero's speed from which on it flies along with him, and the seconds for which the roofs ahead must be lower then.</summary>
    private const float Flight = 6, ClearSeconds = 2;

    private readonly IPoliceManager policeManager;
    private readonly CityRoofs roofs;
    private readonly FlightPlan plan;
    private readonly List<Vector3> way = [];
    private double nextLook, nextPlan, burstEnd = double.NegativeInfinity, firedAt = double.NegativeInfinity;
    private bool seesHim;
    private Vector3? goal;
    private Vector3 along;
    private float floor;

    public HelicopterAutopilotController(VehicleContainer vehicle, NPCWeaponConfig? config, IPlayerManager playerManager,
        INPCShootManager npcShootManager, Marksmanship marksmanship, IPoliceManager policeManager, CityRoofs roofs)
        : base(vehicle, config, playerManager, npcShootManager, marksmanship)
    {
        (this.policeManager, this.roofs) = (policeManager, roofs);
        plan = new(roofs, Sees);
        FlyWith(Skill);
    }

    /// <summary>The side of a fleeing hero's way that is its own: 1 on the right, -1 on the left.</summary>
    public required int Side { get; init; }

    /// <summary>Whether it has fired at the hero lately.</summary>
    public bool IsFiring => Vehicle.Body.Clock.Now - firedAt < FireMemory;

    private bool IsHunting => policeManager.CurrentCriminalStars() >= CriminalStarsCount && !PlayerManager.IsUnderWater();

    protected override HelicopterVehicleParent.Inputs Steer()
    {
        bool isHunting = IsHunting;
        // It looks for somebody whom they have lost where they last saw him.
        var target = isHunting && !seesHim && !policeManager.IsPlayerSpotted() ? policeManager.SearchCriminalPosition() : PlayerManager.GetPlayerPosition();
        if (plan.IsSearching) plan.Advance(way);
        if (Vehicle.Body.Clock.Now >= nextLook)
        {
            nextLook = Vehicle.Body.Clock.Now + LookSeconds;
            // Whoever has left the circle behind has lost it, too.
            seesHim = Sees(Here) && (policeManager.IsPlayerSpotted() || policeManager.PlayerInSearchRadius());
            if (isHunting) Hunt(target);
            else Leave(target);
        }
        if (isHunting && seesHim && Vector3.Distance(Here, target) < DistanceToShoot && IsInBurst() && FireRateControl())
            firedAt = Vehicle.Body.Clock.Now;
        var stick = StickTo(goal);
        return Heading(isHunting ? target : Here * 2 - target, stick.X, Climb(Here.Y - floor), stick.Y);
    }

    /// <summary>Whether its gunner holds the trigger. Each burst begins with a question after the last one's pause.</summary>
    private bool IsInBurst()
    {
        double now = Vehicle.Body.Clock.Now;
        if (now > burstEnd + BurstPause) burstEnd = now + Vehicle.Presenter.World.Random.Range(ShortBurst, LongBurst);
        return now < burstEnd;
    }

    private bool Sees(Vector3 from)
    {
        var world = Vehicle.Presenter.World;
        return !world.Physics.IsBlocked(from, Aim, MissionLayers.FixedGround(world.Layers));
    }

    private void Hunt(Vector3 target)
    {
        const float middle = (MinHeightDifference + MaxHeightDifference) / 2, ahead = 30;
        float distance = Vector3.Distance(Here, target);
        goal = null;
        along = PlayerManager.GetPlayerVelocity().Flat();
        if (along.Length() < Flight) along = Vector3.Zero;
        float highest = roofs.Highest(Here, Here + along * ClearSeconds);
        floor = MathF.Max(target.Y, highest);
        // It has to climb first.
        if (highest + Clearance > Here.Y) along = Vector3.Zero;
        if (seesHim && along != Vector3.Zero)
        {
            // Before somebody who flees, where he sees it.
            way.Clear();
            goal = target + along.Unit() * MinDistanceToTarget + Vector3.Cross(Vector3.UnitY, along.Unit()) * (Side * Aside);
            return;
        }
        if (seesHim && distance > MinDistanceToTarget - Tolerance && distance < DistanceToStop + Tolerance)
        {
            way.Clear();
            return;
        }
        if (!plan.IsSearching && Vehicle.Body.Clock.Now >= nextPlan)
        {
            nextPlan = Vehicle.Body.Clock.Now + PlanSeconds;
            plan.Begin(Here, target, middle, MinDistanceToTarget, DistanceToStop);
        }
        if (way.Count == 0) return;

        // As far along the way as nothing stands between, and as high as the next stretch needs.
        int next = way.Count;
        while (next > 0 && roofs.Highest(Here, way[next - 1]) + Clearance < Here.Y) next--;
        if (next < way.Count)
        {
            goal = way[next];
            way.RemoveRange(next + 1, way.Count - next - 1);
        }
        for (int i = way.Count - 1; i >= 0 && Vector3.Distance(way[i].Flat(), Here.Flat()) < ahead; i--) floor = MathF.Max(floor, way[i].Y - middle);
    }

    private void Leave(Vector3 target)
    {
        along = Vector3.Zero;
        const float ahead = 60, close = 25;
        var away = (Here - target).Flat().Unit();
        floor = roofs.Highest(Here, Here + away * ahead);
        goal = roofs.Highest(Here, Here + away * close) + Clearance < Here.Y ? Here + away * ahead : null;
        way.Clear();
    }

    /// <param name="height">Above what it flies over.</param>
    private float Climb(float height)
    {
        float missing = MaxHeightDifference - height, rate = MathF.Max(MaxVelocity, MathF.Abs(missing) / 3);
        return height is >= MinHeightDifference and <= MaxHeightDifference || MathF.Abs(Vehicle.Body.Velocity.Y) >= rate ? 0
            : Math.Clamp(missing, -1, 1);
    }

    /// <summary>The stick to a place, aside and ahead, with which it comes to rest there, or keeps up with the hero.</summary>
    private Vector2 StickTo(Vector3? place)
    {
        const float rate = 0.8f, hold = 0.037f / (1 + Skill), correct = 0.12f / (1 + Skill);
        if (place == null && along == Vector3.Zero) return Vector2.Zero;
        var velocity = ((place ?? Here) - Here).Flat() * rate + along;
        float patient = policeManager.IsPlayerInTheOpen() ? MathF.Max(PatientSpeed, PlayerManager.GetPlayerVelocity().Length() * Following) : PatientSpeed;
        velocity = velocity.ClampLength(policeManager.CurrentCriminalStars() is 3 or 4 ? patient : TopSpeed);
        var push = velocity * hold + (velocity - Vehicle.Body.Velocity.Flat()) * correct;
        var stick = new Vector2(Vector3.Dot(push, Vehicle.Transform.Right), Vector3.Dot(push, Vehicle.Transform.Forward));
        return stick.Length() > 1 ? stick.Unit() : stick;
    }
}
