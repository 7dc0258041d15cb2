using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Buffs;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>
/// The control mode for the treadmill: the player taps to keep the hero running. Taps are counted in time windows, and fast ones count more; whoever
/// is too slow is thrown off.
/// </summary>
[Singleton]
public sealed class TreadmillActor : AdditionalActivityActor<ITreadmillObject, TreadmillParameters>, IInputGate
{
    private const string RunningSound = "MiniGames/TreadmillRunning";

    /// <summary>Speeds in metres and degrees a second at which he steps onto the belt.</summary>
    private const float AdditionalPlayerPositionSpeed = 3, AdditionalPlayerRotateSpeed = 60;

    private const float StopChaseDistance = 0.05f, StopChaseRotation = 2, EnterPace = 0.5f;
    private const float BreakForce = 800, FailDamageCoeff = 0.33f;
    private const int ThreeStarsValue = 3;
    private const float AnimationDampTime = 0.5f;

    /// <summary>Seconds for which the key that he hammered does not jump.</summary>
    private const double JumpDelay = 0.5;

    /// <summary>Pitch of the machine's sound at rest, and its growth per tap a second.</summary>
    private const float LowestPitch = 0.7f, PitchByRate = 0.08f;

    /// <summary>Maps taps a second to the gait.</summary>
    private static readonly Curve RunValueCurve = Curve.Lines((0, 0.25f), (2.5f, 0.6f), (4, 1), (7, 2));

    /// <summary>Camera offset from behind and aside, which shows legs and belt.</summary>
    private static readonly Vector3 View = new(0.8f, -0.25f, 0.8f);

    [Inject] private ITreadmillView treadmillView = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private IBuffManager buffManager = null!;

    private TreadmillActorState currentState;
    private int momentScore, lastScoreAddition, runningSoundId;
    private double lastScoreAdditionTime, nextScoreAdditionTime, checkBreakTime, finishTime, jumpsFrom;

    private enum TreadmillActorState { Enter, Progress }

    private Animator Animator => Hero.GetAnimator();

    /// <summary>Taps a second, over the last window and this one.</summary>
    private float Rate => (lastScoreAddition + momentScore) / (Settings.ProfitTime + (float)(Clock.Now - lastScoreAdditionTime));

    public bool IsClosed(InputType type) => type == InputType.Jump && Clock.Now < jumpsFrom;

    public override void ProcessFixedUpdate()
    {
        if (currentState == TreadmillActorState.Progress) Run();
        else if (GetOn()) BeginRun();
    }

    protected override void BeginGame()
    {
        base.BeginGame();
        Crowd.ClearSpot(ActivityObject.RunPosition);
        Hero.ShowWeapon(false);
        Hero.Rigidbody.IsKinematic = true;
        foreach (var collider in GetPlayerColliders()) collider.IsEnabled = false;
        Animator.Set(HumanoidAnimationsContainer.OnGroundAnimationParamHash, true);
        Animator.Set(HumanoidAnimationsContainer.MovingHash, true);
        Animator.Set(HumanoidAnimationsContainer.AimAnimationParameterHash, false);
        Inputs.OnPress(InputType.VerticalMove, Tap);
        Inputs.OnPress(InputType.MiniGameTap, Tap);
        Inputs.OnPress(InputType.MiniGameEnd, () => FailGame(isThrown: false));
        WatchHero(CameraBehaviourNames.HardControlThirdPersonCameraBehaviourName, Vector3.Transform(View, ActivityObject.RunRotation), movesThere: true);
        commonGameView.Close();
        currentState = TreadmillActorState.Enter;
        runningSoundId = Sounds.Play(RunningSound, Hero.Transform, 0);
    }

    protected override void Stop()
    {
        Sounds.Stop(runningSoundId);
        Hero.ShowWeapon(true);
        foreach (var collider in GetPlayerColliders()) collider.IsEnabled = true;
        treadmillView.Close();
        commonGameView.Open();
        jumpsFrom = Clock.Now + JumpDelay;
        base.Stop();
    }

    /// <summary>Hands over to the next mode; whoever breaks off the run is thrown off the belt and gets hurt.</summary>
    protected override void HandOn(bool isWon, bool isThrown)
    {
        if (!isThrown)
        {
            if (isWon && Settings.RewardContainer.StarThreshold.GetStars(Score, isTimeQuest: false) == ThreeStarsValue)
                buffManager.AddBuff(Settings.BuffName, Settings.BuffDuration, BuffDurationType.ByUserPayStatus);
            base.HandOn(isWon, isThrown);
            return;
        }
        var back = -Hero.Transform.Forward;
        Ragdoll.Play();
        Ragdoll.PlayerExplode(back, DamageType.Simple, BreakForce, ForceMode.Impulse);
        PlayerActorUtils.Hurt(Player, FailDamageCoeff * Player.GetPlayerMaxHP(), DamageType.Simple, Vector3.Zero, Vector3.Zero);
    }

    private void Tap()
    {
        if (currentState != TreadmillActorState.Progress) return;
        momentScore++;
        treadmillView.Tap();
    }

    /// <summary>Moves him onto the belt. True once he stands there.</summary>
    private bool GetOn()
    {
        var (place, goal) = (Hero.Transform, ActivityObject.RunPosition);
        bool isThere = Vector3.Distance(place.Position, goal) <= StopChaseDistance;
        bool isTurned = Rotations.Angle(place.Rotation, ActivityObject.RunRotation) < StopChaseRotation;
        place.Place(Vectors.Toward(place.Position, goal, AdditionalPlayerPositionSpeed * Clock.Delta),
            Rotations.Toward(place.Rotation, ActivityObject.RunRotation, AdditionalPlayerRotateSpeed * Clock.Delta));
        MoveProcess(isThere ? 0 : EnterPace);
        return isThere && isTurned;
    }

    private void BeginRun()
    {
        foreach (var collider in GetPlayerColliders()) collider.IsEnabled = true;
        (momentScore, lastScoreAddition, lastScoreAdditionTime) = (0, 0, Clock.Now);
        (nextScoreAdditionTime, checkBreakTime, finishTime) = (Clock.Now + Settings.ProfitTime, Clock.Now + Settings.DelayBreakTime, Clock.Now + Settings.TotalTime);
        treadmillView.Open(Settings);
        currentState = TreadmillActorState.Progress;
    }

    private void Run()
    {
        float rate = Rate;
        MoveProcess(RunValueCurve[rate]);
        ActivityObject.RollBelt(Animator.Speed.Y * Clock.Delta);
        Sounds.SetPitch(runningSoundId, LowestPitch + PitchByRate * rate);
        int multiplier = Settings.GetMultiply(momentScore / Settings.ProfitTime);
        if (Clock.Now > checkBreakTime && !Settings.IsRun(rate))
        {
            FailGame(isThrown: true);
            return;
        }
        if (Clock.Now > nextScoreAdditionTime)
        {
            Score += multiplier * momentScore;
            treadmillView.ShowAddition((EffectAddition)Math.Min(Settings.GetCeilIndexMultiplay(multiplier), (int)EffectAddition.SuperPuper),
                multiplier * momentScore);
            (lastScoreAddition, momentScore, lastScoreAdditionTime) = (momentScore, 0, Clock.Now);
            nextScoreAdditionTime += Settings.ProfitTime;
        }
        treadmillView.ShowInfo((int)Math.Max(0, finishTime - Clock.Now), Score, momentScore, multiplier, rate);
        if (Clock.Now > finishTime) FinishGame();
    }

    private void MoveProcess(float runValue)
    {
        Animator.Set(HumanoidAnimationsContainer.ForwardHash, runValue, AnimationDampTime, Clock.Delta);
        Animator.Set(HumanoidAnimationsContainer.SideHash, 0, AnimationDampTime, Clock.Delta);
    }
}
