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
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Hud;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>
/// The control mode for the treadmill: the player taps to keep the hero running. Taps are counted in time windows, and fast ones count more; whoever
/// is too slow is thrown off.
/// </summary>
[Singleton]
public sealed class TreadmillActor : AdditionalActivityActor<ITreadmillObject, TreadmillParameters>, IInputGate
{
    private const string RunningSound = "MiniGames/TreadmillRunning", BeatSound = "MiniGames/TreadmillBeat", StepSound = "Move/HumanRun/Wood";

    private const string StumbleState = "LandRunning";

    /// <summary>Speeds in metres and degrees a second at which he steps onto the belt.</summary>
    private const float AdditionalPlayerPositionSpeed = 3, AdditionalPlayerRotateSpeed = 60;

    private const float StopChaseDistance = 0.05f, StopChaseRotation = 2, EnterPace = 0.5f;
    private const float BreakForce = 800, FailDamageCoeff = 0.33f;
    private const int ThreeStarsValue = 3;

    /// <summary>Strength of the camera's push at a beat, and of its shake at a stumble, and the seconds in which he loses his stride.</summary>
    private const float BeatPush = 0.4f, StumbleShake = 0.25f, StumbleBlend = 0.1f;

    private const float AnimationDampTime = 0.5f;

    /// <summary>Seconds for which the key that he hammered does not jump.</summary>
    private const double JumpDelay = 0.5;

    /// <summary>Pitch of the machine's sound at rest, and its growth per tap a second.</summary>
    private const float LowestPitch = 0.7f, PitchByRate = 0.08f;

    /// <summary>Maps taps a second to the gait.</summary>
    private static readonly Curve RunValueCurve = Curve.Lines((0, 0.25f), (1.5f, 0.5f), (3, 1), (5, 1.7f), (7, 2));

    /// <summary>Steps in semitones by which the bell climbs with each beat at the highest multiplier.</summary>
    private static readonly int[] Climb = [0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24];

    /// <summary>Semitones of the bell for a lower multiplier: by how many of them are missing.</summary>
    private const int BellDrop = -5;

    /// <summary>Pitch of a step, and its growth with each further one of a beat.</summary>
    private const float StepPitch = 0.9f, StepPitchGrowth = 0.04f;

    /// <summary>Tapping rate, as a multiple of the least one, below which he is warned.</summary>
    private const float WarningShare = 1.3f;

    /// <summary>Camera offset from behind and aside, which shows legs and belt.</summary>
    private static readonly Vector3 View = new(0.8f, -0.25f, 0.8f);

    [Inject] private ITreadmillView treadmillView = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private IBuffManager buffManager = null!;

    private TreadmillActorState currentState;
    private int momentScore, lastScoreAddition, lastMultiplier, streak, runningSoundId;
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
        Sounds.SetPitch(Sounds.Play(StepSound, Hero.Transform, 0), StepPitch + StepPitchGrowth * momentScore);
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
        (lastMultiplier, streak) = (1, 0);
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
                multiplier * momentScore, multiplier);
            Beat(multiplier);
            (lastScoreAddition, momentScore, lastScoreAdditionTime) = (momentScore, 0, Clock.Now);
            nextScoreAdditionTime += Settings.ProfitTime;
        }
        treadmillView.ShowInfo((int)Math.Max(0, finishTime - Clock.Now), Score, momentScore, multiplier,
            (float)(Clock.Now - lastScoreAdditionTime) / Settings.ProfitTime, !Settings.IsRun(rate / WarningShare));
        if (Clock.Now > finishTime) FinishGame();
    }

    /// <summary>The bell climbs for as long as he keeps the highest multiplier; whoever loses one stumbles.</summary>
    private void Beat(int multiplier)
    {
        int best = Settings.MultiplyThresholds[^1].Multiply;
        streak = multiplier == best ? streak + 1 : 0;
        int tone = streak > 0 ? Climb[Math.Min(streak, Climb.Length) - 1] : BellDrop * (best - multiplier);
        Sounds.SetPitch(Sounds.Play(BeatSound, 0), MathF.Pow(2, tone / 12f));
        if (multiplier < lastMultiplier) Stumble();
        else if (streak > 0) Camera.StartCameraEffect(CameraEffectType.Push, BeatPush);
        lastMultiplier = multiplier;
    }

    private void Stumble()
    {
        Animator.Play(StumbleState, 0, StumbleBlend);
        Camera.StartCameraEffect(CameraEffectType.Shake, StumbleShake);
        Sounds.Play(SoundType.LandHard, Hero.Transform, 0);
    }

    private void MoveProcess(float runValue)
    {
        Animator.Set(HumanoidAnimationsContainer.ForwardHash, runValue, AnimationDampTime, Clock.Delta);
        Animator.Set(HumanoidAnimationsContainer.SideHash, 0, AnimationDampTime, Clock.Delta);
    }
}
