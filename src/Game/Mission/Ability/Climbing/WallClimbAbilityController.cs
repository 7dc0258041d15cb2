using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Input;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Ability.Climbing;

/// <summary>Detects walls in front of the hero. In the air or in the water he starts climbing by himself.</summary>
public sealed class WallClimbAbilityController : ParameterisedAbility<WallClimbAbilityParameters>
{
    /// <summary>Start of the probe rays: metres above his feet, and to his side.</summary>
    private const float TopUpRayCastOffset = 1.7f, BotUpRayCastOffset = 0.2f, SideCastOffset = 0.5f;

    /// <summary>Largest Y of a wall's normal.</summary>
    private const float MaxSurfaceNormalY = 0.5f;

    /// <summary>Least vertical speed in metres a second for grabbing a wall in the air.</summary>
    private const float LeastSpeed = 1;

    /// <summary>How far from a wall he still keeps to it, in metres, on his way round a balcony.</summary>
    private const float FarthestAloof = 2;

    /// <summary>Least cosine of the angle between two normals of one wall.</summary>
    private const float SameWall = 0.99f;

    private readonly Collider[] wallColliders = new Collider[20];

    [Inject] private IInputManager inputManager = null!;
    [Inject] private IStaticColliderManager staticColliderManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IWallClimbPlayerActor wallClimbPlayerActor = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private ICommonGameView hud = null!;

    private ActorInputs inputs = null!;
    private float canClimbTimer;

    /// <summary>How much farther he is from the wall than he likes to be, since something stands out from it.</summary>
    private float aloof;

    /// <summary>A probe for walls: its height, its offset to the right, and its angle to the right.</summary>
    private readonly record struct Feeler(float Height, float Side = 0, float Turn = 0)
    {
        public static readonly Feeler TopForward = new(TopUpRayCastOffset), BottomForward = new(BotUpRayCastOffset);
        public static readonly Feeler Left = new(TopUpRayCastOffset, 0, -90), Right = new(TopUpRayCastOffset, 0, 90);
        public static readonly Feeler BeyondLeftSide = new(TopUpRayCastOffset, -SideCastOffset), BeyondRightSide = new(TopUpRayCastOffset, SideCastOffset);
        public static readonly Feeler FromLeftSide = new(TopUpRayCastOffset, -SideCastOffset, 30), FromRightSide = new(TopUpRayCastOffset, SideCastOffset, -30);
    }

    private bool IsClimbing => Actor == wallClimbPlayerActor;

    private QueryFilter Walls => new(MissionLayers.FixedGround(World.Layers), Except: Presenter.GetTransform().Object);

    public override void Activate()
    {
        base.Activate();
        inputs.FollowMove();
    }

    public override void Deactivate()
    {
        inputs.StopListening();
        if (IsClimbing) wallClimbPlayerActor.StopClimbing();
        base.Deactivate();
    }

    public override void ProcessFixedUpdate()
    {
        if (canClimbTimer > 0)
        {
            canClimbTimer -= Clock.Delta;
            return;
        }
        var wall = FindWall();
        if (IsClimbing) wallClimbPlayerActor.SetWallInfo(wall);
        else if (wall.Found && (MathF.Abs(Player.GetPlayerVelocity().Y) >= LeastSpeed || SwimsAtSurface())
            && Actor is IAvailableToClimbActor start && start.IsCanStartClimb()) start.StartClimb(Parameters);
        else if (WalksIntoWall()) hud.ActivateTip(TipType.Wall);
    }

    protected override void SetUp() => inputs = new(inputManager);

    /// <summary>Whether he keeps walking into a wall, as somebody does who does not know that he has to jump at it.</summary>
    private bool WalksIntoWall()
        => inputs.Move != Vector2.Zero && Actor!.IsOnGround() && Player.GetPlayerVelocity().Length() < LeastSpeed && Feel(Feeler.TopForward).Found;

    private Hit FindWall()
    {
        if (Actor!.IsOnGround() || playerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot)?.GetAmmo().IsReloading() == true) return default;
        if (!IsClimbing)
        {
            aloof = 0;
            return HasNearWall() && Feel(Feeler.TopForward).Found ? Feel(Feeler.BottomForward) : default;
        }

        Hit top = Feel(Feeler.TopForward), bottom = Feel(Feeler.BottomForward);
        if (top.Found || bottom.Found) aloof = Math.Clamp(MathF.Max(top.Distance, bottom.Distance) - Parameters.ClimbDistance, 0, FarthestAloof);
        if (!top.Found || MathF.Abs(top.Normal.Y) >= MaxSurfaceNormalY)
        {
            if (bottom.Found) canClimbTimer += Parameters.BreakClimbOnJumpTime;
            return default;
        }
        if (!bottom.Found || inputs.Move.X == 0) return bottom;
        // An inner corner lies ahead, or the wall bends away. Where it goes on, he has only felt the side of a ledge or a pier.
        var corner = Feel(inputs.Move.X > 0 ? Feeler.Right : Feeler.Left);
        if (corner.Found) return corner;
        var beyond = Feel(inputs.Move.X > 0 ? Feeler.BeyondRightSide : Feeler.BeyondLeftSide);
        if (beyond.Found && Vector3.Dot(beyond.Normal, bottom.Normal) > SameWall) return bottom;
        corner = Feel(inputs.Move.X > 0 ? Feeler.FromRightSide : Feeler.FromLeftSide);
        return corner.Found ? corner : bottom;
    }

    private bool HasNearWall()
    {
        Presenter.GetBodyPartPosRot(HumanBone.Neck, out var neck, out _);
        int count = World.Physics.Overlap(Probe.Sphere(neck, Parameters.StartClimbDistance), Walls, wallColliders);
        for (int i = 0; i < count; i++)
            if (staticColliderManager.ColliderIsStatic(wallColliders[i])) return true;
        return false;
    }

    private Hit Feel(Feeler feeler)
    {
        var place = Presenter.GetTransform();
        var way = Vector3.Transform(place.Forward.Flat(), Rotations.Yaw(feeler.Turn));
        var hit = World.Physics.Ray(place.Position + place.Up * feeler.Height + place.Right * feeler.Side, way, Parameters.StartClimbDistance + aloof, Walls);
        return hit.Found && staticColliderManager.ColliderIsStatic(hit.Collider) ? hit : default;
    }

    private bool SwimsAtSurface()
        => waterManager.IsInWater(Player.GetPlayerPosition()) && !waterManager.IsInWater(Player.GetPlayerPosition() + Vector3.UnitY * TopUpRayCastOffset);
}
