using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Sound;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.People;

namespace Halyard.Game.Mission.Quest.Dialogs;

/// <summary>
/// Stages a talk: it pauses time, sound and HUD, points the camera at the speaker, lights his face, and lets the speakers face each other and move
/// mouths and hands.
/// </summary>
public sealed class DialogStage : Component, IBean, ITimeScaleChanger, ISoundPauseChanger
{
    private const float SecondsPerLetter = 0.06f, UsualFaceHeight = 1.55f;

    /// <summary>Anger of a face from which on one hears it.</summary>
    private const float AudibleAnger = 0.5f;

    /// <summary>Distance in metres from the speaker within which the hero would block the camera.</summary>
    private const float CameraReach = 1.7f;

    /// <summary>Metres around the place of the camera in which a passer-by would fill the picture, and shine white in the light for the face.</summary>
    private const float CameraRoom = 1.3f;

    private readonly List<StageFigure> speakers = [];
    private readonly List<int> nearCamera = [];
    private readonly HiddenBody heroInTheWay = new(), passersBy = new();

    [Inject] private BindoraContext context = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private IQuestActors actors = null!;
    [Inject] private IQuestPlaces places = null!;
    [Inject] private IQuestPortraitSetter portraitSetter = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private INPCManager npcManager = null!;

    private Transform dummyCameraFollowTarget = null!;
    /// <summary>The dialog that has the stage.</summary>
    private BaseDialogUIController? dialogOnStage;

    private (ICameraBehaviour Behaviour, string Config, Transform? Target)? lastCamera;
    private StageFigure? speaker, partner;
    private double speaksUntil;
    private bool isCall;
    private Expression expression;

    private SpeakerMurmur Murmur => field ??= new(soundManager, World.RandomFor("Talks"));

    private FaceLights Lights => field ??= new(Object);

    private HeroDouble Hero => field ??= new(StageFigure.Create(Object, "Hero in a talk", context), playerManager, currentActorProcessor);

    /// <summary>Whether the camera shows who speaks.</summary>
    public bool ShowsSpeaker { get; private set; }

    private string PlayerCamera => slotsManager.GetEquippedArchetype().PreviewCategory switch
    {
        PreviewCategory.SmallArchetype => CameraBehaviourNames.SmallArchetypeDialogCameraName,
        PreviewCategory.MediumArchetype => CameraBehaviourNames.MediumArchetypeDialogCameraName,
        PreviewCategory.LargeArchetype => CameraBehaviourNames.LargeArchetypeDialogCameraName,
        _ => CameraBehaviourNames.DialogCameraName,
    };

    public static void AddTo(SceneObject holder)
    {
        var stage = holder.Add(new DialogStage());
        stage.dummyCameraFollowTarget = holder.AddChild("Speaker").Transform;
    }

    /// <summary>Makes room for the next dialog: there is one at a time.</summary>
    public void Clear() => dialogOnStage?.Dismiss();

    /// <summary>Takes the present camera for the one to which the player returns after the dialog.</summary>
    public void RememberCamera()
    {
        var (behaviour, target) = (cameraManager.GetCurrentMode(), cameraManager.GetFollowTarget());
        if (target != dummyCameraFollowTarget) lastCamera = (behaviour, behaviour.GetCurrentConfig(), target);
    }

    public void Begin(BaseDialogUIController owner, IReadOnlyList<TaskDialogLocalizedReplica> dialog)
    {
        dialogOnStage = owner;
        RememberCamera();
        soundManager.SetPause(this, true);
        timeScaleManager.Pause(this);
        vfxManager.EndBursts();
        commonGameView.Close();

        speakers.AddRange(dialog.Select(FindPresent).OfType<StageFigure>().Distinct());
        var heroPlace = playerManager.GetPlayerPosition();
        foreach (var figure in speakers) figure.TurnTo(Facing(figure.Transform.Position, heroPlace));
        partner = speakers.FirstOrDefault();
        // At a wheel, in the water or in the air he stays as he is.
        if (currentActorProcessor.GetCurrentActor() is IDefaultPlayerActor walker && walker.IsOnGround())
        {
            Hero.Show();
            if (partner != null) Hero.Figure.Put(new(heroPlace, Facing(heroPlace, partner.Transform.Position)));
            speakers.Add(Hero.Figure);
        }
        foreach (var figure in speakers) figure.IsOnStage = true;
        isCall = false;
    }

    /// <summary>Stages the speaker of a line. False where he can't be seen, so that it comes by phone.</summary>
    public bool Show(TaskDialogLocalizedReplica replica, string text)
    {
        var present = FindPresent(replica);
        var hero = Hero.IsShown ? Hero.Figure : null;
        var (heroPlace, point) = (playerManager.GetPlayerPosition(), replica.SpeakerPoint is { } at ? places.Locate(at) : default);
        bool isHero = replica.SpeakerType == DialogSpeakerType.Player;
        bool isAtPoint = replica.SpeakerType is DialogSpeakerType.StaticPoint or DialogSpeakerType.ActorAndStaticPoint
            && Vector3.Distance(point.Position, heroPlace) <= replica.PhoneActivationDistance;
        bool looksAtPoint = isAtPoint || replica.SpeakerType == DialogSpeakerType.ActorAndStaticPoint;

        (speaker, partner, speaksUntil) = (isHero ? hero : present, present ?? partner, Clock.UnscaledNow + text.Length * SecondsPerLetter);
        if (!isHero) isCall = present == null && !isAtPoint;
        Murmur.Begin(SpokenText.Split(text, SecondsPerLetter), actors.GetVoice(replica), !isHero && isCall ? Tone.Telephone : Tone.Open,
            replica.Expression.Anger >= AudibleAnger, Clock.UnscaledNow);
        speaker?.Life.Expression = replica.Expression;
        (expression, ShowsSpeaker) = (replica.Expression, speaker != null && !looksAtPoint);

        heroInTheWay.Show();
        passersBy.Show();
        if (looksAtPoint) Film(point, CameraBehaviourNames.DialogCameraName);
        else if (present != null)
        {
            var place = present.Transform.Position;
            Film(new(place.WithY(present.Face.Y - UsualFaceHeight), Facing(place, heroPlace)), CameraBehaviourNames.DialogCameraName);
            if (hero != null && Vector3.Distance(place, heroPlace) < CameraReach) heroInTheWay.Hide(hero.Object);
        }
        else if (hero != null)
        {
            var heading = partner != null ? Facing(heroPlace, partner.Transform.Position) : Rotations.Look(playerManager.GetPlayerTransform().Forward.Flat());
            hero.TurnTo(heading);
            Film(new(heroPlace, heading), PlayerCamera);
        }
        else ReturnCamera();
        return isHero || present != null || isAtPoint;
    }

    public void End()
    {
        if (lastCamera == null) return;
        dialogOnStage = null;
        Murmur.Stop();
        foreach (var figure in speakers)
        {
            (figure.IsOnStage, figure.Life.IsTalking, figure.Life.Focus, figure.Life.Expression) = (false, false, null, default);
            figure.Act(StageFigure.Standing);
        }
        speakers.Clear();
        passersBy.Show();
        actors.ReturnToPlaces();
        heroInTheWay.Show();
        Hero.Hide();
        (speaker, partner) = (null, null);
        Lights.PutOut();
        commonGameView.Open();
        timeScaleManager.Resume(this);
        soundManager.SetPause(this, false);

        ReturnCamera();
        lastCamera = null;
        if (!playerManager.IsPlayerCarDrive())
            cameraManager.SetTransparencyAffectedMaterials(playerManager.GetCurrentPlayerPresenter().GetModelHelper().Renderers);
    }

    protected override void OnFrame()
    {
        if (lastCamera == null) return;
        dialogOnStage?.StayOnTop();
        bool isSpeaking = Clock.UnscaledNow < speaksUntil;
        Murmur.Update(Clock.UnscaledNow);
        if (portraitSetter.Sitter is { } sitter) (sitter.Life.IsTalking, sitter.Life.Expression) = (isSpeaking, expression);
        foreach (var figure in speakers)
        {
            bool isHero = figure == Hero.Figure, speaks = figure == speaker && isSpeaking;
            figure.Life.IsTalking = speaks;
            figure.Life.Focus = isHero ? isCall ? null : partner?.Face : speaker != null && speaker != figure ? speaker.Face : HeroFace();
            figure.Act(isHero && isCall ? StageFigure.OnThePhone : speaks ? StageFigure.Talking : StageFigure.Standing);
        }

        Vector3 HeroFace() => Hero.IsShown ? Hero.Figure.Face : playerManager.GetPlayerPosition() + Vector3.UnitY * UsualFaceHeight;
    }

    private static Quaternion Facing(Vector3 from, Vector3 to) => Rotations.Look((to - from).Flat());

    private StageFigure? FindPresent(TaskDialogLocalizedReplica replica)
        => replica.SpeakerType is DialogSpeakerType.QuestActor or DialogSpeakerType.ActorAndStaticPoint
            ? actors.FindFigure(replica.QuestActor, replica.PhoneActivationDistance, replica.StandingPoint is { } at ? places.Locate(at) : null) : null;

    /// <summary>Returns the camera to its place before the talk.</summary>
    private void ReturnCamera()
    {
        var (behaviour, config, target) = lastCamera!.Value;
        if (cameraManager.GetCurrentMode() == behaviour) return;
        cameraManager.SetFollowTarget(target, false);
        cameraManager.SetMode(behaviour.GetName(), config);
        if (behaviour.NeedResetTargetBounds()) cameraManager.SetFollowTargetBounds(behaviour.GetTargetCenter(), behaviour.GetTargetBounds());
    }

    private void Film(Standpoint point, string camera)
    {
        dummyCameraFollowTarget.Place(point.Position, point.Rotation);
        cameraManager.SetMode(camera);
        cameraManager.SetFollowTarget(dummyCameraFollowTarget, false);
        Lights.Shine([dummyCameraFollowTarget.ToWorld(new(0, UsualFaceHeight, 0))], dummyCameraFollowTarget.ToWorld(new(0, UsualFaceHeight, CameraRoom)));

        var place = dummyCameraFollowTarget.ToWorld(new(World.Interface.ReadsRightToLeft ? -0.7f : 0.7f, 0, CameraRoom));
        pedestrianManager.GetIDsInSphereNonAlloc(place, CameraRoom, nearCamera);
        foreach (int id in nearCamera) passersBy.HideToo(pedestrianManager.GetTargetTransform(id)!.Object);
        npcManager.GetIDsInSphereNonAlloc(place, CameraRoom, nearCamera);
        foreach (int id in nearCamera) passersBy.HideToo(npcManager.GetTargetTransform(id)!.Object);
    }
}
