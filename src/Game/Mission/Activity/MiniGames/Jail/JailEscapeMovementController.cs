using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Common.Animation;

namespace Halyard.Game.Mission.Activity.MiniGames.Jail;

/// <summary>Animates the prisoner: he holds the bars, tears at them, and lets go when he has hurt himself.</summary>
internal sealed class JailEscapeMovementController(Animator animator, IJailEscapeObject bars)
{
    private const float GrabBarTimeDuration = 0.25f, MistakeAnimTimeDuration = 1, IkTurnOnOffDuration = 0.1f;
    private const int IdleAnimationsCount = 5;

    /// <summary>Metres a second at which his feet don't slide.</summary>
    private const float SneakSpeed = 1.05f;

    private static readonly int IsOutHash = AnimationName.Hash("IsOut");

    private double timePullBarStarted = double.NegativeInfinity, timeMadeMistake = double.NegativeInfinity;
    private float currentIKWeight = 1, variant;
    private bool areBarsGone;

    private Clock Clock => animator.World.Clock;

    public void Pull()
    {
        timePullBarStarted = Clock.Now;
        Vary();
    }

    public void LetGo()
    {
        timeMadeMistake = Clock.Now;
        Vary();
    }

    /// <summary>Drops him for good, once the bars are gone.</summary>
    public void LetGoForGood() => areBarsGone = true;

    /// <summary>Lets him sneak out through the gap.</summary>
    public void SneakOut(Transform body)
    {
        animator.Set(IsOutHash, true);
        body.Position += body.Forward * (SneakSpeed * Clock.Delta);
    }

    /// <summary>Called once a frame.</summary>
    public void Process()
    {
        bool isHurt = Clock.Now - timeMadeMistake < MistakeAnimTimeDuration;
        animator.Set(PlayerAnimationsContainer.JailPullTheBarHash, Clock.Now - timePullBarStarted < GrabBarTimeDuration);
        animator.Set(PlayerAnimationsContainer.IsJailMistakeHash, isHurt);
        animator.Set(PlayerAnimationsContainer.IdleIndexParamHash, variant, GrabBarTimeDuration, Clock.Delta);
        currentIKWeight = Numbers.Toward(currentIKWeight, isHurt || areBarsGone ? 0 : 1, Clock.Delta / IkTurnOnOffDuration);
    }

    public void Pose()
    {
        animator.Goals.Reach(Limb.LeftHand, bars.IkLeftHandPosition, currentIKWeight);
        animator.Goals.Reach(Limb.RightHand, bars.IkRightHandPosition, currentIKWeight);
    }

    private void Vary() => variant = animator.World.Random.Range(0, IdleAnimationsCount + 1);
}
