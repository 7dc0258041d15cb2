using System.Numerics;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Things.Props;

/// <summary>Shows and hides props with the sectors, and removes those that lie about.</summary>
public sealed class PDOManager : PDOReactions, IPDOManager, IScriptTargets, IPostResolved
{
    private const float SectorCheckSeconds = 0.1f, MapSeconds = 0.2f;

    /// <summary>Metres within which a prop is at a place.</summary>
    private const float Nearby = 0.5f;

    /// <summary>Props that may lie about after their time.</summary>
    private const int MostLying = 40;

    /// <summary>Metres from the hero within which a prop lies on though he looks elsewhere: he would miss it as he turns round.</summary>
    private const float AtHand = 15;

    private readonly Dictionary<int, List<PseudoDynamicObject>> objectsBySectors = [];
    private readonly List<PseudoDynamicObject> pdoToActivateQuery = [], dynamicPDOs = [], stepped = [];
    private readonly SlowUpdateProc checkDynamicPDOProc, showChestsProc;
    private readonly PDOLinks links;
    private readonly ChestsAtHand chests;

    [Inject] private BindoraContext context = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private int checkedDynamicPDOIndex, lookedForIndex;

    public PDOManager()
    {
        (links, chests, checkDynamicPDOProc) = (new(this), new(this), new(CheckSector, SectorCheckSeconds));
        showChestsProc = new(chests.ShowOnMap, MapSeconds);
    }

    public int ShownCount { get; private set; }
    public int DynamicCount => dynamicPDOs.Count;
    public IEnumerable<PseudoDynamicObject> All => ObjectsById.Values;

    public void PostResolved()
    {
        context.InjectDependenciesTo(links);
        context.InjectDependenciesTo(chests);
        sectorManager.AddListener<SectorActivateEvent>(news => ToggleSectors(news.ReadOnlySectors, true), EventContextType.Scene);
        sectorManager.AddListener<SectorDeactivateEvent>(news => ToggleSectors(news.ReadOnlySectors, false), EventContextType.Scene);
        loadSceneManager.OnLocation(location =>
        {
            if (location.Find<PDOHelper>() is not { } helper) return;
            Take(helper.PseudoDynObjects);
            helper.PseudoDynObjects = [];
        });
    }

    /// <summary>The prop that is at a place, or null.</summary>
    public PseudoDynamicObject? FindAt(Vector3 place)
    {
        foreach (var prop in ObjectsById.Values)
            if (Vector3.Distance(prop.GetInstancePosition(), place) < Nearby) return prop;
        return null;
    }

    public bool ActivateQueryIsEmpty() => pdoToActivateQuery.Count == 0;

    public bool IsAtChest(Vector3 place) => chests.IsAt(place);

    public bool IsChestNear() => chests.IsNear();

    /// <summary>Adds the name "chest" to play scripts.</summary>
    public Vector3? Find(string name) => name == "chest" ? chests.FindNearest() : null;

    public (int Id, Vector3 Middle)? FindChestAtHand() => chests.Find() is { } chest ? (chest.ID, chest.Centre) : null;

    public void SetUpQuestPDO(QuestPseudoDynamicObject questPdo) => SetUpPDO(questPdo);

    public void RemoveQuestPDO(QuestPseudoDynamicObject questPdo)
    {
        if (!ObjectsById.ContainsKey(questPdo.ID)) return;
        questPdo.TogglePDO(false);
        ObjectsById.Remove(questPdo.ID);
        objectsBySectors[questPdo.Sector].Remove(questPdo);
        pdoToActivateQuery.Remove(questPdo);
    }

    internal void Take(PDOPlace[] places)
    {
        var kinds = places.Select(place => place.Kind).Distinct().ToDictionary(kind => kind, links.Database.GetInfo);
        World.Preload.Models(kinds.Values.SelectMany(kind => kind.GetModels()));
        // Few are drawn here, so a table of them is small.
        var undrawn = Enumerable.Range(0, places.Length).Where(i => places[i].Copy == null).GroupBy(i => places[i].Kind);
        foreach (var alike in undrawn.ToArray()) DrawFromAfar(places, [.. alike], kinds[alike.Key].Model);
        foreach (var place in places)
        {
            World.Interlude.Offer();
            var prop = kinds[place.Kind].Create(place.Place);
            (prop.Copy, prop.BlocksWays) = (place.Copy, place.BlocksWays);
            SetUpPDO(prop);
        }
        List<int> active = [];
        sectorManager.GetActiveSectors(active);
        ToggleSectors(active, true);
    }

    internal void SetUpPDO(PseudoDynamicObject prop)
    {
        prop.SetUpPDO(links, generatorID.GetUniqueID());
        prop.Sector = sectorManager.GetSector(prop.GetInstancePosition());
        ObjectsById.Add(prop.ID, prop);
        chests.Add(prop);
        if (!objectsBySectors.TryGetValue(prop.Sector, out var neighbours)) objectsBySectors[prop.Sector] = neighbours = [];
        neighbours.Add(prop);
    }

    internal void OnTogglePDO(PseudoDynamicObject prop, bool status)
    {
        ShownCount += status ? 1 : -1;
        if (status) return;
        BlowBalloon(prop.ID);
        dynamicPDOs.Remove(prop);
        // No sector will be left that would put it back.
        if (!sectorManager.IsInActiveSector(sectorManager.GetSectorCenter(prop.Sector))) prop.ShowCopy(true);
    }

    internal void OnPDOBecomeDynamic(PseudoDynamicObject prop)
    {
        dynamicPDOs.Add(prop);
        Count(PDOAchievementTypes.OnKnock(prop.Info.NameForAchievements));
    }

    internal void OnPDOLooted() => Count(GameStatisticsType.LootChest);

    /// <summary>Begins to step a prop that has something going on: a fuse, a lid.</summary>
    internal void StartStepping(PseudoDynamicObject prop)
    {
        if (!stepped.Contains(prop)) stepped.Add(prop);
    }

    protected override void OnStep()
    {
        ActivateNearest();
        for (int i = stepped.Count - 1; i >= 0; i--)
            if (!stepped[i].Step()) stepped.RemoveAt(i);
        // PERF: one a step is looked for. Whether something is in view takes rays through the world.
        lookedForIndex = (lookedForIndex + 1) % Math.Max(dynamicPDOs.Count, 1);
        for (int i = dynamicPDOs.Count - 1; i >= 0; i--)
        {
            var prop = dynamicPDOs[i];
            prop.AerostatController?.ProceedFixedUpdate();
            if (!prop.IsDynamic || !prop.IsDie()) continue;
            if (prop.HasFaded(isInTheWay: i < dynamicPDOs.Count - MostLying) || i == lookedForIndex && IsLeft(prop)) prop.TogglePDO(false);
        }
        checkDynamicPDOProc.ProceedOnFixedUpdate();
        showChestsProc.ProceedOnFixedUpdate();
    }

    /// <summary>Draws props of one kind that their location does not draw, so that they are seen from beyond the active sectors.</summary>
    private void DrawFromAfar(PDOPlace[] places, int[] own, string model)
    {
        // No lambda may know all places, or the one below would keep them for as long as the props live.
        var standing = new Matrix4x4[own.Length];
        for (int i = 0; i < own.Length; i++) standing[i] = places[own[i]].Place;
        var copies = Object.AddChild(model).Add(new CopiesRenderer { Model = World.Models.Get(model), Places = standing });
        Action<int, bool> setStanding = (copy, stands) => copies.SetHidden(copy, !stands);
        foreach (var (copy, i) in own.Index()) places[i] = places[i] with { Copy = new(setStanding, copy) };
    }

    private bool IsLeft(PseudoDynamicObject prop) => Vector3.Distance(prop.Centre, sectorManager.TargetPosition()) > AtHand && !IsInView(prop);

    /// <summary>Whether a prop is in view. Of a long one, an end may be all that is seen.</summary>
    private bool IsInView(PseudoDynamicObject prop)
    {
        var (foot, centre) = (prop.GetInstancePosition(), prop.Centre);
        return cameraManager.Sees(centre) || cameraManager.Sees(foot) || cameraManager.Sees(2 * centre - foot);
    }

    private void ToggleSectors(IReadOnlyList<int> sectors, bool status)
    {
        for (int i = 0; i < sectors.Count; i++)
        {
            if (!objectsBySectors.TryGetValue(sectors[i], out var props)) continue;
            foreach (var prop in props)
            {
                if (prop.IsDynamic) continue;
                if (!status)
                {
                    prop.TogglePDO(false);
                    prop.ShowCopy(true);
                }
                else if (!prop.WaitActive)
                {
                    prop.WaitActive = true;
                    pdoToActivateQuery.Add(prop);
                }
            }
        }
    }

    /// <summary>Makes the nearest prop solid, one a step: after a jump across the city the whole queue takes seconds.</summary>
    private void ActivateNearest()
    {
        if (pdoToActivateQuery.Count == 0) return;
        pdoToActivateQuery.RemoveAll(static prop => !prop.WaitActive || prop.IsShown);
        var (hero, least) = (sectorManager.TargetPosition(), float.PositiveInfinity);
        PseudoDynamicObject? nearest = null;
        foreach (var prop in pdoToActivateQuery)
            if (Vector3.DistanceSquared(prop.GetInstancePosition(), hero) is var distance && distance < least) (nearest, least) = (prop, distance);
        if (nearest == null) return;
        pdoToActivateQuery.Remove(nearest);
        nearest.TogglePDO(true);
    }

    private void CheckSector()
    {
        if (dynamicPDOs.Count == 0) return;
        var prop = dynamicPDOs[checkedDynamicPDOIndex = (checkedDynamicPDOIndex + 1) % dynamicPDOs.Count];
        if (!sectorManager.IsInActiveSector(prop.GetInstancePosition())) prop.TogglePDO(false);
    }
}
