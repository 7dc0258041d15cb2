using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;

namespace Halyard.Game.Mission.Activity.MiniGames.CashMachine;

/// <summary>A path is traced across the screen of a cash machine while the world stands still.</summary>
[Singleton]
public sealed class AtmHackingActor : AdditionalActivityActor<IAtmObject, AtmParameters>
{
    private const string WorkingSound = "MiniGames/ATMWorking";

    [Inject] private IATMHackingView atmHackingView = null!;
    [Inject] private IATMHackingUIController atmHackingUiController = null!;

    private float currentTime;
    private int workingSoundId;

    /// <summary>The player is at another window.</summary>
    private bool applicationPause;

    public override string KeySituation => KeySituations.CashMachine;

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
        if (!atmHackingUiController.CheckDistance()) atmHackingUiController.ResetScheme();
        if (!atmHackingUiController.CheckDestination()) return;
        Score = score;
        FinishGame();
    }

    public void GiveUp() => FailGame(isThrown: false);

    protected override void BeginGame()
    {
        base.BeginGame();
        currentTime = Settings.Time;
        Inputs.FollowMove();
        Inputs.OnPress(InputType.MiniGameEnd, GiveUp);
        atmHackingView.Open();
        atmHackingUiController.SetCriticalDistance(Settings.CriticalDistance);
        atmHackingUiController.SetScheme(Settings.Scheme.CalculateScheme(atmHackingView.Width, atmHackingView.Height, World.RandomFor(nameof(CashMachine))));
        workingSoundId = Sounds.Play(WorkingSound, 0);
    }

    protected override void Stop()
    {
        Sounds.Stop(workingSoundId);
        base.Stop();
        atmHackingView.Close();
    }

    protected override void OnSuspend(bool suspended) => applicationPause = suspended;
}
