/*
 * Runs the hero's stay in a cell, from being put there until he is let out. Play and
 * PlayAndContinueImprisonment both go through SetUp, which takes over body, camera, input and
 * screens, and ContinueImprisonment, which settles the escape button and the remaining time.
 * ProcessFixedUpdate then moves him and drives the clock whose ticks reach CountDown. The end of
 * the sentence, a payment and a teleport leave through ExitFromJail, which stops the actor and
 * calls Release. An escape game stops the actor instead, and its result comes back through
 * PlayAndContinueImprisonment. The attempt and the remaining seconds are kept in the preferences.
 */
using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.NPC.Movement;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Activity.MiniGames.Jail;

/// <summary>
/// The control mode for a prisoner, who walks up and down in his cell until the sentence is over, the fine is paid or an escape has worked. Nothing
/// can hurt him there.
/// </summary>
[Singleton]
public sealed class PrisonerPlayerActor : PlayerActor, IPrisonerPlayerActor, IAvailableToAdditionalActivity, IPostResolved
{
    /// <summary>What is heard in the cell.</summary>
    internal const string AmbientSound = "Jail/Ambient";

    /// <summary>Saved value: whether he has used up his one attempt to break out since the last arrest.</summary>
    private const string HasTriedKey = "HasTriedToBreakOut";

    /// <summary>Saved value: seconds that he still has to serve since the last arrest, and how many may pass until they are written down.</summary>
    private const string RemainingSentenceKey = "RemainingSentence";
    private const int SecondsBetweenSaves = 5;

    /// <summary>
    /// Also the limit for HasBars: bars at this distance or farther from the cell's position don't
    /// count as his.
    /// </summary>
    private const float CellSize = 4;

    /// <summary>Walking speed as a fraction of a run; a cell is too small for more.</summary>
    private const float Pace = 0.45f;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IDefaultPlayerActor defaultPlayerActor = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPrisonView prisonView = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private IAdditionalActivityActorManager additionalActivityActorManager = null!;
    [Inject] private JailEscapeProcessor escapes = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    /// <summary>
    /// Moves on only in ProcessFixedUpdate, so the sentence stands still while another actor or the
    /// escape game is in control.
    /// </summary>
    private readonly SlowUpdateProc sentenceClock;
    private JailParameters rules = null!;
    private ActorInputs inputs = null!;
    private PlayerMovementController movementController = null!;
    private Action? exitCallback;
    /// <summary>
    /// Set by Play and kept after a stop, so that a failed escape can put him back in the same
    /// place.
    /// </summary>
    private Standpoint cell;
    /// <summary>
    /// The askedPrice is the sum named in the latest question; FollowPrice compares it with the
    /// present Price.
    /// </summary>
    private int remainTime, ambientSoundId, askedPrice;
    private YesNoViewConfig question;

    /// <summary>
    /// Worked out in ContinueImprisonment only, so a call of UseAttempt shows here after the next
    /// imprisonment or return to the cell.
    /// </summary>
    public bool CanBreakOut { get; private set; }

    /// <summary>Whether the cell has bars that he can tear at.</summary>
    private bool HasBars => escapes.FindNearest(cell.Position) is var (bars, _) && Vector3.Distance(bars.ActivityPosition, cell.Position) < CellSize;

    private int PaidFines => storageManager.GetItemCount(CurrencyInfo.PaidFines);

    /// <summary>What the hero pays to leave: nothing if somebody has paid for him, and never more than he has.</summary>
    private int Price => PaidFines > 0 ? 0 : Math.Min(storageManager.GetItemCount(rules.CurrencyType), rules.PenaltyPrice);

    /// <summary>
    /// The clock is created here because a field initializer can't refer to the instance method
    /// CountDown.
    /// </summary>
    public PrisonerPlayerActor() => sentenceClock = new(CountDown, 1);

    public void PostResolved()
    {
        rules = MiniGameRules.Load(World, JailParameters.Game, JailParameters.Read);
        inputs = new(inputManager);
        movementController = PlayerMovementController.ForWalks(playerManager, soundManager, universalDialer, statsManager);
        // A new arrest restores the attempt and the full sentence. It has to come before Play,
        // which reads both values; without it Play goes on with what was left.
        playerManager.AddListener<PlayerArrestEvent>(_ =>
        {
            preferenceManager.SaveValue(HasTriedKey, false);
            preferenceManager.SaveValue(RemainingSentenceKey, rules.PrisonTime);
        }, EventContextType.Scene);
        storageManager.AddListener<StorageChangeCountEvent>(_ => FollowPrice(), EventContextType.Scene);
    }

    public override void Play() => throw new NotSupportedException("Nobody is locked up without a cell.");

    public void Play(Action onJailExit, Vector3 position, Quaternion rotation)
    {
        (exitCallback, cell) = (onJailExit, new(position, rotation));
        SetUp();
        ContinueImprisonment(isToContinue: false);
    }

    /// <summary>
    /// Needs an earlier Play, which has set the cell and the callback. After an escape it calls
    /// Release without TryStop, since it counts on the actor having been stopped through the
    /// delegate given to Launch.
    /// </summary>
    public void PlayAndContinueImprisonment(bool escaped)
    {
        if (escaped)
        {
            Release();
            return;
        }
        SetUp();
        ContinueImprisonment(isToContinue: true);
    }

    public void UseAttempt()
    {
        preferenceManager.SaveValue(HasTriedKey, true);
        // Writes the used attempt out at once, so ending the program during the escape doesn't
        // give it back.
        preferenceManager.EmergencySave();
    }

    public void PayForExit()
    {
        if (IsStopped()) return;
        // Read before the storage changes, because Price is computed from it. With a fine of 50
        // and 30 in hand the price is 30; read after the payment it would be 0.
        int price = Price;
        if (PaidFines > 0) storageManager.ChangeItemCount(CurrencyInfo.PaidFines, -1, forceSave: false);
        else storageManager.ChangeItemCount(rules.CurrencyType, -price, forceSave: false);
        ExitFromJail();
        commonGameUIController.CreateInGameMessage($"-{price}", MessageType.NegativeMoney, IconOf(rules.CurrencyType));
    }

    /// <summary>
    /// Only starts the quest. Marking the attempt as used is left to UseAttempt, and giving up
    /// control to LaunchAdditionalActivity.
    /// </summary>
    public void OnPrisonBreakButtonClicked()
    {
        if (!IsStopped()) questManager.StartQuest(rules.JailEscapeQuestId);
    }

    public bool CanLaunchAdditionalActivity(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters) => !IsStopped();

    public void LaunchAdditionalActivity(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters)
    {
        if (IsStopped()) throw new InvalidOperationException("PrisonPlayerActor is stopped");
        // Stop is handed over as a delegate, so the activity manager decides at which point of the
        // launch the prisoner's screen and input are taken down.
        additionalActivityActorManager.Launch(activityObject, parameters, Stop);
    }

    public override void ProcessFixedUpdate()
    {
        // Directions follow the cell's rotation, not the camera or the body, so forward input
        // leads the way the cell faces. Full input of 1 arrives as 0.45.
        movementController.MoveProcess(new()
        {
            ForwardInput = inputs.Move.Y * Pace,
            SideInput = inputs.Move.X * Pace,
            LookDirection = Vector3.Transform(Vector3.UnitZ, cell.Rotation),
            MoveSpeedInfluence = 1,
        });
        // Goes last, since a tick can end the sentence, and the movement controller has then been
        // shut down by Stop.
        sentenceClock.ProceedOnFixedUpdate();
    }

    public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport)
    {
        // Leaving has to come first: Release starts the default actor, which then carries out the
        // teleport. Before that the current actor would still be this one, and the call would come
        // back here.
        ExitFromJail();
        return currentActorProcessor.GetCurrentActor().TeleportPlayer(pos, rot, isForceTeleport);
    }

    public override bool IsCanEquip(IPlayerWeapon playerWeapon) => false;

    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir) { }

    protected override void Stop()
    {
        // An unanswered question must not outlive the stay, as its YES leads to PayForExit.
        yesNoView.Withdraw(question);
        inputs.StopListening();
        movementController.DeInit();
        soundManager.Stop(ambientSoundId);
        Presenter!.ShowWeapon(true);
        prisonView.Close();
        commonGameView.Open();
        base.Stop();
    }

    private static string IconOf(string currency) => currency == CurrencyInfo.Gems ? "gem" : "money";

    /// <summary>
    /// Stop undoes the lasting parts of this, so whatever is opened, hidden or listened to here
    /// needs its counterpart there. The body is taken first because movement, animation and camera
    /// all work on it.
    /// </summary>
    private void SetUp()
    {
        Begin(currentActorProcessor);
        var body = Take(playerManager.ChangePlayerPresenter<ComplexPlayerPresenter>());
        body.SetAnimatorController(World.Animation.GetMachine(HeroModels.OnFootMachine));
        movementController.Init(body.Rigidbody, body.GetMainCollider(), body.GetAnimator(), HumanoidMovementController.DefaultJumpPower);
        body.GetAnimator().Pull(PlayerAnimationsContainer.ResetHash);
        body.GetAnimator().Set(PlayerAnimationsContainer.HasWeaponHash, false);
        body.ShowWeapon(false);
        PlayerActorUtils.TeleportPlayer(body, cell.Position, cell.Rotation);
        // Drops the speed he had before the teleport, which would otherwise carry him on through
        // the cell.
        body.Rigidbody.Velocity = Vector3.Zero;
        cameraManager.SetMode(CameraBehaviourNames.ViewFromAboveCameraName, ViewFromAboveConfigType.NonChasePlayer);
        cameraManager.SetFollowTarget(body.Transform, isInterpolateCameraPosition: false);
        inputs.FollowMove();
        inputs.OnPress(InputType.Notice, AskForFine);
        ShowFine();
        prisonView.Open();
        commonGameView.Close();
        ambientSoundId = soundManager.Play(AmbientSound, 0);
    }

    private void ShowFine() => prisonView.SetBribePrice(Price, IconOf(rules.CurrencyType));

    /// <summary>Money that comes while he sits there changes what he has to pay, and a question that he has not answered yet names the new price.</summary>
    private void FollowPrice()
    {
        if (IsStopped()) return;
        ShowFine();
        // For a fine of 100, somebody with 40 is asked for 40. If 30 more come in, Price is 70 and
        // the question is replaced; changes above 100 leave it alone.
        if (!yesNoView.IsActive() || Price == askedPrice) return;
        yesNoView.Withdraw(question);
        // A dialog that is still active after the withdrawal is somebody else's and stays. The
        // price must be above 0, since AskForFine would otherwise let him out without a question.
        if (!yesNoView.IsActive() && Price > 0) AskForFine();
    }

    /// <summary>The fine may take all that he has. The sentence runs on while he thinks about it.</summary>
    private void AskForFine()
    {
        if (Price == 0)
        {
            PayForExit();
            return;
        }
        if (yesNoView.IsActive()) return;
        askedPrice = Price;
        // YES calls PayForExit, which works out Price afresh and doesn't use askedPrice.
        question = ConfigCreator.CreateConfig("YES", PayForExit, false, "NO", null, true, "Pay the fine of {0}?", [askedPrice]);
        yesNoView.OpenWithSpecificConfig(question);
    }

    private void ContinueImprisonment(bool isToContinue)
    {
        CanBreakOut = HasBars && !preferenceManager.LoadValue(HasTriedKey, false);
        if (CanBreakOut) inputs.OnPress(InputType.Interact, OnPrisonBreakButtonClicked);
        if (!isToContinue)
        {
            // Whoever has ended the program in his cell has served a part of it.
            remainTime = Math.Min(rules.PrisonTime, preferenceManager.LoadValue(RemainingSentenceKey, rules.PrisonTime));
            // The tick runs CountDown, which gives the timer its text without a second's wait and
            // already takes one second off.
            sentenceClock.CallTick(resetTimer: true);
        }
        prisonView.TurnEscapeButtonActive(CanBreakOut);
        cameraManager.ResetCameraToDefaultPosition();
    }

    private void CountDown()
    {
        // The exit comes below 0, not at 0, so zero stays on the screen for one tick: from 2 the
        // ticks give 1, 0 and -1, and the last one frees him.
        remainTime--;
        preferenceManager.SaveValue(RemainingSentenceKey, remainTime);
        if (remainTime % SecondsBetweenSaves == 0) preferenceManager.EmergencySave();
        prisonView.SetTimer(Durations.Minutes(Math.Max(0, remainTime)));
        if (remainTime < 0) ExitFromJail();
    }

    private void ExitFromJail()
    {
        // TryStop lets only the call that really stops the actor go on to Release, so the callback
        // isn't run twice for one stay.
        if (TryStop()) Release();
    }

    private void Release()
    {
        // The default actor takes over before the callback, which can thus rely on the hero being
        // under normal control.
        defaultPlayerActor.Play();
        exitCallback!();
    }
}
