/*
 * Runs the climb for as long as the hero is on a wall and passes him on when it ends. Play takes
 * the body and initialises the movement controller; from then on a physics step feeds it the
 * input, then reads its state to choose who takes over: walking, the rope or swimming. Knowledge
 * of the wall comes in through SetWallInfo, and a rope's target is kept from the request until the
 * movement controller reports that it is time to throw.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Mission.Ability.Rope;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Moves;

namespace Halyard.Game.Mission.Ability.Climbing;

/// <summary>The control mode for climbing. It ends at the ground, over the wall's edge, with a jump, or on his rope.</summary>
[Singleton]
public sealed class WallClimbPlayerActor : MoveActor, IWallClimbPlayerActor
{
    [Inject] private IRopeFlyActor ropeFlyActor = null!;
    [Inject] private ISwimmingPlayerActor swimmingPlayerActor = null!;

    private WallClimbMovementController movementController = null!;
    /// <summary>
    /// Written only when the movement controller accepts a throw, and read once it reports
    /// IsRopeReady.
    /// </summary>
    private RopeShootInfo shootInfo;

    public override string Tip => TipType.Climb;

    protected override string AnimatorController => "people/climb";

    public override void PostResolved()
    {
        base.PostResolved();
        movementController = new(Player);
    }

    public override void Play() => throw new NotSupportedException("Do not use this method of WallClimbPlayerActor; use Play(WallClimbAbilityParameters)");

    public void Play(WallClimbAbilityParameters parameters)
    {
        TakeBody();
        Animator.Restart();
        Hero.ShowWeapon(false);
        Inputs.FollowMove();
        Inputs.FollowButton(InputType.Sprint);
        Inputs.FollowButton(InputType.Jump);
        movementController.Init(Hero, Ground, parameters);
        Follow(CameraBehaviourNames.ThirdPersonCameraName, ThirdPersonConfigType.WallClimbingDefault);
        ShowControls(RightControlPanelType.Walking);
        Panel.ToggleCrosshair(true);
    }

    public void StopClimbing()
    {
        if (!IsStopped()) movementController.StopClimbing();
    }

    public void SetWallInfo(in Hit wall) => movementController.SetWallInfo(wall);

    public override void ProcessFixedUpdate()
    {
        // Picks only the leg in the jump animation; the leap itself follows the wall's normal.
        bool jumpRight = Vectors.SignedAngle(Camera.GetGameCameraForward().Flat(), Hero.Transform.Forward.Flat(), Vector3.UnitY) < 0;
        movementController.MoveProcess(new(Inputs.Move, Inputs.IsHeld(InputType.Jump), Inputs.IsHeld(InputType.Sprint), jumpRight));
        if (movementController.CurrentState == WallClimbPlayerActorState.EndWallClimbProcess) HandOverAtSpeed(OnFoot);
        else if (movementController.IsRopeReady)
        {
            // Asked before TryStop, because IsOnGround is false for a stopped actor.
            bool isOnRoof = IsOnGround();
            if (TryStop()) ropeFlyActor.Play(shootInfo, isOnRoof);
        }
        else if (Water.GetWaterInteractionType(Feet + Vector3.UnitY * 0.1f) is WaterInteractionType.Swimming or WaterInteractionType.Underwater)
            HandOver(swimmingPlayerActor);
    }

    public override void OnQuestRestart() => StopClimbing();

    public override bool IsOnGround() => !IsStopped() && movementController.IsOnGround();

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, in Contact collision) => FallIfKnocked(otherID, collision);

    public bool IsCanStartRopeShoot() => true;

    public void OnRopeShootStart()
    {
        var target = ropeFlyActor.GetCurrentShootInfo();
        // A request while a throw is already under way is refused, so the first target stands.
        // From the wall he leaps off and throws after 1 s, from the edge as soon as he is on the
        // roof.
        if (movementController.OnRopeShootStart()) shootInfo = target;
    }

    protected override void Stop()
    {
        // Leaves the movement controller Inactive, a state in which MoveProcess does nothing.
        movementController.DeInit();
        base.Stop();
    }
}
