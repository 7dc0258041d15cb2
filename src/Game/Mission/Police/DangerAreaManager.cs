/*
 * Checks four times a second whether the hero, or the point last given to SetPlayerActivityPoint,
 * lies in a restricted area. PostResolved arranges for the areas to be taken from a location;
 * Check then picks the active one, registers a battle source at the hero and, where the area is a
 * crime, reports trespass. Its results stay in activeArea and isInCriminalArea between checks, and
 * the public queries only read them.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Police;

/// <summary>
/// Opens a battle zone round the hero while he, or a shot of his, is in a restricted area, and reports trespass. The tutorial has no such areas.
/// </summary>
[Singleton]
public sealed class DangerAreaManager : Component, IDangerAreaManager, IDangerAreaConditions, IPlayerTeleportEventReceiver, IPostResolved
{
    private const float SlowUpdatePeriod = 0.25f, BattlefieldRadius = 60;

    /// <summary>Largest number of stars at which trespassing still counts.</summary>
    private const int MostStarsForTrespass = 2;

    private static readonly Colour MapAreaColor = new(226, 82, 65);

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IGameConditionHolder gameConditionHolder = null!;
    [Inject] private IGameModeManager gameModeManager = null!;

    private readonly SlowUpdateProc slowUpdateProc;
    private DangerAreaBounds[] currentAreas = [];
    private DangerAreaBounds? activeArea;
    private Vector3? playerActivityPosition;
    private bool isInCriminalArea;

    public DangerAreaManager() => slowUpdateProc = new(Check, SlowUpdatePeriod);

    internal IReadOnlyList<DangerAreaBounds> Areas => currentAreas;

    public void PostResolved()
    {
        gameConditionHolder.AddCondition(this);
        loadSceneManager.OnLocation(location =>
        {
            if (gameModeManager.CurrentGameMode() != GameModeType.Tutorial) Take(location.Find<DangerAreaHelper>()?.DangerAreas ?? []);
        });
    }

    /// <summary>
    /// The old state is dropped with the old areas, so that no query answers for an area that is no
    /// longer in the list.
    /// </summary>
    public void Take(DangerAreaBounds[] areas)
    {
        (currentAreas, activeArea, isInCriminalArea) = (areas, null, false);
        foreach (var area in areas) mapManager.AddMapOutline(area.Outline, MapAreaColor, RenderOrder.Bottom);
    }

    public FractionType GetActiveDangerAreaFraction() => activeArea?.FractionOwner ?? FractionType.Player;

    public void SetPlayerActivityPoint(Vector3 shotWeaponHitPosition) => playerActivityPosition = shotWeaponHitPosition;

    /// <summary>Forgets his last activity, which belongs to where he was.</summary>
    public void OnPlayerTeleport(Vector3 position) => playerActivityPosition = null;

    public bool IsPlayerInCriminalArea() => isInCriminalArea;

    protected override void OnStep() => slowUpdateProc.ProceedOnFixedUpdate();

    private void Check()
    {
        // Taken out and cleared at once, so a shot counts for one check only; of several between
        // two checks, the last wins.
        var shot = playerActivityPosition;
        (playerActivityPosition, isInCriminalArea) = (null, false);
        if (currentAreas.Length == 0 || playerManager.PlayerCurrentCondition() != PlayerGameCondition.Alive) return;

        var hero = playerManager.GetPlayerPosition();
        activeArea = FindArea(hero, shot ?? hero);
        if (activeArea == null) return;
        // Repeated at each check, because BattlefieldManager drops a source after a second without
        // renewal. The zone lies round the hero even when only his shot is in the area.
        battlefieldManager.RegisterSource(playerManager.GetPlayerID(), BfSourceType.PlayerInDangerArea, hero, BattlefieldRadius);
        isInCriminalArea = activeArea.IsCrime;
        // Two stars still let a report through, three do not; isInCriminalArea stays true either
        // way. Trespass has no victim, hence the undefined ID.
        if (isInCriminalArea && policeManager.CurrentCriminalStars() <= MostStarsForTrespass)
            policeManager.PlayerCreateCriminal(Criminal.TrespassStrategicValueArea, RuntimeIDUtils.UndefinedID, hero);
    }

    private DangerAreaBounds? FindArea(Vector3 hero, Vector3 shot)
    {
        // The order of the list decides, not hero before shot: an area hit by the shot wins over a
        // later one that he stands in.
        foreach (var area in currentAreas)
            if (area.ContainsWorldPoint(hero) || area.ContainsWorldPoint(shot)) return area;
        return null;
    }
}
