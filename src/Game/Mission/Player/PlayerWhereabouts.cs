/*
 * Decides where the hero stands when a location opens and watches the edge of the world
 * afterwards. Enter has to come first: it finds the places of the scene, reads the last saved
 * sector, puts him at the start and creates the two timers. Process then runs the world limit and
 * those timers at each physics step. Moves made here go through Teleport, which keeps the target
 * inside the world and tells the receivers.
 */
using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Preference;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Things;

namespace Halyard.Game.Mission.Player;

/// <summary>Teleports the hero: at the start, after a defeat, and back into the city when he has left it.</summary>
internal sealed class PlayerWhereabouts(PlayerManager player) : ISubBean, IPostInject
{
    private const float SavePlayerSectorIndexTime = 1, TimeBetweenMessage = 1;
    private const string LastSectorKey = "LastSectorWithPlayer", WokeAtHome = "Woke at home", WokeAtHall = "Woke at the hall";

    /// <summary>Metres between where he was last and where he begins from which on he is told why he stands there.</summary>
    private const float FarAway = 150;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private IPropertyManager propertyManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IBlackoutPanelView blackoutPanelView = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private IPlaceBelow placeBelow = null!;
    [Inject] private IPlayerTeleportEventReceiver[] playerTeleportsReceivers = null!;

    private WorldLimit worldLimit = null!;
    /// <summary>
    /// Null until Enter; PutBeforePoliceStation does nothing before that.
    /// </summary>
    private MapPlacesHelper? placesHelper;
    /// <summary>
    /// Both timers are null until Enter, and Process skips them so long.
    /// </summary>
    private SlowUpdateProc? saveSector;
    private SlowUpdateProc? warnOutside;
    /// <summary>
    /// Holds the scene's name as well, so that each location remembers its own sector.
    /// </summary>
    private string sectorKey = "";
    /// <summary>
    /// -1 means that no sector has been saved for this location; FindStart then shows no message.
    /// </summary>
    private int lastPlayerSector = -1;

    public PlayerRespawnContext RespawnContext { get; private set; } = null!;

    public void PostInject()
    {
        // Built first, because the world limit takes it as an argument.
        RespawnContext = new(policeManager, player);
        worldLimit = new(player.World, sectorManager, blackoutPanelView, player, RespawnContext);
    }

    /// <summary>Brings him into a new location.</summary>
    public void Enter(SceneEventParameters location, PlaceType defaultSpawnPlace)
    {
        string name = location.SceneContainer.SceneName;
        placesHelper = location.Scene!.Find<MapPlacesHelper>()
            ?? throw new InvalidOperationException($"Not found places helper for location scene '{name}'");
        // Has to precede FindStart, which falls back on the respawn point when he owns no door.
        RespawnContext.Init(placesHelper, defaultSpawnPlace);
        sectorKey = LastSectorKey + name;
        // Read before the start is chosen, since the houses are compared with this sector.
        lastPlayerSector = preferenceManager.LoadValue(sectorKey, -1);
        // Brings the entrances up to date before FindStart picks among them.
        propertyManager.ForceUpdatePropertyForManage();
        Put(FindStart());
        ShowOnMap();
        mapManager.SetCenterTarget(player.GetPlayerID());
        cameraManager.ResetCameraToDefaultPosition();
        // He has just been moved, so the sectors are updated at once for his new place.
        sectorManager.UpdateActiveSectorsNow();
        saveSector = new(SaveSector, SavePlayerSectorIndexTime);
        warnOutside = new(WarnOutside, TimeBetweenMessage);
    }

    /// <summary>Called once a physics step.</summary>
    public void Process()
    {
        // Remembered before the limit is processed, so that the step in which he comes back can be
        // told from the others.
        bool wasOutside = worldLimit.IsOutside;
        // A dead hero is left alone. When HasFallenOn hands him over to the place below, the limit
        // is not processed in that step; the tutorial lets him go free.
        if (player.IsPlayerAlive() && !HasFallenOn()) worldLimit.Process(isFree: gameConditionManager.IsTutorialActive());
        // Whoever is back needs not be called.
        if (wasOutside && !worldLimit.IsOutside) commonGameView.ForgetUrgentMessages();
        saveSector?.ProceedOnFixedUpdate();
        warnOutside?.ProceedOnFixedUpdate();
    }

    public void ShowOnMap()
    {
        if (currentActorProcessor.GetPlayerPosition(out var position))
            mapManager.SetMapIcon(player.GetPlayerID(), MapIconType.PlayerIcon, position, currentActorProcessor.GetPlayerRotation());
    }

    public bool Teleport(Vector3 position, Quaternion rotation, bool isForced)
    {
        // The corrected position is the one that receivers get, too.
        if (sectorManager.OutOfWorldLimit(position)) position = sectorManager.ClampPosByWorldLimit(position);
        // If the actor refuses the move, receivers hear nothing and the caller gets false.
        if (!currentActorProcessor.TeleportPlayer(position, rotation, isForced)) return false;
        foreach (var receiver in playerTeleportsReceivers) receiver.OnPlayerTeleport(position);
        return true;
    }

    /// <summary>
    /// Forced, and the result is dropped.
    /// </summary>
    public void Put(Standpoint point) => Teleport(point.Position, point.Rotation, true);

    public void PutBeforePoliceStation()
    {
        if (placesHelper != null) Put(Standpoint.Of(placesHelper.GetMapPlacePoint(PlaceType.Police)));
    }

    /// <summary>Finds the start position: where a game mode sends him, else the door of his house that is nearest to where he was last.</summary>
    private Standpoint FindStart()
    {
        // Such a position outranks the tutorial's place and the houses, and is taken off with Pop
        // when used.
        if (gameModeManager.PeekOverrideSpawnPosition())
        {
            gameModeManager.PopOverrideSpawnPosition(out var position, out var rotation);
            return new(position, rotation);
        }
        if (gameModeManager.CurrentGameMode() == GameModeType.Tutorial && placesHelper != null)
            return Standpoint.Of(placesHelper.GetMapPlacePoint(PlaceType.TutorialStart));
        // Only the sector is stored, so its centre stands in for his last position.
        var (doors, last) = (propertyManager.PropertyEntrancesCoords, sectorManager.GetSectorCenter(lastPlayerSector));
        // Squared distances suffice to find the nearest door. A door has only a position, so he
        // keeps the direction he faces.
        var start = doors.Count == 0 ? RespawnContext.ActualRespawnPoint
            : new(doors.MinBy(door => Vector3.DistanceSquared(door, last)), player.GetPlayerTransform().Rotation);
        // Told only in the open game and if a sector was saved. A door 400 m from that sector's
        // centre brings the message, one 100 m away does not.
        if (lastPlayerSector >= 0 && gameModeManager.CurrentGameMode() == GameModeType.GlobalGame && Vector3.Distance(start.Position, last) > FarAway)
            commonGameUIController.CreateInGameLocalisationMessage(doors.Count == 0 ? WokeAtHall : WokeAtHome, MessageType.Undefined, "home");
        return start;
    }

    /// <summary>
    /// Not a mere question: outside the limit, TakeOver may act on him. Inside, the first condition
    /// is false and it is not called.
    /// </summary>
    private bool HasFallenOn()
    {
        var place = player.GetPlayerPosition();
        return sectorManager.OutOfWorldLimit(place) && placeBelow.TakeOver(place, player.GetPlayerTransform().Forward);
    }

    private void SaveSector()
    {
        if (!currentActorProcessor.GetPlayerPosition(out var position)) return;
        int sector = sectorManager.GetSector(position, out bool isOutside);
        // A sector outside is not stored, so the next start is still chosen by the last one
        // inside. An unchanged sector saves a write.
        if (isOutside || sector == lastPlayerSector) return;
        lastPlayerSector = sector;
        preferenceManager.SaveValue(sectorKey, sector);
    }

    private void WarnOutside()
    {
        // Repeats at the timer's interval for as long as he is outside; Process drops the urgent
        // messages once he is back.
        if (worldLimit.IsOutside) commonGameUIController.CreateInGameLocalisationMessage(WorldLimit.Warning, MessageType.Chase);
    }
}
