using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Vehicle.Sounds;

namespace Halyard.Game.Mission.Activity.MiniGames.CashMachine;

/// <summary>The control mode for hacking a cash machine, which pauses the world.</summary>
[Singleton]
public sealed class AtmHackingActor : AdditionalActivityActor<IAtmObject, AtmParameters>
{
    private const string WorkingSound = "MiniGames/ATMWorking", Machine = "people/at-machine";

    /// <summary>Seconds before the end from which on the police are heard and seen to come.</summary>
    private const float AlarmTime = 8;

    /// <summary>Rise of the machine's hum while the penny is too fast for a corner.</summary>
    private const float HeatPitch = 0.8f;

    /// <summary>Camera offset from the side, which shows him beside the machine.</summary>
    private static readonly Vector3 View = new(0.9f, -0.2f, 0.5f);

    [Inject] private IATMHackingView atmHackingView = null!;
    [Inject] private IATMHackingUIController atmHackingUiController = null!;

    private AnimationMachine? ownMachine;
    private float currentTime;
    private int workingSoundId, sirenId;

    /// <summary>Whether the player is at another window.</summary>
    private bool applicationPause;

    public override string KeySituation => KeySituations.CashMachine;

    public override void PostResolved()
    {
        base.PostResolved();
        World.Preload.Machines(Machine);
    }

    /// <summary>Late in the frame, because that comes in a pause as well, and after what the pointer did.</summary>
    public override void ProcessLateUpdate()
    {
        if (IsStopped() || applicationPause) return;
        currentTime -= Clock.UnscaledDelta;
        if (currentTime < 0)
        {
            FailGame(isThrown: false);
            return;
        }
        int score = Settings.CalculateScore(currentTime / Settings.Time);
        atmHackingUiController.SetTime(currentTime, Settings.RewardContainer.StarThreshold.GetStars(score, isTimeQuest: false));
        atmHackingUiController.Steer(Inputs.Move, Clock.UnscaledDelta);
        Sounds.SetPitch(workingSoundId, 1 + HeatPitch * atmHackingUiController.Heat);
        Warn(Math.Clamp(1 - currentTime / AlarmTime, 0, 1));
        if (!atmHackingUiController.CheckDistance()) atmHackingUiController.ResetScheme();
        if (!atmHackingUiController.CheckDestination()) return;
        Score = score;
        FinishGame();
    }

    public void GiveUp() => FailGame(isThrown: false);

    protected override void BeginGame()
    {
        base.BeginGame();
        StandAtKeys();
        currentTime = Settings.Time;
        Inputs.FollowMove();
        Inputs.OnPress(InputType.MiniGameEnd, GiveUp);
        atmHackingView.Open();
        atmHackingUiController.SetCriticalDistance(Settings.CriticalDistance);
        atmHackingUiController.SetScheme(Settings.Scheme.CalculateScheme(atmHackingView.Width, atmHackingView.Height, World.RandomFor(nameof(CashMachine))));
        (workingSoundId, sirenId) = (Sounds.Play(WorkingSound, 0), -1);
    }

    protected override void Stop()
    {
        Sounds.Stop(workingSoundId);
        Sounds.Stop(sirenId);
        (Hero.GetAnimator().Machine, Hero.GetAnimator().Timing) = (ownMachine, AnimatorTiming.ByBody);
        Hero.ShowWeapon(true);
        base.Stop();
        atmHackingView.Close();
    }

    /// <summary>Lets a siren come nearer.</summary>
    private void Warn(float alarm)
    {
        atmHackingView.ShowAlarm(alarm);
        if (alarm == 0) return;
        if (sirenId < 0) sirenId = Sounds.Play(VehicleSounds.CopSiren, 0);
        Sounds.SetVolume(sirenId, alarm);
    }

    /// <summary>Animates him alone while the game is paused.</summary>
    private void StandAtKeys()
    {
        var (place, rotation) = ActivityObject.AtKeys;
        Crowd.ClearSpot(place);
        Hero.Transform.Place(place with { Y = Hero.Transform.Position.Y }, rotation);
        Hero.ShowWeapon(false);
        var animator = Hero.GetAnimator();
        ownMachine = animator.Machine;
        (animator.Machine, animator.Timing) = (World.Animation.GetMachine(Machine), AnimatorTiming.UnscaledFrames);
        WatchHero(CameraBehaviourNames.CashMachineCameraName, Vector3.Transform(View, rotation));
    }

    protected override void OnSuspend(bool suspended) => applicationPause = suspended;
}
