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

    /// <summary>Share of his speed that is left at the end of a long glide, and the rate at which he loses what a stroke has added.</summary>
    private const float Glide = 0.45f, Drag = 3;

    /// <summary>Seconds between two strokes, as far as the speed depends on it.</summary>
    private const float ShortestStroke = 0.3f, LongestStroke = 1.5f;

    /// <summary>
    /// What a strong stroke adds, in multiples of his usual speed, the rate at which he loses that, the seconds of gliding after which the next one is as
    /// strong, and its price in steps of a sprint.
    /// </summary>
    private const float StrongStroke = 2.6f, StrongDrag = 1.4f, FullGlide = 0.9f, StrongPrice = 16;

    /// <summary>Seconds after a stroke for which a strong one is still the same, the point of the clip at which another begins, and the change to it.</summary>
    private const float SameStroke = 0.3f, PullPoint = 0.2f, PullSeconds = 0.15f;

    private Vector3 lastPosition;
    private double strokeTime, strongTime;
    private float strokeSeconds = LongestStroke, strength;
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
        Inputs.OnPress(InputType.Sprint, PullHard);
        lastPosition = Feet;
        Animator.Marked += TakeStroke;
    }

    /// <summary>Called with each stroke of the arms.</summary>
    /// <param name="strength">0 for a usual one, up to 1 for one that the player has timed.</param>
    protected abstract void ShowStroke(float strength);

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
        return new(move.Y, move.X, sprints, rise, Camera.GetLookDirection(), Stats.GetStatValue(StatTypes.SwimmingSpeed), Pull(),
            strength * StrongStroke * MathF.Exp(-StrongDrag * Since(strongTime)));
    }

    protected override void Stop()
    {
        Animator.Marked -= TakeStroke;
        notification.RemoveNotification(SituationType.Drowning);
        base.Stop();
    }

    /// <summary>Factor of his speed since the last stroke: 1 on average, however quickly they follow each other.</summary>
    private float Pull()
    {
        float loss = Drag * strokeSeconds;
        return Glide + (1 - Glide) * loss / (1 - MathF.Exp(-loss)) * MathF.Exp(-Drag * Since(strokeTime));
    }

    /// <summary>A strong stroke with each press of the sprint. Whoever lets the glide run out before the next gets farther than with the key held.</summary>
    private void PullHard()
    {
        if (Animator.State().Name is not ("Surface" or "Deep") || !Player.IsEnoughStaminaForAction(StaminaActionType.FastSwimming, StrongPrice)) return;
        Player.ConfirmStaminaAction(StaminaActionType.FastSwimming, StrongPrice);
        float rest = MathF.Min(1, Since(strongTime) / FullGlide);
        (strength, strongTime) = (MathF.Max(rest * rest, strength * MathF.Exp(-StrongDrag * Since(strongTime))), Clock.Now);
        if (Since(strokeTime) < SameStroke) ShowStroke(strength);
        else Animator.Play(Animator.State().Name, over: PullSeconds, progress: PullPoint);
    }

    private float Since(double time) => (float)(Clock.Now - time);

    private void TakeStroke(string mark)
    {
        if (mark is not ("stroke" or "splash")) return;
        strokeSeconds = Math.Clamp(Since(strokeTime), ShortestStroke, LongestStroke);
        strokeTime = Clock.Now;
        ShowStroke(Since(strongTime) < SameStroke ? strength : 0);
    }
}
