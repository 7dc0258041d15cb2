using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Smart.Hovering;

/// <summary>Keeps one hostile submarine in the waters round the hero. It is independent of the police.</summary>
[Singleton]
public sealed class SmartSubmarineManager : HoverHunterManager, IAutopilotHolder, IScriptTargets, IAttackers
{
    private const int MaxSubmarines = 1;

    /// <summary>Seconds from one attempt to the next.</summary>
    private const float SpawnDelay = 1;

    /// <summary>Least distance to the hero at which one appears, in metres.</summary>
    private const float MinDistanceToSpawn = 100, MaxDistanceToSpawn = 500, DestroyDistance = 700;

    /// <summary>
    /// Distance in metres from which on another takes over that is nearer to a hero in the water, and the least seconds from one such change to the next.
    /// </summary>
    private const float FarOff = 250, TakeoverSeconds = 20;

    /// <summary>Seconds for which it only follows a swimmer who has left the coastal waters, and those between two warnings.</summary>
    private const double GraceSeconds = 15, WarningSeconds = 3;

    /// <summary>Speed towards the middle of the city with which somebody turns back, in metres a second.</summary>
    private const float LeastReturnSpeed = 0.3f;

    /// <summary>Health that he must have cost one before it takes him for a foe.</summary>
    private const float LeastHarm = 0.5f;

    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IRewardManager rewardManager = null!;

    private readonly List<Vector3> availableSpawnPositions = [];
    private readonly SimplePointVFXParameters sinking = new(VisualEffectType.ExplosionSubmarine);
    private double nextSpawn, nextTakeover, nextWarning;
    private double? trespassesSince;

    public Key<CarForSpawn>[] SubmarineForSpawns { get; init; } = [new("CarForSpawn/Submarine")];

    /// <summary>Seconds from one to the next, so that whoever has sunk one gets ashore.</summary>
    public float SpawnCooldown { get; init; } = 60;

    /// <summary>Money that comes up with the air of one that he has sunk. The dead of a hull at the bottom of the sea leave him none.</summary>
    public RangedInt Prize { get; init; } = new(1500, 2500);

    protected override MapIconType MapIcon => MapIconType.Submarine;

    protected override bool IsUnderTheLaw => false;

    private WaterRoadMap? Waters => World.Scenes.FindComponent<WaterRoadMap>();

    private WaterRoadPoint[] WaterRoadPoints => Waters?.WaterRoadPoints ?? [];

    public override bool IsPlayerCanGetInVehicle(int id) => false;

    /// <summary>Without fairways none would find its way.</summary>
    public bool Steers(VehicleInfo info) => info.Prototype == VehiclePrototype.Submarine && info is not CarInfo && WaterRoadPoints.Length > 0;

    public override void UpdateStatusEffect(StatusEffectStuff stuff) { }

    /// <summary>Adds the name "submarine" to play scripts.</summary>
    public Vector3? Find(string name) => name == "submarine" && Held is [var vehicle, ..] ? vehicle.Transform.Position : null;

    public bool HasAttacker(int target, Vector3 place, float distance)
    {
        if (target != Player.GetPlayerID()) return false;
        foreach (var vehicle in Held)
            if (IsAfterHim(vehicle, place, distance)) return true;
        return false;
    }

    public void AddAttackers(int target, Vector3 place, float distance, List<Vector3> places)
    {
        if (target != Player.GetPlayerID()) return;
        foreach (var vehicle in Held)
            if (IsAfterHim(vehicle, place, distance)) places.Add(vehicle.Transform.Position);
    }

    protected override bool IsListed(HoverHunter vehicle) => false;

    protected override string? BrawlAction(VehicleStatus status) => null;

    protected override HoverAutopilotController NewAutopilot(VehicleContainer vehicle, NPCWeaponConfig? config)
        => new SubmarineAutopilotController(vehicle, config, Player, Shooting, Marksmanship, Depot.Effects, waterManager, WaterRoadPoints);

    /// <summary>Lets one see its end from where its hull cannot be seen.</summary>
    protected override void Destroy(HoverHunter vehicle, bool isPlayerKill)
    {
        sinking.Set(vehicle.Transform.Position + Vector3.UnitY);
        base.Destroy(vehicle, isPlayerKill);
        Depot.Effects.EmitEffect(sinking);
        if (isPlayerKill) rewardManager.ShowAndGiveQuickReward([new(new(CurrencyInfo.Money), Prize.RandomPlus(World.Random))]);
    }

    protected override void OnFrame()
    {
        if (gameConditionManager.IsTutorialActive()) return;
        if (Held.Length < MaxSubmarines && Clock.Now >= nextSpawn && !gameConditionManager.IsQuestActive()) SpawnSubmarine();
        int held = Held.Length;
        RemoveOld();
        // Whoever has left one behind soon meets the next.
        if (Held.Length < held) (nextSpawn, nextTakeover) = (Clock.Now + SpawnDelay, Clock.Now + TakeoverSeconds);
        // He may have come ashore far from all of them.
        if (Held.Length == 0) trespassesSince = null;
        ShowOnMap();
        foreach (var vehicle in Held)
            if (vehicle.Autopilot is SubmarineAutopilotController pilot) pilot.Rules = FindRules(vehicle, pilot);
        MarkHunters();
    }

    /// <summary>
    /// True out of range, and out of sight if it has a long way to whoever it is after, or during a quest: it must not meddle with one, such as a race along
    /// the sea bed.
    /// </summary>
    protected override bool IsLeftBehind(HoverHunter vehicle)
    {
        float distance = Vector3.Distance(vehicle.Transform.Position, Player.GetPlayerPosition());
        if (distance > DestroyDistance) return true;
        bool isFarOff = distance > FarOff && Clock.Now >= nextTakeover && vehicle.Autopilot is SubmarineAutopilotController { IsAfterHim: true };
        return (isFarOff || gameConditionManager.IsQuestActive()) && !IsSeen(vehicle);
    }

    /// <summary>
    /// It attacks whoever is wanted, has harmed it or is a submarine himself. It leaves all others alone near the coast, and warns them outside before it fires.
    /// Whoever then turns back to the city gets there.
    /// </summary>
    private RulesOfEngagement FindRules(HoverHunter vehicle, SubmarineAutopilotController pilot)
    {
        // One that has run aground bears him no grudge.
        bool isHarmed = vehicle.Status.CurrentHealth + vehicle.Mishaps < vehicle.Status.MaxHealth - LeastHarm;
        bool isFoe = policeManager.CurrentCriminalStars() > 0 || isHarmed
            || currentActorProcessor.GetCurrentActor() is SubmarinePlayerActor;
        if (isFoe) return RulesOfEngagement.Attack;
        var place = Player.GetPlayerPosition();
        if (Waters?.IsCoastal(place) == true)
        {
            trespassesSince = null;
            return RulesOfEngagement.Ignore;
        }

        if (pilot.IsHunting)
        {
            trespassesSince ??= Clock.Now;
            if (Clock.Now >= nextWarning)
            {
                nextWarning = Clock.Now + WarningSeconds;
                commonGameUIController.CreateInGameLocalisationMessage(WorldLimit.Warning, MessageType.Chase);
            }
        }

        bool turnsBack = Vector3.Dot(Player.GetPlayerVelocity().Flat(), place.Flat().Unit()) < -LeastReturnSpeed;
        return !turnsBack && Clock.Now - trespassesSince > GraceSeconds ? RulesOfEngagement.Attack : RulesOfEngagement.Follow;
    }

    /// <summary>Marks whatever is after him on the screen, too, from afar: in murky water he sees its torpedoes before its hull.</summary>
    private void MarkHunters()
    {
        foreach (var vehicle in Held)
        {
            if (vehicle.Autopilot is not SubmarineAutopilotController { IsAfterHim: true } pilot) continue;
            Mark(vehicle, pilot.IsAiming);
        }
    }

    private static bool IsAfterHim(HoverHunter vehicle, Vector3 place, float distance)
        => vehicle.Autopilot is SubmarineAutopilotController { IsHunting: true } && Vector3.Distance(vehicle.Transform.Position, place) < distance;

    private void SpawnSubmarine()
    {
        nextSpawn = Clock.Now + SpawnDelay;
        availableSpawnPositions.Clear();
        foreach (var point in WaterRoadPoints)
            if (Vector3.Distance(point.Point, Player.GetPlayerPosition()) is > MinDistanceToSpawn and < MaxDistanceToSpawn)
                availableSpawnPositions.Add(point.Point);
        if (availableSpawnPositions.Count == 0) return;
        var (kind, hero) = (Depot.Database.GetInfo(World.Random.Pick(SubmarineForSpawns)), Player.GetPlayerPosition());
        bool hasCome = false;
        // Whoever is in the water already shall not have to look for it.
        if (!waterManager.IsInWater(hero)) hasCome = TrySpawn(kind, World.Random.Pick(availableSpawnPositions), out _) != null;
        else
        {
            availableSpawnPositions.Sort((one, other) => Vector3.DistanceSquared(one, hero).CompareTo(Vector3.DistanceSquared(other, hero)));
            for (int i = 0; i < availableSpawnPositions.Count && !hasCome; i++) hasCome = TrySpawn(kind, availableSpawnPositions[i], out _) != null;
        }

        if (hasCome) nextSpawn = Clock.Now + SpawnCooldown;
    }
}
