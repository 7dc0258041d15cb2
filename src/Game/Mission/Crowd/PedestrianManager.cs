using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Shadows;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.NPC.Movement;
using Halyard.Game.Mission.NPC.Presenters;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Crowd;

/// <summary>Owns and moves the crowd, and answers questions about it. <see cref="PedestrianSpawner"/> decides who is spawned and removed.</summary>
[Singleton]
public sealed class PedestrianManager : Component, IPedestrianManager, ICheckDistance, IMeleeTargetHolder, IFractionEntityContainer, INPCHolder,
    IPostResolved
{
    public const string Machine = "people/pedestrian";
    private const float FadeInSeconds = 1.2f;

    /// <summary>Metres from the hero within which steps are worth a voice of the mixer.</summary>
    private const float StepsHeard = 14;

    /// <summary>Instances to create ahead of each thing that people carry.</summary>
    private const int StuffInStreets = 12;

    /// <summary>Metres that whoever is busy at a machine has to himself.</summary>
    private const float Room = 1.5f;

    /// <summary>Metres from the hero, and cosine of the angle beside him, within which somebody is in his picture.</summary>
    private const float PoseReach = 9, PoseWidth = 0.78f;

    [Inject] private BindoraContext context = null!;
    [Inject] private Pavements pavements = null!;
    [Inject] private NPCTargetSelection targetSelection = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private NPCRegistry disturbed = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IFakeShadowManager fakeShadowManager = null!;
    [Inject] private IGameConditionHolder gameConditionHolder = null!;
    [Inject] private StreetVoices voices = null!;
    [Inject] private IPoliceManager policeManager = null!;

    private readonly List<PedestrianContainer> managedPedestrians = new(100);
    private readonly Dictionary<int, PedestrianContainer> byId = new(100);
    private readonly Dictionary<int, Predicate<IInstancedID>> removeLogicById = [];

    /// <summary>Where no guards of a faction are.</summary>
    private readonly Relief<(FractionType Fraction, Vector3 Centre, float Radius)> relieved = new();
    private Vector3? lens;

    /// <summary>What each list of habits stands for.</summary>
    private readonly Dictionary<Key<PedestrianAnimationSetInfo>[], PedestrianAnimationSetInfo[]> animationSets = [];

    public LayerMask GroundLayerMask { get; private set; }
    public LayerMask ObstacleLayerMask { get; private set; }

    /// <summary>Pedestrians in the order of their arrival.</summary>
    public ReadOnlySpan<PedestrianContainer> Held => CollectionsMarshal.AsSpan(managedPedestrians);

    private RandomSource Random => field ??= World.RandomFor("Walkers");

    public void PostResolved()
    {
        var layers = World.Layers;
        GroundLayerMask = MissionLayers.FixedGround(layers);
        ObstacleLayerMask = MissionLayers.Obstructions(layers);
        gameConditionHolder.AddCondition(this);
        World.Preload.Machines([Machine]);
        foreach (string stuff in databaseManager.GetAllInfoByType<PedestrianAnimationSetInfo>().SelectMany(set => set.GetModels()).Distinct())
        {
            World.Preload.Models(stuff);
            poolManager.Expect(NPCModels.Accessory(stuff), StuffInStreets);
        }
    }

    public PedestrianContainer? Find(int id) => byId.GetValueOrDefault(id);

    // Coming and going.

    /// <summary>Gives somebody a body and takes him in. He stands until he gets a road point.</summary>
    /// <param name="doings">What he takes turns with there, in place of his own habits.</param>
    public PedestrianContainer AddNewPedestrian(NPCStatus status, Vector3 position, Quaternion rotation, Key<PedestrianAnimationSetInfo>[]? doings = null)
        => CreatePedestrian(status, poolManager.GetFromPool(NPCModels.Get(status), position, rotation), doings ?? []);

    public int SpawnGuardNPCOnPoint(string npcName, Vector3 position, Quaternion rotation)
    {
        var status = npcManager.CreateStatus(npcName);
        status.MaxHP = status.CurrentHP = status.NPCInfo.MaxHealth;
        (status.CurrentEquilibriumPoints, status.IsGuard, status.IsActor) = (0, true, true);
        // He wears the coat in which he speaks.
        status.VisualConfig = status.VisualConfig! with { SkinMaterial = 0 };
        // Whoever goes with the hero in some quests still stays where he waits: he would run after him as soon as a car came near.
        if (status.IsTeammate()) status.DefaultBehaviour = NPCBehaviourType.QuestActor1;
        return AddNewPedestrian(status, position, rotation).GetInstanceID();
    }

    public void RelieveGuards(FractionType fraction, Vector3 centre, float radius)
    {
        relieved.Relieve((fraction, centre, radius), Clock.Now);
        for (int i = managedPedestrians.Count - 1; i >= 0; i--)
            if (managedPedestrians[i] is { Status.IsGuard: true } guard && IsRelieved(guard.Status.NPCInfo.Fraction, guard.GetInstancePosition()))
                Dismiss(guard.GetInstanceID());
        foreach (var npc in disturbed)
            if (npc.Status.IsGuard && IsRelieved(npc.Info.Fraction, npc.GetInstancePosition())) npcManager.ForcedRemoveObjectByID(npc.Id);
    }

    public void RecallGuards() => relieved.Recall(Clock.Now);

    public bool KeepsOut { get; set; }

    public bool PassesBy(FractionType fraction)
        => KeepsOut && (fraction == FractionType.Gangster || (fraction == FractionType.Police && policeManager.CurrentCriminalStars() == 0));

    /// <summary>Whether a guard of that faction would be in the way there.</summary>
    /// <param name="evenAfterwards">Whether the minute of peace counts, too.</param>
    public bool IsRelieved(FractionType guards, Vector3 post, bool evenAfterwards = true)
    {
        foreach (var place in relieved.All)
            if (place.Fraction == guards && Vector3.Distance(place.Centre, post) < place.Radius && relieved.IsEmpty(place, Clock.Now, evenAfterwards)) return true;
        return false;
    }

    public bool CanTakeOver(Vector3 position) => pavements.FindNearest(position) != null;

    public void AddPedestrianControl(NPCStatus status, SceneObject model)
    {
        var pedestrian = CreatePedestrian(status, model, []);
        if (!status.IsGuard) pedestrian.Controller.NextRoadPoint = pavements.FindNearest(pedestrian.GetInstancePosition());
    }

    public NPCStatus? RemovePedestrianControl(int id, out SceneObject? npcModel)
    {
        npcModel = null;
        if (!byId.Remove(id, out var pedestrian)) return null;
        managedPedestrians.Remove(pedestrian);
        targetSelection.Forget(id);
        if (pedestrian.Opacity < 1) pedestrian.Opacity = 1;
        pedestrian.Controller.Deinit();
        poolManager.ReturnToPool(pedestrian.Presenter.Object);
        npcModel = pedestrian.NPCModelInstance;
        return pedestrian.Status;
    }

    /// <summary>Takes somebody out of the world for good.</summary>
    public void Dismiss(int id)
    {
        Find(id)?.Presenter.GetAnimator().Vanish();
        if (RemovePedestrianControl(id, out var model) == null) return;
        removeLogicById.Remove(id);
        poolManager.ReturnToPool(model);
    }

    public void ClearSpot(Vector3 spot)
    {
        for (int i = managedPedestrians.Count - 1; i >= 0; i--)
            if (managedPedestrians[i] is { Status.IsGuard: false } walker && !removeLogicById.ContainsKey(walker.GetInstanceID())
                && Vector3.Distance(walker.GetInstancePosition(), spot) < Room) Dismiss(walker.GetInstanceID());
    }

    public void MakeWay(Vector3 way)
    {
        var hero = playerManager.GetPlayerPosition();
        foreach (var pedestrian in managedPedestrians)
            if (IsFreeToStep(pedestrian)) pedestrian.Controller.MakeWay(hero, way);
    }

    public void StandStill()
    {
        foreach (var pedestrian in managedPedestrians) pedestrian.Controller.StandStill();
    }

    public void PoseFor(Vector3? newLens) => lens = newLens;

    public void AddLogicForDelete(int id, Predicate<IInstancedID> isToLeave) => removeLogicById[id] = isToLeave;

    public void RemoveLogicForDelete(int id) => removeLogicById.Remove(id);

    /// <summary>Asks his own rule whether he may be removed; null where he has none.</summary>
    public bool? AskLogicForDelete(PedestrianContainer pedestrian) => removeLogicById.GetValueOrDefault(pedestrian.GetInstanceID())?.Invoke(pedestrian);

    // Who is there.

    public bool IsContainsParentId(int id) => byId.ContainsKey(id);

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
        => RuntimeIDUtils.GetIDsInSphereNonAlloc(managedPedestrians, center, radius, withIDs);

    public Vector3 GetInstancePosition(int id) => Find(id)?.GetInstancePosition() ?? new(float.PositiveInfinity);

    public bool GetDistance(int id, Vector3 pos, out float distance)
    {
        distance = MathF.Min(Vector3.Distance(GetInstancePosition(id), pos), float.MaxValue);
        return IsContainsParentId(id);
    }

    public Transform? GetTargetTransform(int id) => Find(id)?.Presenter.Transform;

    public bool TryGetEntityFraction(int id, out FractionType fraction)
    {
        fraction = Find(id)?.Status.NPCInfo.Fraction ?? FractionType.Player;
        return IsContainsParentId(id);
    }

    public void FillNPCTargetsList(List<NPCTarget> targets)
    {
        foreach (var pedestrian in managedPedestrians)
        {
            var info = pedestrian.Status.NPCInfo;
            targets.Add(new(pedestrian.GetInstanceID(), pedestrian.Presenter.Transform, info.NPCShootOffset, info.Fraction, NPCTargetState.Passive));
        }
    }

    public void GetPresenters(Dictionary<int, IBaseNPCPresenter> presenters)
    {
        presenters.Clear();
        foreach (var pedestrian in managedPedestrians)
            if (!pedestrian.Status.IsDead) presenters.Add(pedestrian.GetInstanceID(), pedestrian.Presenter);
    }

    public int GetNpcCount() => managedPedestrians.Count;

    public int GetGuardNpcCount()
    {
        int count = 0;
        foreach (var pedestrian in managedPedestrians) count += pedestrian.Status.IsGuard ? 1 : 0;
        return count;
    }

    public PedestrianDebugInfo GetDebugInfo() => new(GetGuardNpcCount(), GetNpcCount() - GetGuardNpcCount());

    protected override void OnStep()
    {
        var hero = playerManager.GetPlayerPosition();
        pavements.Rush = Rush.Of(hero, playerManager.GetPlayerVelocity());
        foreach (var pedestrian in managedPedestrians)
        {
            var walker = pedestrian.Controller;
            walker.PoseFor(IsInPicture(pedestrian, hero) ? lens : null);
            if (pavements.Rush.IsWithin(pedestrian.GetInstancePosition()) && IsFreeToStep(pedestrian)) walker.StepBack(hero);
            walker.UpdateProcess();
            if (walker.UpdateStepTimer(Clock.Delta, out var position) && Vector3.Distance(position, hero) < StepsHeard)
                soundManager.Play(Footsteps.On(walker.Footing, SoundType.HumanWalk), position, 0);
        }
    }

    protected override void OnFrame()
    {
        foreach (var pedestrian in managedPedestrians)
        {
            var presenter = pedestrian.Presenter;
            fakeShadowManager.DrawShadow(presenter.ID, new(presenter.Transform), presenter.ModelHelperInstance.ShadowSettings);
            if (pedestrian.Opacity < 1) pedestrian.Opacity = Numbers.Toward(pedestrian.Opacity, 1, Clock.Delta / FadeInSeconds);
        }
    }

    private static bool IsFreeToStep(PedestrianContainer pedestrian) => pedestrian is { Status.IsGuard: false, Place: not { Seat: not null } };

    private bool IsInPicture(PedestrianContainer pedestrian, Vector3 hero)
    {
        if (lens is not { } eye || pedestrian.Status.IsGuard) return false;
        var place = pedestrian.GetInstancePosition();
        return Vector3.Distance(place, hero) < PoseReach && Vector3.Dot((place - eye).Flat().Unit(), (hero - eye).Flat().Unit()) > PoseWidth;
    }

    private PedestrianAnimationSetInfo[] FindSets(Key<PedestrianAnimationSetInfo>[] names)
    {
        if (!animationSets.TryGetValue(names, out var sets)) animationSets[names] = sets = Array.ConvertAll(names, databaseManager.GetInfo);
        return sets;
    }

    private PedestrianContainer CreatePedestrian(NPCStatus status, SceneObject model, Key<PedestrianAnimationSetInfo>[] doings)
    {
        var presenter = poolManager.GetFromPool<DummyNPCPresenter>(DummyNPCPresenter.Template, model.Transform.Position);
        presenter.Setup(context, model, status);
        var sets = FindSets(doings.Length > 0 ? doings : status.NPCInfo.AnimationSetIdList);
        var animation = new AnimatorHandler(presenter, sets, poolManager, soundManager, playerManager, Random,
            voices, PersonVoice.Of(status.NPCInfo, status.VisualConfig));
        var walker = new PedestrianController(presenter, status.NPCInfo.SensorHalfExtends, animation, pavements, this, Random);
        var pedestrian = new PedestrianContainer(status, presenter, walker);
        byId.Add(status.NPCID, pedestrian);
        managedPedestrians.Add(pedestrian);
        factManager.SendEvent(new PedestrianSpawned(status.NPCID, status.NPCInfo.GetName()));
        return pedestrian;
    }
}
