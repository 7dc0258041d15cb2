using System.Numerics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.Activity.MiniGames.Jail;

/// <summary>
/// The control mode for the escape from jail. Buttons appear one after another, each with a closing ring, and have to be tapped when the ring meets
/// them. Every outcome leads back to the jail, which lets him go or not.
/// </summary>
[Singleton]
public sealed class JailEscapeActor : AdditionalActivityActor<IJailEscapeObject, JailParameters>
{
    public const int PointsToWin = 25;

    private const string Machine = "people/at-bars", Dust = "Environment/Dust_Small", Brick = "Jail/Brick", LoudBrick = "Jail/BrickLoud";

    /// <summary>Lifetime of a button and time until the next one, in seconds, at the start.</summary>
    private const float DefaultButtonDuration = 1.5f, DefaultDelayBeforeNewButtonAppears = 0.75f;

    /// <summary>Seconds that pass after a miss.</summary>
    private const float FineDelayBeforeNewButtonAppears = 1;

    /// <summary>The right moment as a fraction of a button's lifetime.</summary>
    private const float ButtonMomentProportionToRightPush = 0.5f;

    /// <summary>Greatest distance from it of an excellent tap, and of a good one.</summary>
    internal const float MinMistakeToExcellent = 0.05f, MaxMistakeToFail = 0.15f;

    private const int ExcellentTapPoints = 2, GoodTapPoints = 1;

    /// <summary>Seconds by which each hit shortens the next buttons.</summary>
    private const float ShorterForExcellentTap = 0.05f, ShorterForGoodTap = 0.025f;

    /// <summary>Seconds until he sneaks out over the bars that he has torn down, and until he is gone.</summary>
    private const float MarvelSeconds = 1, EscapeSeconds = 3.4f;

    /// <summary>How much the bars shake the picture when they land, when an anchor breaks, and at an excellent pull.</summary>
    private const float BarsShake = 0.8f, AnchorShake = 0.5f, PullShake = 0.2f;

    /// <summary>Puffs of dust of an anchor that breaks, and how much higher the last pull sounds than the first.</summary>
    private const int AnchorDust = 6;
    private const float LastPitch = 0.4f;

    /// <summary>Looks into the cell, through the bars, at his face.</summary>
    private static readonly Vector3 View = new(0.42f, -0.1f, -1);

    private readonly SimpleDirectedVFXParameters dust = new(Dust);

    [Inject] private IJailEscapeView jailEscapeView = null!;
    [Inject] private IPrisonerPlayerActor prisonPlayerActor = null!;
    [Inject] private ICommonGameView commonGameView = null!;

    private JailEscapeMovementController movementController = null!;
    private JailEscapeActorState currentState;
    private double finishTime;
    private float timeButtonLive, nextDelayBeforeNewButton, delayBeforeNewButton, buttonLifeTime;
    private bool isLastTapMistake, haveBarsLanded;
    private int ambientSoundId;

    /// <summary>Time at which the present button appeared, if there is one.</summary>
    private double? buttonSince;

    private enum JailEscapeActorState { Prepare, Progress, Escaped }

    /// <summary>Progress of the present button's lifetime.</summary>
    private float ButtonAge => (float)(Clock.Now - buttonSince!.Value) / buttonLifeTime;

    public override void PostResolved()
    {
        base.PostResolved();
        World.Preload.Machines(Machine);
    }

    public override void ProcessUpdate()
    {
        movementController.Process();
        if (currentState == JailEscapeActorState.Prepare) return;
        if (currentState == JailEscapeActorState.Escaped)
        {
            GetAway();
            return;
        }
        StepButton();
        jailEscapeView.ShowInfo((float)Score / PointsToWin, (float)(finishTime - Clock.Now));
        if (Score >= PointsToWin) BreakOut();
        else if (Clock.Now > finishTime) FailGame(isThrown: false);
    }

    public override void ProcessPlayerAnimatorIK(int layerIndex)
    {
        if (layerIndex == 0) movementController.Pose();
    }

    protected override void BeginGame()
    {
        base.BeginGame();
        var (position, rotation) = ActivityObject.Stand;
        Hero.Transform.Place(position, rotation);
        Hero.SetAnimatorController(World.Animation.GetMachine(Machine));
        Hero.ShowWeapon(false);
        movementController = new(Hero.GetAnimator(), ActivityObject);
        Inputs.OnPress(InputType.MiniGameTap, Tap);
        Inputs.OnPress(InputType.MiniGameEnd, GiveUp);
        WatchHero(CameraBehaviourNames.JailMiniGameCameraBehaviourName, Vector3.Transform(View, rotation));
        (currentState, buttonSince, isLastTapMistake) = (JailEscapeActorState.Prepare, null, false);
        jailEscapeView.Open(Settings.TotalTime);
        commonGameView.Close();
        ambientSoundId = Sounds.Play(PrisonerPlayerActor.AmbientSound, 0);
    }

    /// <summary>Ends the escape and puts the bars back, out of sight.</summary>
    protected override void Stop()
    {
        Sounds.Stop(ambientSoundId);
        ActivityObject.Bars.Mend();
        jailEscapeView.Close();
        Hero.ShowWeapon(true);
        commonGameView.Open();
        base.Stop();
    }

    /// <summary>Starts the next control mode. Whoever is called away while the bars fall has escaped as well.</summary>
    protected override void HandOn(bool isWon, bool isThrown)
        => prisonPlayerActor.PlayAndContinueImprisonment(isWon || currentState == JailEscapeActorState.Escaped);

    protected override void Report(IQuestAction quest, bool isWon) => quest.JailEscapeAction(isWon || currentState == JailEscapeActorState.Escaped);

    private void GiveUp()
    {
        if (currentState == JailEscapeActorState.Escaped) FinishGame();
        else FailGame(isThrown: false);
    }

    private void BreakOut()
    {
        (currentState, finishTime, haveBarsLanded) = (JailEscapeActorState.Escaped, Clock.Now + EscapeSeconds, false);
        movementController.LetGoForGood();
        ActivityObject.Bars.Fall();
        // The cell stays shut for everybody else.
        Hero.Rigidbody.IsKinematic = true;
        jailEscapeView.ShowEscape();
    }

    private void GetAway()
    {
        if (!haveBarsLanded && ActivityObject.Bars.HasFallen)
        {
            haveBarsLanded = true;
            Sounds.Play(LoudBrick, Hero.Transform.Position, 0);
            Camera.StartCameraEffect(CameraEffectType.Shake, BarsShake);
            for (int i = 0; i < PointsToWin / 3; i++) RaiseDust();
        }
        if (Clock.Now > finishTime) FinishGame();
        else if (Clock.Now > finishTime - EscapeSeconds + MarvelSeconds) movementController.SneakOut(Hero.Transform);
    }

    private void Tap()
    {
        if (currentState == JailEscapeActorState.Prepare)
        {
            currentState = JailEscapeActorState.Progress;
            prisonPlayerActor.UseAttempt();
            finishTime = Clock.Now + Settings.TotalTime;
            (timeButtonLive, nextDelayBeforeNewButton) = (DefaultButtonDuration, DefaultDelayBeforeNewButtonAppears);
            jailEscapeView.ShowStartInfo(false);
            ShowButton();
            return;
        }
        if (buttonSince == null) return;
        float mistake = MathF.Abs(ButtonMomentProportionToRightPush - ButtonAge);
        if (mistake < MinMistakeToExcellent) Hit(TapResult.Exellent, ExcellentTapPoints, ShorterForExcellentTap, LoudBrick);
        else if (mistake < MaxMistakeToFail) Hit(TapResult.Good, GoodTapPoints, ShorterForGoodTap, Brick);
        else Miss(TapResult.Bad);
    }

    private void StepButton()
    {
        if (buttonSince != null)
        {
            if (ButtonAge > 1) Miss(TapResult.Awful);
            else jailEscapeView.SetTapButtonState(1 - ButtonAge);
            return;
        }
        delayBeforeNewButton -= Clock.Delta;
        if (delayBeforeNewButton >= 0) return;
        ShowButton();
        if (isLastTapMistake) (nextDelayBeforeNewButton, isLastTapMistake) = (DefaultDelayBeforeNewButtonAppears, false);
    }

    private void ShowButton()
    {
        (buttonSince, buttonLifeTime) = (Clock.Now, timeButtonLive);
        jailEscapeView.CreateTapButton();
    }

    private void Hit(TapResult result, int points, float shorter, string sound)
    {
        Score += points;
        nextDelayBeforeNewButton -= shorter;
        timeButtonLive -= shorter;
        EndButton(result, nextDelayBeforeNewButton);
        movementController.Pull();
        float share = (float)Score / PointsToWin;
        bool breaks = ActivityObject.Bars.Pull(share);
        Sounds.SetPitch(Sounds.Play(breaks ? LoudBrick : sound, Hero.Transform.Position, 0), 1 + LastPitch * (share - 0.5f));
        if (breaks || result == TapResult.Exellent) Camera.StartCameraEffect(CameraEffectType.Shake, breaks ? AnchorShake : PullShake);
        for (int i = 0; i < (breaks ? AnchorDust : points); i++) RaiseDust();
    }

    private void Miss(TapResult result)
    {
        (timeButtonLive, isLastTapMistake) = (DefaultButtonDuration, true);
        EndButton(result, FineDelayBeforeNewButtonAppears);
        movementController.LetGo();
    }

    private void EndButton(TapResult result, float delay)
    {
        (buttonSince, delayBeforeNewButton) = (null, delay);
        jailEscapeView.SetTapButtonState(-1);
        jailEscapeView.ShowTapResult(result);
    }

    /// <summary>Emits dust at a random point along one of the four edges of the bars.</summary>
    private void RaiseDust()
    {
        var random = World.RandomFor(nameof(Jail));
        var (low, high) = (ActivityObject.BottomLeftBarCorner, ActivityObject.TopRightBarCorner);
        var across = Vector3.Lerp(low, high, random.Next());
        bool isFirst = random.Chance(0.5f);
        var place = random.Chance(0.5f) ? across with { Y = isFirst ? low.Y : high.Y } : (isFirst ? low : high) with { Y = across.Y };
        dust.Set(place, -Hero.Transform.Forward);
        Effects.EmitEffect(dust);
    }
}
