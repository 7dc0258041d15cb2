using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Sound;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.People;

namespace Halyard.Game.Mission.Quest.Dialogs;

/// <summary>
/// Stages a talk: it pauses time, sound and HUD, points the camera at the speaker, lights his face, and lets the speakers face each other and move
/// mouths and hands.
/// </summary>
public sealed class DialogStage : Component, IBean, ITimeScaleChanger, ISoundPauseChanger
{
    private const float UsualFaceHeight = 1.55f;

    /// <summary>Anger of a face from which on one hears it.</summary>
    private const float AudibleAnger = 0.5f;

    /// <summary>Metres before a face from which it is lit.</summary>
    private const float LightReach = 1.3f;

    /// <summary>
    /// Metres from the camera within which a body is large in the picture, half its width, and how far before the speaker it would hide him or his words.
    /// </summary>
    private const float Large = 5, HalfBody = 0.45f, Before = 0.3f;

    /// <summary>Metres from the camera within which nobody lies about while others chat.</summary>
    private const float BeatenReach = 14;

    /// <summary>Metres from the speaker within which a stranger would seem to belong to him.</summary>
    private const float Beside = 1.8f;

    /// <summary>Metres above the ground up to which the hero, who jumps or has just arrived, stands there for the talk.</summary>
    private const float HighestHop = 2.5f;

    /// <summary>Seconds at the beginning of a talk in which the street may still be set up, after a jump there.</summary>
    private const float SetupSeconds = 1.5f;

    /// <summary>Seconds between two searches for the best side meanwhile.</summary>
    private const float SearchPause = 0.25f;

    /// <summary>Degrees between the way of a car and the view of its driver, who is seen past the pillar of the windscreen.</summary>
    private const float BesideBonnet = 30;

    private readonly List<StageFigure> speakers = [];
    private readonly HiddenBody inTheWay = new();
    private readonly List<Animator> statues = [];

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
    [Inject] private IMeleeTargetHolder[] people = [];
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;

    private Transform dummyCameraFollowTarget = null!;

    /// <summary>The dialog that has the stage.</summary>
    private BaseDialogUIController? dialogOnStage;

    private (ICameraBehaviour Behaviour, string Config, Transform? Target)? lastCamera;
    private StageFigure? speaker, partner;
    private double speaksFrom, speaksUntil, isSetUpAt, nextSearchAt;
    private Quaternion bestSide;
    private (Standpoint Point, string Camera, StageFigure? Figure, float Size)? view;
    private bool isCall;
    private Expression expression;

    private SpeakerMurmur Murmur => field ??= new(soundManager);

    private TalkFraming Framing => field ??= new(World);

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
        isSetUpAt = Clock.UnscaledNow + SetupSeconds;
        RememberCamera();
        soundManager.SetPause(this, true);
        timeScaleManager.Pause(this);
        pedestrianManager.StandStill();
        vfxManager.EndBursts();
        // Money on its way to the hero would hang in the air before him.
        cameraManager.CurrentNearCamera().Sees = ~LayerMask.Of(World.Layers[MissionLayers.Pickup]);
        commonGameView.Close();

        speakers.AddRange(dialog.Select(FindPresent).OfType<StageFigure>().Distinct());
        var heroPlace = playerManager.GetPlayerPosition();
        foreach (var figure in speakers) figure.TurnTo(Facing(figure.Transform.Position, heroPlace));
        partner = speakers.FirstOrDefault();
        // At a wheel, in the water or high in the air he stays as he is.
        if (currentActorProcessor.GetCurrentActor() is IDefaultPlayerActor walker && FindFooting(walker) is { } footing)
        {
            Hero.Show();
            var stands = Hero.Figure.Transform;
            Hero.Figure.Put(new(footing, partner != null ? Facing(heroPlace, partner.Transform.Position) : stands.Rotation));
            speakers.Add(Hero.Figure);
        }
        foreach (var figure in speakers) figure.IsOnStage = true;
        isCall = false;
    }

    /// <summary>Stages the speaker of a line. False where he can't be seen, so that it comes by phone.</summary>
    /// <param name="replica">The line.</param>
    /// <param name="text">Its words in the player's language.</param>
    /// <param name="delay">Seconds until it begins.</param>
    public bool Show(TaskDialogLocalizedReplica replica, string text, float delay)
    {
        var present = FindPresent(replica);
        var hero = Hero.IsShown ? Hero.Figure : null;
        var (heroPlace, point) = (hero?.Transform.Position ?? playerManager.GetPlayerPosition(), replica.SpeakerPoint is { } at ? places.Locate(at) : default);
        bool isHero = replica.SpeakerType == DialogSpeakerType.Player;
        bool isAtPoint = replica.SpeakerType is DialogSpeakerType.StaticPoint or DialogSpeakerType.ActorAndStaticPoint
            && Vector3.Distance(point.Position, heroPlace) <= replica.PhoneActivationDistance;
        bool looksAtPoint = isAtPoint || replica.SpeakerType == DialogSpeakerType.ActorAndStaticPoint;

        (speaker, partner) = (isHero ? hero : present, present ?? partner);
        speaksFrom = Clock.UnscaledNow + delay;
        speaksUntil = speaksFrom + text.Length * SpokenText.SecondsPerLetter;
        if (!isHero && !replica.IsCard) isCall = present == null && !isAtPoint;
        Murmur.Begin(SpokenText.Split(text), actors.GetVoice(replica), !isHero && isCall ? Tone.Telephone : Tone.Open,
            replica.Expression.Anger >= AudibleAnger, speaksFrom);
        speaker?.Life.Expression = replica.Expression;
        (expression, ShowsSpeaker) = (replica.Expression, speaker != null && !looksAtPoint);

        inTheWay.Show();
        view = null;
        if (looksAtPoint)
            Film(point, IsInVehicle(point.Position) ? CameraBehaviourNames.DriverDialogCameraName : CameraBehaviourNames.DialogCameraName, isFromBestSide: false);
        else if (present != null)
        {
            var place = present.Transform.Position;
            float size = MathF.Max(1, (present.Face.Y - place.Y) / UsualFaceHeight);
            Film(new(place.WithY(present.Face.Y - size * UsualFaceHeight), Facing(place, heroPlace)), CameraBehaviourNames.DialogCameraName, present, size);
        }
        else if (hero != null)
        {
            var heading = partner != null ? Facing(heroPlace, partner.Transform.Position) : Rotations.Look(playerManager.GetPlayerTransform().Forward.Flat());
            hero.TurnTo(heading);
            Film(new(heroPlace, heading), PlayerCamera, hero);
        }
        else if (lastCamera!.Value.Behaviour.GetName() == CameraBehaviourNames.ThirdPersonCarCameraName)
        {
            var way = Rotations.Look(playerManager.GetPlayerTransform().Forward.Flat());
            Film(new(heroPlace, Rotations.About(Vector3.UnitY, BesideBonnet) * way), CameraBehaviourNames.DriverDialogCameraName);
        }
        else ReturnCamera();
        return isHero || present != null || isAtPoint;
    }

    /// <summary>Lets somebody speak now for whose line the phone still rings.</summary>
    public void SpeakNow()
    {
        double early = Math.Max(0, speaksFrom - Clock.UnscaledNow);
        (speaksFrom, speaksUntil) = (speaksFrom - early, speaksUntil - early);
        Murmur.StartBy(speaksFrom);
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
        inTheWay.Show();
        actors.ReturnToPlaces();
        Hero.Hide();
        (speaker, partner, view) = (null, null, null);
        Lights.PutOut();
        cameraManager.CurrentNearCamera().Sees = LayerMask.Everything;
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
        if (Clock.UnscaledNow < isSetUpAt && view is { } shown)
        {
            pedestrianManager.StandStill();
            Film(shown.Point, shown.Camera, shown.Figure, shown.Size);
        }
        bool isSpeaking = Clock.UnscaledNow >= speaksFrom && Clock.UnscaledNow < speaksUntil;
        Murmur.Update(Clock.UnscaledNow);
        if (portraitSetter.Sitter is { } sitter) (sitter.Life.IsTalking, sitter.Life.Expression) = (isSpeaking, expression);
        foreach (var figure in speakers)
        {
            bool isHero = figure == Hero.Figure, speaks = figure == speaker && isSpeaking;
            figure.Life.IsTalking = speaks;
            figure.Life.Focus = isHero ? isCall ? null : partner?.Face : speaker != null && speaker != figure ? speaker.Face : HeroFace();
            figure.HoldsPhone = isHero && isCall;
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

    /// <summary>The hero's feet, or the ground below them if he is in the middle of a hop. Null if he is in the air.</summary>
    private Vector3? FindFooting(IDefaultPlayerActor walker)
    {
        var feet = playerManager.GetPlayerPosition();
        if (walker.IsOnGround()) return feet;
        const float knee = 0.5f;
        var ground = World.Physics.Ray(feet + Vector3.UnitY * knee, -Vector3.UnitY, knee + HighestHop,
            new(playerManager.GetGroundedLayerMask(), Except: playerManager.GetPlayerTransform().Object));
        return ground.Found ? ground.Point : null;
    }

    private bool IsInVehicle(Vector3 feet) => World.Physics.Touches(Probe.Sphere(feet + Vector3.UnitY, 0.2f), World.Layers.Mask(MissionLayers.Vehicle));

    /// <summary>Turns the camera to a point, or to somebody from the side on which he is seen best.</summary>
    /// <param name="size">Of who speaks, 1 for people of the usual height.</param>
    private void Film(Standpoint point, string camera, StageFigure? figure = null, float size = 1, bool isFromBestSide = true)
    {
        cameraManager.SetMode(camera);
        var behaviour = (DialogCameraBehaviour)cameraManager.GetCurrentMode();
        behaviour.Size = size;
        float face = size * UsualFaceHeight;
        if (isFromBestSide)
        {
            if (view == null || Clock.UnscaledNow >= nextSearchAt)
            {
                // Who was in the way of the view from another side may be whole in this one.
                inTheWay.Show();
                if (figure != null && figure == Hero.Figure && partner == null)
                {
                    point = point with { Rotation = Framing.FindStance(behaviour, point, face) };
                    figure.TurnTo(point.Rotation);
                }
                (bestSide, nextSearchAt) = (Framing.FindSide(behaviour, point, face), Clock.UnscaledNow + SearchPause);
            }
            view = (point, camera, figure, size);
            point = point with { Rotation = bestSide };
        }
        dummyCameraFollowTarget.Place(point.Position, point.Rotation);
        cameraManager.SetFollowTarget(dummyCameraFollowTarget, false);
        Lights.Shine([dummyCameraFollowTarget.ToWorld(new(0, face, 0))], dummyCameraFollowTarget.ToWorld(new(0, face, size * LightReach)));

        var (eye, rotation) = behaviour.ViewOf(point.Position, dummyCameraFollowTarget.Forward);
        var toCamera = Quaternion.Conjugate(Rotations.Look(Vector3.Transform(Vector3.UnitZ, rotation).Flat()));
        var half = cameraManager.CurrentNearCamera().HalfView;
        float distance = ToCamera(point.Position).Z;
        foreach (var other in speakers)
            if (other != figure && Hides(other.Transform, other.Face)) inTheWay.HideToo(other.Object);
        // Robots of the car park, and whatever else is part of a place.
        statues.Clear();
        World.Animation.FindNear(eye, Large, statues);
        foreach (var statue in statues)
            if (statue.Object.Parent?.Find<MeshCollider>() != null && Hides(statue.Transform, statue.FindHead())) inTheWay.HideToo(statue.Object);
        inTheWay.HideNear(eye, Large, people, IsCut);
        inTheWay.HideLying(eye, BeatenReach, npcManager);
        inTheWay.HideBehind(eye, dummyCameraFollowTarget.ToWorld(new(0, face, 0)), people, static _ => true);

        Vector3 ToCamera(Vector3 place) => Vector3.Transform(place - eye, toCamera);

        // Of a robot beside the speaker only the legs would be seen, and they would fill the picture.
        bool Hides(Transform body, Vector3? head) => ToCamera(body.Position).Z < distance - Before
            || (head is { } top && Vector3.Transform(top - eye, Quaternion.Conjugate(rotation)) is var place && place.Y > half.Y * place.Z);

        // Whoever is no part of the talk is whole in the picture and well behind the speaker, or not seen.
        bool IsCut(Transform body)
            => ToCamera(body.Position) is var place && (place.Z < distance - Before || MathF.Abs(MathF.Abs(place.X) - half.X * place.Z) < HalfBody
                || Vector3.Distance(body.Position, point.Position) < Beside);
    }
}
