using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Hud.Offers;
using Halyard.Game.Mission.Quest.Challenges;

namespace Halyard.Game.Mission.Quest;

/// <param name="Icon">None shows a phone.</param>
/// <param name="Message">The caller's name, translated; empty for somebody unknown.</param>
/// <param name="CallTime">Seconds that are added to the usual delay before it rings.</param>
public sealed record IncomingCall(Action ConfirmAction, Action? CancelAction, string? Icon, string Message, float CallTime);

/// <summary>The hero's phone. It rings between quests, while he is on foot.</summary>
public interface IPlayerPhoneManager : IBean
{
    void PickupPhone();

    /// <summary>Declines the call; nobody rings for a day.</summary>
    void CancelIncomingCall();

    /// <summary>Adds a call. Ignored while another one waits or rings, and in modes without a phone.</summary>
    void AddIncomingCall(IncomingCall call);

    /// <summary>Withdraws a call whose caller has nothing left to ask. One that is not queued is ignored.</summary>
    void WithdrawCall(IncomingCall call);
}

[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class PlayerPhoneManager : Component, IPlayerPhoneManager
{
    private const string CallCanceledTimeKey = "CallCanceledTime";

    /// <summary>Durations in seconds of game time, except for the last: the calendar counts the silence after a declined call.</summary>
    private const float PhoneCallingTime = 20, PhoneRingingSoundPause = 3, FirstCallDelay = 30, NextCallBackDelay = 600, CanceledCallBackDelay = 86400,
        AfterFightDelay = 10;

    /// <summary>Seconds before the next ring at which each one is stopped, since the recording repeats.</summary>
    private const float QuietBeforeRing = 0.3f;

    /// <summary>Waiting calls, of which the last one rings first.</summary>
    private readonly List<IncomingCall> incomingCallsList = [];

    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private ScenesDatabase scenesDatabase = null!;
    [Inject] private IChallengeManager challengeManager = null!;
    [Inject] private INoticeKey noticeKey = null!;
    [Inject] private IAdvertTact tact = null!;

    private float timer, callingTimer, ringingPause;
    private bool isCalling, isRinging, isFirstCall = true;
    private int ringId = -1;

    /// <summary>Also on the way to the menu, while the mission plays its last frames.</summary>
    private bool PhoneDisabled => gameModeManager.CurrentGameMode() is var mode
        && (mode == GameModeType.None || scenesDatabase.GetScenesForGameMode(mode).PhoneDisabled);

    private bool IsLive => currentActorProcessor.GetCurrentActor() is IDefaultPlayerActor
        && !gameConditionManager.IsQuestActive()
        && preferenceManager.TimeSince(CallCanceledTimeKey, timeManager.GetCurrentDateTime()).TotalSeconds > CanceledCallBackDelay;

    /// <summary>Whether the hero is in the middle of something that the caller's quest would end.</summary>
    private bool IsBusy => tact.IsInAction || challengeManager.HasActiveChallenge();

    public void AddIncomingCall(IncomingCall call)
    {
        if (PhoneDisabled || isCalling) return;
        incomingCallsList.Add(call);
        isCalling = true;
        CheckTimer();
    }

    public void PickupPhone()
    {
        if (isRinging) EndCall().ConfirmAction();
    }

    public void CancelIncomingCall()
    {
        if (!isRinging) return;
        preferenceManager.SaveValue(CallCanceledTimeKey, timeManager.GetCurrentDateTime());
        EndCall().CancelAction?.Invoke();
    }

    public void WithdrawCall(IncomingCall call)
    {
        bool isNext = incomingCallsList.LastOrDefault() == call;
        if (!incomingCallsList.Remove(call) || !isNext) return;
        timer = 0;
        HangUp();
    }

    protected override void OnFrame()
    {
        if (incomingCallsList.Count == 0) return;
        if (Clock.Delta == 0) soundManager.Stop(ringId);
        else if (!IsLive)
        {
            if (isRinging) HangUp();
        }
        else if (noticeKey.IsInFight || !isRinging && IsBusy)
        {
            // Whoever calls does so once he has his hands free, and not in the first lull.
            timer = MathF.Max(timer - Clock.Delta, AfterFightDelay);
            if (isRinging) HangUp();
        }
        else if (isRinging) Ring();
        else if ((timer -= Clock.Delta) <= 0)
        {
            commonGameView.OpenPhonePanel(incomingCallsList[^1].Icon, incomingCallsList[^1].Message);
            (isRinging, callingTimer, ringingPause) = (true, PhoneCallingTime, PhoneRingingSoundPause);
        }
    }

    private void Ring()
    {
        (callingTimer, ringingPause) = (callingTimer - Clock.Delta, ringingPause - Clock.Delta);
        if (ringingPause < QuietBeforeRing) soundManager.Stop(ringId);
        if (callingTimer <= 0)
        {
            isFirstCall = false;
            EndCall();
        }
        else if (ringingPause <= 0) (ringId, ringingPause) = (soundManager.Play(SoundType.QuestPhone, 0), ringingPause + PhoneRingingSoundPause);
    }

    private IncomingCall EndCall()
    {
        var call = incomingCallsList[^1];
        incomingCallsList.RemoveAt(incomingCallsList.Count - 1);
        HangUp();
        isFirstCall = false;
        return call;
    }

    /// <summary>Ends the call. Whatever is still queued rings after the usual delay.</summary>
    private void HangUp()
    {
        (isCalling, isRinging) = (false, false);
        soundManager.Stop(ringId);
        commonGameView.ClosePhonePanel();
        CheckTimer();
    }

    private void CheckTimer()
    {
        if (timer <= 0 && incomingCallsList is [.., var call]) timer = call.CallTime + (isFirstCall ? FirstCallDelay : NextCallBackDelay);
    }
}
