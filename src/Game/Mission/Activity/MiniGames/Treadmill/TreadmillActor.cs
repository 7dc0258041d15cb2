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
using Halyard.Game.Mission.Hud.Messages;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

/// <summary>
/// The control mode for the treadmill: the player taps to keep the hero running, and what counts is to tap as a foot lands. The points are added up in time
/// windows, and many of them count more; whoever is too slow is thrown off.
/// </summary>
[Singleton]
public sealed class TreadmillActor : AdditionalActivityActor<ITreadmillObject, TreadmillParameters>, IInputGate
{
    private const string RunningSound = "MiniGames/TreadmillRunning", BeatSound = "MiniGames/TreadmillBeat", StepSound = "Move/HumanRun/Wood";

    private const string GaitState = "Ground", StumbleState = "LandRunning";

    /// <summary>Speeds in metres and degrees a second at which he steps onto the belt.</summary>
    private const float AdditionalPlayerPositionSpeed = 3, AdditionalPlayerRotateSpeed = 60;

    private const float StopChaseDistance = 0.05f, StopChaseRotation = 2, EnterPace = 0.5f;
    private const float BreakForce = 800, FailDamageCoeff = 0.33f;
    private const int ThreeStarsValue = 3;

    /// <summary>Strength of the camera's push at a beat, and of its shake at a stumble, and the seconds in which he loses his stride.</summary>
    private const float BeatPush = 0.4f, StumbleShake = 0.25f, StumbleBlend = 0.1f;

    private const float AnimationDampTime = 0.5f;

    /// <summary>
    /// Seconds from his first step on the belt until the first footprint counts, and for which he sees the footprints come before: a bar without any would
    /// only make him wait.
    /// </summary>
    private const double ReadySeconds = 1, PreviewSeconds = 2;

    /// <summary>Volume and pitch of the tick that each landing makes whatever he presses, so that one can also play by ear.</summary>
    private const float TickVolume = 0.35f, TickPitch = 0.5f;

    /// <summary>Seconds for which the key that he hammered does not jump.</summary>
    private const double JumpDelay = 0.5;

    /// <summary>Pitch of the machine's sound at rest, and its growth per step a second.</summary>
    private const float LowestPitch = 0.6f, PitchByRate = 0.22f;

    /// <summary>Share of a gap between his feet and the beat that is closed in a second.</summary>
    private const float StepHold = 3;

    /// <summary>Maps taps a second to the gait.</summary>
    private static readonly Curve RunValueCurve = Curve.Lines((0, 0.25f), (1.5f, 0.5f), (3, 1), (5, 1.7f), (7, 2));

    /// <summary>The tune that steps in time play, in semitones. It begins anew after a slip.</summary>
    private static readonly int[] Tune = [0, 0, 7, 4, 2, 4, 7, 9, 12, 12, 9, 7, 4, 7, 2, 0, 0, 4, 7, 12, 14, 12, 9, 12, 16, 14, 12, 9, 7, 9, 14, 12];

    /// <summary>What sounds as his points are added to the total, in semitones.</summary>
    private static readonly int[] Chord = [0, 7, 12, 16, 19];

    /// <summary>Semitones by which a step that was a little early or late sounds lower.</summary>
    private const int NearDrop = -12;

    /// <summary>Pitches of the feet, the left one first.</summary>
    private static readonly float[] StepPitches = [0.9f, 1.05f];

    /// <summary>Tapping rate, as a multiple of the least one, below which he is warned.</summary>
    private const float WarningShare = 1.3f;

    /// <summary>Seconds before the end of the grace period from which on he is.</summary>
    private const double WarningSeconds = 2;

    /// <summary>Camera offset from behind and aside, which shows legs and belt.</summary>
    private static readonly Vector3 View = new(0.8f, -0.25f, 0.8f);

    [Inject] private ITreadmillView treadmillView = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IBuffManager buffManager = null!;

    private TreadmillActorState currentState;
    private Cadence cadence = null!;
    private int momentScore, taps, lastTaps, step, streak, runningSoundId;
    private double startTime, lastScoreAdditionTime, nextScoreAdditionTime, checkBreakTime, finishTime, jumpsFrom;

    private enum TreadmillActorState { Enter, Progress }

    /// <summary>Seconds until the foot of the present step lands, or since then as a negative number; none while he does not run.</summary>
    internal double? ToLanding => IsStopped() || !HasBegun ? null : cadence.ToLanding(Clock.Now);

    private bool HasBegun => currentState == TreadmillActorState.Progress && Clock.Now >= startTime;

    private Animator Animator => Hero.GetAnimator();

    /// <summary>Taps a second, over the last window and this one.</summary>
    private float Rate => (lastTaps + taps) / (Settings.ProfitTime + (float)(Clock.Now - lastScoreAdditionTime));

    public bool IsClosed(InputType type) => type == InputType.Jump && Clock.Now < jumpsFrom;

    public override void ProcessFixedUpdate()
    {
        if (HasBegun)
        {
            Run();
            return;
        }
        if (!treadmillView.IsActive() && Clock.Now > startTime - PreviewSeconds)
        {
            // One of the two is always open, since they answer the back key.
            commonGameView.Close();
            treadmillView.Open(Settings, cadence);
        }
        treadmillView.ShowInfo((int)Settings.TotalTime, 0, 0, 1, 0, isFalling: false);
        if (currentState == TreadmillActorState.Progress) GetReady();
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
        // Many run by left and right in turn.
        Inputs.OnChange(InputType.HorizontalMove, value =>
        {
            if (MathF.Abs(value) == 1) Tap();
        });
        Inputs.OnPress(InputType.MiniGameTap, Tap);
        Inputs.OnPress(InputType.MiniGameEnd, () => FailGame(isThrown: false));
        WatchHero(CameraBehaviourNames.HardControlThirdPersonCameraBehaviourName, Vector3.Transform(View, ActivityObject.RunRotation), movesThere: true);
        currentState = TreadmillActorState.Enter;
        startTime = Clock.Now + GetOnSeconds() + ReadySeconds;
        cadence = new(Settings, startTime);
        runningSoundId = Sounds.Play(RunningSound, Hero.Transform, 0);
    }

    protected override void Stop()
    {
        Sounds.Stop(runningSoundId);
        Animator.Pace = 1;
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
            {
                buffManager.AddBuff(Settings.BuffName, Settings.BuffDuration, BuffDurationType.ByUserPayStatus);
                // Its name alone tells nothing.
                commonGameUIController.CreateInGameLocalisationMessage($"About {Settings.BuffName}", MessageType.Energy);
            }

            base.HandOn(isWon, isThrown);
            return;
        }
        commonGameUIController.CreateInGameLocalisationMessage("Treadmill/Thrown", MessageType.QuestFailed);
        var back = -Hero.Transform.Forward;
        Ragdoll.Play();
        Ragdoll.PlayerExplode(back, DamageType.Simple, BreakForce, ForceMode.Impulse);
        PlayerActorUtils.Hurt(Player, FailDamageCoeff * Player.GetPlayerMaxHP(), DamageType.Simple, Vector3.Zero, Vector3.Zero);
    }

    private void Tap()
    {
        if (!HasBegun) return;
        taps++;
        double ahead = cadence.ToLanding(Clock.Now);
        bool isSecond = (int)cadence.StepsAt(Clock.Now) == cadence.LastPressed;
        var timing = cadence.Press(Clock.Now);
        momentScore += (int)timing;
        if (timing == StepTiming.Wild) Slip();
        else PlayTone(Tune[streak++ % Tune.Length] + (timing == StepTiming.Near ? NearDrop : 0));
        // A second press in one step is one for the next that came too soon.
        treadmillView.ShowTap((int)cadence.StepsAt(Clock.Now), timing, isEarly: ahead > 0 || isSecond);
    }

    /// <summary>Ends a row of steps in time.</summary>
    private void Slip()
    {
        if (streak > 1) Stumble();
        streak = 0;
    }

    private double GetOnSeconds()
    {
        var place = Hero.Transform;
        return Math.Max(Vector3.Distance(place.Position, ActivityObject.RunPosition) / AdditionalPlayerPositionSpeed,
            Rotations.Angle(place.Rotation, ActivityObject.RunRotation) / AdditionalPlayerRotateSpeed);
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
        (momentScore, taps, lastTaps, step, streak, lastScoreAdditionTime) = (0, 0, 0, 0, 0, startTime);
        (nextScoreAdditionTime, checkBreakTime, finishTime) = (startTime + Settings.ProfitTime, startTime + Settings.DelayBreakTime, startTime + Settings.TotalTime);
        currentState = TreadmillActorState.Progress;
    }

    /// <summary>Lets him walk until the first step that counts.</summary>
    private void GetReady()
    {
        MoveProcess(EnterPace);
        ActivityObject.RollBelt(Animator.Speed.Y * Clock.Delta);
    }

    private void Run()
    {
        float rate = Rate;
        MoveProcess(RunValueCurve[rate]);
        KeepStep();
        ActivityObject.RollBelt(Animator.Speed.Y * Clock.Delta);
        Sounds.SetPitch(runningSoundId, LowestPitch + PitchByRate * cadence.RateAt(Clock.Now));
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
                momentScore, multiplier);
            if (momentScore > 0) Celebrate(multiplier);
            (momentScore, lastTaps, taps, lastScoreAdditionTime) = (0, taps, 0, Clock.Now);
            nextScoreAdditionTime += Settings.ProfitTime;
        }
        treadmillView.ShowInfo((int)Math.Max(0, finishTime - Clock.Now), Score, momentScore, multiplier, streak,
            Clock.Now > checkBreakTime - WarningSeconds && !Settings.IsRun(rate / WarningShare));
        if (Clock.Now > finishTime) FinishGame();
    }

    /// <summary>Sounds a chord, the fuller the more each point has counted, and pushes the camera, and the belt flashes.</summary>
    private void Celebrate(int multiplier)
    {
        foreach (int tone in Chord[..Math.Min(Chord.Length, 2 + multiplier)]) PlayTone(tone);
        Camera.StartCameraEffect(CameraEffectType.Push, BeatPush * MathF.Sqrt(multiplier));
        ActivityObject.FlashBelt();
    }

    /// <param name="tone">In semitones.</param>
    private void PlayTone(int tone) => Sounds.SetPitch(Sounds.Play(BeatSound, 0), MathF.Pow(2, tone / 12f));

    /// <summary>Makes his feet land on the beat, and be heard.</summary>
    private void KeepStep()
    {
        double steps = cadence.StepsAt(Clock.Now);
        var gait = Animator.State();
        // A round of the gait has two steps, and the left foot lands as it begins.
        float ahead = (float)Math.IEEERemainder((steps - 0.5) / 2 - gait.Progress, 1);
        Animator.Pace = gait.Name == GaitState ? gait.Seconds * Math.Max(0, cadence.RateAt(Clock.Now) / 2 + StepHold * ahead) : 1;

        int landed = (int)(steps + 0.5);
        if (landed == step) return;
        step = landed;
        // The step before this one is over. Whoever has let it pass begins a new row.
        if (cadence.LastPressed < step - 2) streak = 0;
        Sounds.SetPitch(Sounds.Play(StepSound, Hero.Transform, 0), StepPitches[(step + 1) % 2]);
        Sounds.SetParams(Sounds.Play(BeatSound, 0), TickVolume, TickPitch);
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
