using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Timelines;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Balloons;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.People;

namespace Halyard.Game.Mission.Quest.Films;

/// <summary>A cutscene: a timeline with a camera, and the position and direction of its stage.</summary>
public sealed record Film(string Timeline, Vector3 Position, Quaternion Rotation)
{
    /// <summary>A double in the hero's clothes plays the role "Hero", and he himself is not seen.</summary>
    public bool PlayerInCutscene { get; init; }

    /// <summary>Whether the double has the hero's form. Most films are made for a man, and would show a robot's legs.</summary>
    public bool IsPlayerInForm { get; init; }

    /// <summary>Whether the game stands still meanwhile.</summary>
    public bool NeedPause { get; init; }

    /// <summary>Objects of the game that play roles.</summary>
    public Dictionary<string, SceneObject> Cast { get; } = [];
}

/// <summary>
/// Plays cutscenes in a mission, in place of the game's camera and HUD. The player may skip one by holding a key, and after two seconds by a press.
/// </summary>
public interface IFilmManager : IBean
{
    Film? Current { get; }

    /// <summary>The camera of the running film, if it has one.</summary>
    Eye? Eye { get; }

    /// <summary>Plays a film; one that is still running ends first.</summary>
    /// <param name="over">Runs once, when the film has ended or was skipped, and the game is back.</param>
    void Play(Film film, Action over);

    /// <summary>Brings the game back without calling anybody.</summary>
    void Stop();
}

public sealed class FilmManager : Component, IFilmManager, ITimeScaleChanger, IPostResolved
{
    private const float TimeForSkip = 2;

    /// <summary>Metres around the film's camera in which the world stays alive.</summary>
    private const float TimeAreaRadius = 100;

    /// <summary>Metres around the film's camera in which a passer-by would fill the picture.</summary>
    private const float BeforeLens = 2.5f;

    /// <summary>Metres around the stage in which nobody is seen who lies there from an earlier fight.</summary>
    private const float StageRadius = 35;

    /// <summary>Metres from the middle of the stage at which the hero would stand among the players of a film in which he has no role.</summary>
    private const float MiddleOfStage = 3;

    [Inject] private BindoraContext context = null!;
    [Inject] private ICutsceneUIController cutsceneUiController = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IMeleeTargetHolder[] people = [];
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private FightTurns fightTurns = null!;
    [Inject] private IAerostatManager aerostatManager = null!;

    private TimelinePlayer? timelinePlayer;
    private Transform? tracked;
    private Action? callback;
    private float? hourBefore;
    private readonly List<Vector3> faces = [];
    private readonly HiddenBody inTheWay = new();

    public Film? Current { get; private set; }

    public Eye? Eye => timelinePlayer?.Eye;

    private HeroDouble Mannequin => field ??= new(StageFigure.Create(Object, "Hero in a film", context), playerManager, currentActorProcessor);

    private FaceLights Lights => field ??= new(Object);

    public void PostResolved()
    {
        canvasManager.AddListener<PauseActivateEvent>(_ => Hold(true), EventContextType.Scene);
        canvasManager.AddListener<PauseDeactivateEvent>(_ => Hold(false), EventContextType.Scene);
    }

    public void Play(Film film, Action over)
    {
        Finish();
        (Current, callback) = (film, over);
        var timeline = World.Timelines.Get(film.Timeline);
        timelinePlayer = Object.AddChild("Film").Add(new TimelinePlayer
        {
            Timeline = timeline, Runs = film.NeedPause ? TimelineClock.Unscaled : TimelineClock.Game, Ground = MissionLayers.Land(World.Layers),
        });
        timelinePlayer.Transform.Place(film.Position, film.Rotation);
        foreach (var (role, thing) in film.Cast) timelinePlayer.Cast(role, thing);
        if (film.PlayerInCutscene)
        {
            Mannequin.Show(film.IsPlayerInForm);
            if (timeline.FindRole(TaskDialogLocalizedReplica.Hero) >= 0) timelinePlayer.Cast(TaskDialogLocalizedReplica.Hero, Mannequin.Figure.Object);
        }
        if (timeline.Hour is { } shown) (hourBefore, World.Picture.Hour) = (World.Picture.Hour, shown);
        timelinePlayer.Play();
        // Money that lies on the street would be as large as a house before a low camera.
        timelinePlayer.Eye?.Sees = ~LayerMask.Of(World.Layers[MissionLayers.Pickup]);
        tracked = timelinePlayer.Eye?.Transform;
        if (tracked != null) sectorManager.AddAdditionalTrackTransform(tracked, TimeAreaRadius);
        if (film.NeedPause)
        {
            timeScaleManager.Pause(this);
            pedestrianManager.StandStill();
            vfxManager.EndBursts();
        }
        ClearStage(film);
        cutsceneUiController.HideUi(Finish);
        Hold(!canvasManager.IsSceneView);
    }

    public void Stop()
    {
        if (timelinePlayer == null) return;
        if (tracked != null) sectorManager.RemoveAdditionalTrackTransform(tracked, TimeAreaRadius);
        timelinePlayer.Stop();
        timelinePlayer.Object.Destroy();
        if (hourBefore is { } hour) (World.Picture.Hour, hourBefore) = (hour, null);
        (timelinePlayer, tracked, callback, Current) = (null, null, null, null);
        Mannequin.Hide();
        inTheWay.Show();
        Lights.PutOut();
        cameraManager.SetCameraState(canvasManager.IsSceneView);
        timeScaleManager.Resume(this);
        fightTurns.BeginAnew();
        cutsceneUiController.UnHideUi();
    }

    /// <summary>
    /// Ends the film, or offers to skip it. Late in the frame, so that no picture is drawn between the film's camera and the game's.
    /// </summary>
    protected override void OnLateFrame()
    {
        if (timelinePlayer?.Eye is { } eye)
        {
            timelinePlayer.GetFaces(faces);
            Lights.Shine(CollectionsMarshal.AsSpan(faces), eye.Transform.Position);
            if (eye.KeepsFree is { } room)
            {
                inTheWay.HideNear(room.From, BeforeLens, people, IsNoActor);
                inTheWay.HideNear(room.To, BeforeLens, people, IsNoActor);
                // Nobody vanishes in the middle of a shot, so both its ends count from its first picture on.
                foreach (var face in faces)
                {
                    inTheWay.HideBehind(room.From, face, people, IsNoActor);
                    inTheWay.HideBehind(room.To, face, people, IsNoActor);
                }
            }
        }
        if (timelinePlayer is { IsPlaying: false }) Finish();
        else if (timelinePlayer?.Time >= TimeForSkip) cutsceneUiController.ActivateSkipButton();
    }

    private void ClearStage(Film film)
    {
        inTheWay.HideLying(film.Position, StageRadius, npcManager, film.Cast.ContainsValue);
        // A film has balloons of its own, and the hero's would hang beside them far above the stage.
        foreach (var thing in aerostatManager.FindAloft())
            if (!film.Cast.ContainsValue(thing)) inTheWay.HideToo(thing);
        var hero = playerManager.GetCurrentPlayerPresenter().GetTransform();
        // Whoever is led through the picture belongs in it, as on his way into the metro.
        if (currentActorProcessor.GetCurrentActor() is IGoToPointPlayerActor) return;
        if (!film.PlayerInCutscene && Vector3.Distance(hero.Position, film.Position) < MiddleOfStage) inTheWay.HideToo(hero.Object);
    }

    private bool IsNoActor(Transform body) => !Current!.Cast.ContainsValue(body.Object);

    private void Finish()
    {
        var over = callback;
        Stop();
        over?.Invoke();
    }

    /// <summary>Holds the film while the menu is open.</summary>
    private void Hold(bool isHeld)
    {
        if (timelinePlayer == null) return;
        timelinePlayer.IsHeld = isHeld;
        cameraManager.SetCameraState(!isHeld && timelinePlayer.Eye == null);
    }
}
