using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Effects;

namespace Halyard.Game.Mission.Smart.Hovering;

/// <summary>
/// Steers a submarine along the fairways, at the surface. Once the hero swims near it, it dives until only the fin shows, approaches him and fires
/// torpedoes.
/// </summary>
public sealed class SubmarineAutopilotController : HoverAutopilotController
{
    private const float MinDistanceToChasePlayer = 100, MinDistanceToPoint = 30, PatrolSpeed = 0.5f;

    /// <summary>Depth of the hull below the surface on patrol and in a chase, in metres.</summary>
    private const float PatrolDepth = 1.7f, ChaseDepth = 2.35f;

    /// <summary>Distance ahead that it keeps free of the shore and whatever stands in the water, in metres.</summary>
    private const float LookAhead = 25, LookSeconds = 0.2f;

    /// <summary>Size in metres and strength of each eye's light in a hunt, which is all that one sees of it through sixty metres of water.</summary>
    private const float EyeSize = 0.95f, EyeGlow = 9;

    /// <summary>Its right eye, from the middle of the hull.</summary>
    private static readonly Vector3 Eye = new(0.5f, 0.35f, 4.9f);

    private readonly SpriteRenderer[] eyes;
    private readonly IWaterManager waterManager;
    private readonly WaterRoadPoint[] waterRoadPoints;
    private readonly Wake wake;
    private WaterRoadPoint target;
    private double nextLook;
    private bool isBlocked;

    public SubmarineAutopilotController(VehicleContainer vehicle, NPCWeaponConfig? config, IPlayerManager playerManager,
        INPCShootManager npcShootManager, Marksmanship marksmanship, IWaterManager waterManager, WaterRoadPoint[] waterRoadPoints)
        : base(vehicle, config, playerManager, npcShootManager, marksmanship)
    {
        (this.waterManager, this.waterRoadPoints) = (waterManager, waterRoadPoints);
        target = FindNextPoint();
        wake = new(waterManager, vehicle.Model.Object, vehicle.Info.VehicleDimensions);
        eyes = [AddEye(Eye), AddEye(Eye * new Vector3(-1, 1, 1))];
    }

    /// <summary>Whether it is after the hero, who is in the water near it.</summary>
    public bool IsHunting { get; private set; }

    public override void Stop()
    {
        wake.Remove();
        foreach (var eye in eyes) eye.Object.Destroy();
    }

    protected override HelicopterVehicleParent.Inputs Steer()
    {
        var hero = PlayerManager.GetPlayerPosition();
        float distance = Vector3.Distance(Here, hero);
        var velocity = Vehicle.Body.Velocity;
        bool isAfloat = waterManager.IsInWater(Here, out float surface);
        IsHunting = distance <= MinDistanceToChasePlayer && waterManager.IsInWater(hero);
        foreach (var eye in eyes) eye.IsEnabled = IsHunting;
        wake.Show(isAfloat ? surface : null, velocity, Vector3.Dot(velocity, Vehicle.Transform.Forward));
        if (!IsHunting && IsNear(target)) target = FindNextPoint();
        if (Vehicle.Body.Clock.Now >= nextLook)
        {
            nextLook = Vehicle.Body.Clock.Now + LookSeconds;
            isBlocked = !IsFree(Here + Vehicle.Transform.Forward.Flat().Unit() * LookAhead);
        }
        if (IsHunting && isAfloat && distance < DistanceToShoot) FireRateControl();
        var goal = IsHunting ? hero : target.Point;
        // It turns before it sets off.
        float ahead = isBlocked ? 0 : MathF.Max(0, Vector3.Dot(Vehicle.Transform.Forward, (goal - Here).Flat().Unit()));
        if (IsHunting && distance < DistanceToStop) ahead = 0;
        return Heading(goal, up: Dive(surface - (IsHunting ? ChaseDepth : PatrolDepth) - Here.Y), ahead: IsHunting ? ahead : ahead * PatrolSpeed);
    }

    private SpriteRenderer AddEye(Vector3 place)
    {
        var eye = Vehicle.Model.Object.AddChild("Eye");
        eye.Transform.LocalPosition = place;
        return eye.Add(new SpriteRenderer { Colour = new(1, 0.62f, 0.2f, 1), Size = new(EyeSize), Blend = Blend.Add, Glow = EyeGlow, IsEnabled = false });
    }

    private bool IsNear(WaterRoadPoint point) => Vector3.Distance(Here.Flat(), point.Point.Flat()) < MinDistanceToPoint;

    private bool IsFree(Vector3 place)
    {
        var world = Vehicle.Presenter.World;
        return !world.Physics.IsBlocked(Here, place.WithY(Here.Y), MissionLayers.FixedGround(world.Layers));
    }

    /// <summary>Finds where it goes on from the point that it has reached. One that has strayed goes back to the nearest in open water.</summary>
    private WaterRoadPoint FindNextPoint()
    {
        if (Array.Find(waterRoadPoints, IsNear) is { } here) return Vehicle.Presenter.World.Random.Pick(here.ConnectedPoints);
        return waterRoadPoints.OrderBy(point => Vector3.Distance(Here, point.Point)).FirstOrDefault(point => IsFree(point.Point)) ?? waterRoadPoints[0];
    }

    /// <param name="missing">Metres that it has to rise.</param>
    private float Dive(float missing)
    {
        const float close = 0.1f, rate = 0.5f;
        float wrong = missing * rate - Vehicle.Body.Velocity.Y;
        return MathF.Abs(missing) < close ? 0 : Math.Clamp(wrong, -1, 1);
    }
}
