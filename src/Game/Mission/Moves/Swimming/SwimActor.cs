using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Moves.Swimming;

/// <summary>The base of swimming and diving: a level, weightless body with empty hands, and the price of a sprint.</summary>
public abstract class SwimActor : MoveActor
{
    [Inject] private INotification notification = null!;

    /// <summary>
    /// Share of his speed with which he glides, what a stroke adds, also one of the quicker ones of a sprint, and how much of that is lost in a second.
    /// On average he keeps his speed.
    /// </summary>
    private const float Glide = 0.84f, Stroke = 0.7f, SprintStroke = 0.33f, Drag = 3;

    private Vector3 lastPosition;
    private double strokeTime;
    private bool isSpent;

    public override string Tip => TipType.Swim;

    protected override string AnimatorController => "people/swimming";

    protected INotification Notices => notification;

    public override Vector3 GetNPCTargetOffset() => Vector3.UnitY * (Player.GetModelHeight() * HeroModels.SwimmingLevel);

    // Another weapon may come into his hand at any time.
    public override void ProcessUpdate() => Hero.ShowWeapon(false);

    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir)
    {
        if (damageType == DamageType.Bullet) ShowBlood(hitPos, hitDir);
    }

    /// <summary>Does nothing: water takes the force out of a blast.</summary>
    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode) { }

    protected void BeginSwimming(string cameraConfig, RightControlPanelType panel)
    {
        TakeBody();
        Follow(CameraBehaviourNames.ThirdPersonCameraName, cameraConfig);
        UseCollider(Hero.GetModelHelper().SwimmingCollider);
        Rigidbody.UsesGravity = false;
        Hero.Transform.Rotation = Rotations.Yaw(Hero.Transform.Euler.Y);
        Hero.ShowWeapon(false);
        ShowControls(panel);
        Inputs.FollowMove();
        Inputs.FollowButton(InputType.Sprint, evenIfDownAlready: true);
        lastPosition = Feet;
        Animator.Marked += TakeStroke;
    }

    /// <summary>Called with each stroke of the arms.</summary>
    protected abstract void ShowStroke();

    /// <summary>Called once a physics step. Pays for the sprint and counts the way.</summary>
    /// <param name="rise">1 up, -1 down.</param>
    protected SwimMovementInput TakeWish(float rise)
    {
        Statistics.SendSimpleEvent(GameStatisticsType.Swimming, Vector3.Distance(Feet, lastPosition));
        lastPosition = Feet;
        bool wantsSprint = Inputs.IsHeld(InputType.Sprint);
        // Once his stamina has run out the sprint takes a new press.
        isSpent = wantsSprint && (isSpent || !Player.IsEnoughStaminaForAction(StaminaActionType.FastSwimming, 1));
        bool sprints = wantsSprint && !isSpent;
        if (sprints) Player.ConfirmStaminaAction(StaminaActionType.FastSwimming, 1);
        var move = !sprints ? Inputs.Move : Inputs.Move == Vector2.Zero && rise == 0 ? Vector2.UnitY : Inputs.Move.Unit();
        return new(move.Y, move.X, sprints, rise, Camera.GetLookDirection(), Stats.GetStatValue(StatTypes.SwimmingSpeed),
            Glide + (sprints ? SprintStroke : Stroke) * MathF.Exp(-Drag * (float)(Clock.Now - strokeTime)));
    }

    protected override void Stop()
    {
        Animator.Marked -= TakeStroke;
        notification.RemoveNotification(SituationType.Drowning);
        base.Stop();
    }

    private void TakeStroke(string mark)
    {
        if (mark is not ("stroke" or "splash")) return;
        strokeTime = Clock.Now;
        ShowStroke();
    }
}
