using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Location;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Map.Screen;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Films;

namespace Halyard.Game.Mission.Traffic.Metro;

/// <summary>
/// Runs a trip on the metro, which a card offers at each door: a cutscene on the way in, the choice on the map, one in the carriage, one on the way out.
/// The hero can't be hurt meanwhile.
/// </summary>
public sealed class MetroManager : Component, IMetroManager, IPostResolved
{
    private const float SlowUpdateProcTime = 0.25f;

    /// <summary>Metres between two checks below which a car counts as stopped by the door. Whoever only drives past one stays at the wheel.</summary>
    private const float StoppedWay = 0.1f;

    private const string EnterCutScene = "films/metro-in";

    private static readonly ActivityOffer Invitation = new("metro", "Metro");

    /// <summary>Metres above a door at which the carriage is staged, out of everybody's sight.</summary>
    private const float RideHeight = 400;

    /// <summary>Shown in turn.</summary>
    private static readonly string[] RideCutScenes = ["films/metro-ride", "films/metro-ride-seated", "films/metro-ride-crowded"],
        ExitCutScenes = ["films/metro-out", "films/metro-out-low", "films/metro-out-high"];

    /// <summary>Half the size of the room that a traveller needs at an exit.</summary>
    private static readonly Vector3 HalfExtension = new(0.5f, 0.5f, 1);

    /// <summary>Offsets from the spot before a door that are tried when something is parked on it.</summary>
    private static readonly Vector3[] Sidesteps = [Vector3.Zero, new(-2, 0, 0), new(2, 0, 0), new(-3, 0, 2), new(3, 0, 2), new(0, 0, 5)];

    /// <summary>Kinds of map icons that are hidden while the player chooses a station: all but stations and himself.</summary>
    private static readonly MapIconType[] OtherIcons = [.. Enum.GetValues<MapIconType>().Except([MapIconType.MetroStation, MapIconType.PlayerIcon])];

    private readonly SlowUpdateProc slowUpdate;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IMapUIController mapUIController = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IMenuToolbarView menuToolbarView = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IFilmManager filmManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IActivityOfferPanel offerPanel = null!;

    private MetroStation[] stations = [];
    private MetroEntrance? currentEntrance;
    private Film? film;
    private bool isInMetro, isChoosing, metroIsAvailable;
    private int rides, exits;

    /// <summary>Whether he was sent out of a vehicle and has not left the door yet. He may get in again and back away.</summary>
    private bool wasSentOut;

    private Vector3 lastPosition;

    /// <summary>The door at which he stands, and the id of its card.</summary>
    private (int Card, MetroStation Station, MetroEntrance Entrance)? door;

    public MetroManager() => slowUpdate = new(SlowUpdate, SlowUpdateProcTime);

    /// <summary>The station that was entered or chosen last.</summary>
    public MetroStation? CurrentStation { get; private set; }

    private bool IsHeroAlive => playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive;

    private bool IsFilmRunning => film != null && ReferenceEquals(filmManager.Current, film);

    public void PostResolved()
    {
        mapUIController.SetMetroManager(this);
        loadSceneManager.AddListener<LoadSceneEvent>(_ => LoadStationsFromHelper(), EventContextType.Scene);
        offerPanel.AddListener<AcceptOfferEvent>(accepted =>
        {
            if (door is var (card, station, entrance) && card == accepted.AcceptedOfferId && IsHeroAlive && filmManager.Current == null)
                StationEnter(station, entrance);
        }, EventContextType.Scene);
    }

    public bool IsInMetro() => isInMetro;

    public void OnChangeStation(int stationId)
    {
        var chosen = stationId == MapMark.StaticId ? CurrentStation : Array.Find(stations, station => station.Id == stationId);
        if (!isChoosing || chosen == null) return;
        bool isAway = chosen != CurrentStation;
        if (isAway) (CurrentStation, currentEntrance) = (chosen, chosen.Entrances[0]);
        CloseMetroMap();

        var entrance = currentEntrance!;
        World.Companion<LocationGround>().Arriving?.Fetch(entrance.ExitPoint.Position);
        var movable = World.Layers.Mask(MissionLayers.Vehicle, MissionLayers.Prop);
        if (World.Physics.Touches(RoomAt(entrance.ExitPoint), movable) || World.Physics.Touches(RoomAt(entrance.AnimateToExitPoint), movable))
        {
            StationExit();
            return;
        }
        if (isAway) StartCutScene(RideCutScenes[rides++ % RideCutScenes.Length], ComeUp, RideHeight, playerInCutscene: true);
        else ComeUp();
    }

    protected override void OnStep()
    {
        slowUpdate.ProceedOnFixedUpdate(Clock.Delta);
        foreach (var station in stations)
            mapManager.SetMapIcon(station.Id, MapIconType.MetroStation, station.Position, Quaternion.Identity, name: station.Name);
    }

    private static Probe RoomAt(Transform point) => Probe.Box(point.Position + Vector3.UnitY, 2 * HalfExtension, point.Rotation);

    private void LoadStationsFromHelper()
    {
        if (World.Scenes.FindComponent<MetroStationsHelper>() is not { } helper || helper.MetroStations == stations) return;
        stations = helper.MetroStations;
        foreach (var station in stations) station.Id = generatorID.GetUniqueID();
    }

    private void SlowUpdate()
    {
        if (stations.Length == 0) return;
        if (!isInMetro)
        {
            CheckArchetypeAvailabilityInMetro();
            if (!CheckDistance()) LeaveDoor();
        }
        else if (!IsHeroAlive) ForceStop();
        // Where something else has closed the map or stopped the film, he must not stay on the trip for ever.
        else if (isChoosing && canvasManager.IsSceneView) OnChangeStation(CurrentStation!.Id);
        else if (!isChoosing && !IsFilmRunning) StationExit();
    }

    private void CheckArchetypeAvailabilityInMetro()
    {
        if (playerManager.CanUseMetro() == metroIsAvailable) return;
        metroIsAvailable = !metroIsAvailable;
        foreach (var station in stations)
            foreach (var entrance in station.Entrances) entrance.IsBarred = !metroIsAvailable;
    }

    /// <summary>Whether he is at a door on foot, where a card offers the trip: whoever only walks past would be surprised by one.</summary>
    private bool CheckDistance()
    {
        if (!IsHeroAlive || !metroIsAvailable || filmManager.Current != null || !currentActorProcessor.GetPlayerPosition(out var position)) return false;
        bool isStopped = Vector3.Distance(position, lastPosition) < StoppedWay;
        lastPosition = position;
        var actor = currentActorProcessor.GetCurrentActor();
        var heading = Vector3.Transform(Vector3.UnitZ, currentActorProcessor.GetPlayerRotation());
        foreach (var station in stations)
            foreach (var entrance in station.Entrances)
            {
                var bounds = entrance.BoundsAt(position);
                if (actor is IPlayerActorWithVehicle driver && bounds is not { ForceEnter: true })
                {
                    if (bounds == null && !(isStopped && entrance.IsFacedBy(position, heading))) continue;
                    if (wasSentOut) return false;
                    wasSentOut = true;
                    driver.ResetVelocity();
                    driver.LeaveVehicle();
                    return false;
                }
                if (actor is IAvailableToDefaultActor other and not IAvailableGoToPointActor)
                {
                    if (bounds == null) continue;
                    other.SetupDefaultActor();
                    return false;
                }
                if (!entrance.Invites(position)) continue;
                if (door?.Entrance == entrance) return true;
                LeaveDoor();
                door = (offerPanel.Add(Invitation, entrance.EnterPoint.Position), station, entrance);
                return true;
            }
        if (actor is IPlayerActorWithVehicle) wasSentOut = false;
        return false;
    }

    private void LeaveDoor()
    {
        if (door is var (card, _, _)) offerPanel.Remove(card);
        door = null;
    }

    private void StationEnter(MetroStation station, MetroEntrance entrance)
    {
        LeaveDoor();
        (CurrentStation, currentEntrance) = (station, entrance);
        (currentActorProcessor.GetCurrentActor() as IAvailableGoToPointActor)?.GoToPoint(entrance.AnimateToEnterPoint);
        SetTrip(true);
        StartCutScene(EnterCutScene, OpenMetroMap);
    }

    private void ComeUp()
    {
        var entrance = currentEntrance!;
        playerManager.TeleportPlayer(entrance.ExitPoint.Position, entrance.ExitPoint.Rotation, isForceTeleport: true, delay: 0);
        (currentActorProcessor.GetCurrentActor() as IAvailableGoToPointActor)?.GoToPoint(entrance.AnimateToExitPoint);
        StartCutScene(ExitCutScenes[exits++ % ExitCutScenes.Length], StationExit);
    }

    private void StationExit()
    {
        var outside = currentEntrance!.AnimateToExitPoint;
        var obstacles = MissionLayers.Ground(World.Layers);
        var place = Sidesteps.Select(step => outside.Position + Vector3.Transform(step, outside.Rotation))
            .FirstOrDefault(spot => !World.Physics.Touches(Probe.Sphere(spot + Vector3.UnitY * 0.8f, HalfExtension.X), obstacles), outside.Position);
        playerManager.TeleportPlayer(place, outside.Rotation, isForceTeleport: true, delay: 0);
        cameraManager.ResetCameraToDefaultPosition();
        SetTrip(false);
    }

    private void ForceStop()
    {
        SetTrip(false);
        if (IsFilmRunning) filmManager.Stop();
        if (isChoosing) CloseMetroMap();
    }

    private void SetTrip(bool isOnTrip) => playerManager.FreezeHp(isInMetro = isOnTrip);

    /// <param name="height">Metres above the door.</param>
    /// <param name="playerInCutscene">Whether the hero acts in it. Else he walks to or from the door meanwhile.</param>
    private void StartCutScene(string timeline, Action onStop, float height = 0, bool playerInCutscene = false)
    {
        var stage = currentEntrance!.EnterPoint;
        filmManager.Play(film = new(timeline, stage.Position + Vector3.UnitY * height, stage.Rotation) { PlayerInCutscene = playerInCutscene }, () =>
        {
            if (IsHeroAlive) onStop();
            else ForceStop();
        });
    }

    private void OpenMetroMap()
    {
        isChoosing = true;
        canvasManager.OpenGlobalView(GlobalView.Map);
        menuToolbarView.Close();
        mapUIController.ResetSort();
        mapManager.HideIcons(OtherIcons);
        mapManager.AddAllowedToClickIconType(MapIconType.MetroStation);
        mapUIController.SetupUIMetroElements(CurrentStation!.Position);
    }

    private void CloseMetroMap()
    {
        isChoosing = false;
        mapUIController.ResetSort();
        mapManager.RemoveAllowedToClickIconType(MapIconType.MetroStation);
        mapUIController.RemoveUIMetroElements();
        if (canvasManager.IsSceneView) return;
        menuToolbarView.Open();
        canvasManager.OpenSceneView();
    }
}
