using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Police;

/// <summary>Counts the active police, calls patrols into the chase, and decides who may be spawned.</summary>
internal sealed class PoliceForces(PoliceManager police, RandomSource random) : ISubBean, IPostInject
{
    public const string NoSetForZeroStars = "Cop spawn set for zero stars did not set";

    /// <summary>Largest numbers of patrols in the traffic and in the crowd, whatever the stars.</summary>
    private const int MaxCarsCountZeroStars = 3, MaxPedestrianCountZeroStars = 3;

    /// <summary>
    /// The speed of a hero at the wheel, in metres a second, from which on he leaves police behind, and the distances in metres beyond which another may
    /// take the place of a car, of one that is after a driver for two stars, who has then nearly got away, and of whoever is after a runner: somebody on foot, and
    /// for two stars a car as well.
    /// </summary>
    private const float Flight = 6, CarLeftBehind = 60, TailLeftBehind = 75, LeftByRunner = 45;

    /// <summary>The same speed on foot, and the number of stars above which that counts all the time.</summary>
    private const float Run = 4;
    private const int HuntStars = 3;

    /// <summary>Metres within which they stand round a house below him, and beside him, and the height in metres that keeps them from him.</summary>
    private const float Below = 30, Beside = 14, Climb = 2;

    /// <summary>
    /// Share of a set that gives chase to somebody who flees at the wheel, since all of it would leave him no gap. Until so many of them sit in cars behind him
    /// another car comes, which takes over while the first falls back.
    /// </summary>
    private const float ShareOnTheRoad = 0.6f;
    private const int FewOnTheRoad = 3;

    /// <summary>Number of those who come for a small matter.</summary>
    private const int PatrolSize = 2;

    /// <summary>Seconds for which the place of one whom the hero has beaten stays empty: whoever is quick thins them out, and has some air before the next.</summary>
    private const double Vacancy = 20;

    [Inject] private IPolicemanHolder[] policemenHolders = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private readonly List<Policeman> ofHolder = new(50), ofAll = new(50);
    private readonly List<double> losses = [];
    private readonly Dictionary<string, int> ranks = [];
    private CopSpawnSetInfo[] sets = [];
    private double helicopterSpawnTime, tankSpawnTime, transformerSpawnTime;
    private int nextActivateManager;

    public int SmartCops => Count(PoliceBranch.SmartPeople) + Count(PoliceBranch.SmartCars, PolicemanType.Npc)
        + Count(PoliceBranch.SmartCars, PolicemanType.NpcInVehicle);

    /// <summary>All who give chase: in cars and on foot, in the air, and as robots.</summary>
    public int Chasing => SmartCops + Count(PoliceBranch.Helicopters, PolicemanType.Helicopter) + Count(PoliceBranch.Transformers);

    public int Tanks => Count(PoliceBranch.SmartCars, PolicemanType.Tank);

    private int Stars => police.CurrentCriminalStars();
    private double Now => police.Clock.Now;

    /// <summary>Whether he leaves them behind: at the wheel, and on foot if others come from ahead of him.</summary>
    private bool IsOutrunning => IsFlight
        || ((Stars > HuntStars || police.CutsOffRunner()) && !playerManager.IsPlayerCarDrive() && playerManager.GetPlayerVelocity().Length() > Run);

    /// <summary>Whether somebody on foot is to answer a call, since a car that has to drive round some blocks has not come yet.</summary>
    private bool NeedsWalker => police.IsCallLate() && Count(PoliceBranch.SmartPeople) == 0;

    private bool IsFlight => playerManager.IsPlayerCarDrive() && playerManager.GetPlayerVelocity().Length() > Flight;

    public void PostInject()
    {
        sets = [.. databaseManager.GetAllInfoByType<CopSpawnSetInfo>().OrderByDescending(set => set.Stars)];
        if (sets is not [.., { Stars: 0 }]) throw new InvalidOperationException(NoSetForZeroStars);
        foreach (var set in sets)
            foreach (var person in set.SpawnPedestrians.Concat(set.SpawnCars.SelectMany(car => databaseManager.GetInfo(car).NPCName)))
                ranks.TryAdd(person.Name, set.Stars);
    }

    public CopSpawnSetInfo SetOf(int stars)
    {
        int index = 0;
        while (sets[index].Stars > stars) index++;
        return sets[index];
    }

    /// <summary>Lists the police of all owners, or only of those who can detect the hero. The list is valid until the next call.</summary>
    public List<Policeman> Find(bool onlyDetectors)
    {
        ofAll.Clear();
        foreach (var holder in policemenHolders)
            if (!onlyDetectors || holder.IsPlayerDetector()) ofAll.AddRange(Of(holder));
        return ofAll;
    }

    /// <summary>Whether any of those who look for the hero are near a place.</summary>
    public bool IsAnybodyNear(Vector3 place, float distance)
    {
        foreach (var cop in Find(onlyDetectors: true))
            if (Vector3.Distance(cop.Position, place) < distance) return true;
        return false;
    }

    /// <summary>Answers who of those who give chase on foot is next to a place.</summary>
    public int FindNearestWalker(Vector3 place, float distance)
    {
        int nearest = RuntimeIDUtils.UndefinedID;
        foreach (var holder in policemenHolders)
        {
            if (holder.Branch != PoliceBranch.SmartPeople) continue;
            foreach (var cop in Of(holder))
                if (!IsOutranked(cop) && Vector3.Distance(cop.Position, place) is var away && away < distance) (nearest, distance) = (cop.ID, away);
        }
        return nearest;
    }

    /// <summary>Answers where the next of those who give chase on foot stands below a place; none if another is on its level.</summary>
    public Vector3? FindBelow(Vector3 place)
    {
        Vector3? below = null;
        float nearest = Below;
        foreach (var holder in policemenHolders)
        {
            if (holder.Branch != PoliceBranch.SmartPeople) continue;
            foreach (var cop in Of(holder))
            {
                var way = place - cop.Position;
                float distance = way.Flat().Length();
                if (way.Y < Climb && distance < Beside) return null;
                if (way.Y >= Climb && distance < nearest) (below, nearest) = (cop.Position, distance);
            }
        }
        return below;
    }

    /// <summary>Whether somebody belongs to a set of at least two stars fewer. He would only be in the way.</summary>
    public bool IsOutranked(NPCInfo person) => IsForFewer(person, Stars - 1);

    public bool IsIDCop(int id)
    {
        foreach (var holder in policemenHolders)
            if (holder.IsIDPoliceman(id)) return true;
        return false;
    }

    /// <summary>Notes that the hero has beaten one of them.</summary>
    public void NoteLoss() => losses.Add(Now);

    public void ForgetLosses() => losses.Clear();

    public bool HasRoomForSmartCops(CopSpawnSetInfo set)
        => SmartCops + CountVacancies() < (police.OnlyTails() ? 1 : police.IsLeftToOnePatrol ? PatrolSize : !IsFlight ? set.SmartCopMaxCount
            : Math.Max((int)(set.SmartCopMaxCount * ShareOnTheRoad), Math.Min(FewOnTheRoad, set.SmartCopMaxCount)));

    /// <summary>Whether somebody on foot may join the chase.</summary>
    public bool HasRoomForWalkers(CopSpawnSetInfo set) => HasRoomForSmartCops(set) || NeedsWalker;

    /// <summary>
    /// Sends one patrol within the search area into the chase, if it is of those for his stars; their owners take turns. Whoever flees at the wheel is
    /// followed by whatever car is near, and by nobody on foot.
    /// </summary>
    public void ActivateOne(Vector3 centre, float radius)
    {
        bool hasRoomForCars = HasRoomForSmartCops(SetOf(Stars));
        for (int skipped = 0; skipped < policemenHolders.Length; skipped++)
        {
            var holder = policemenHolders[nextActivateManager];
            nextActivateManager = (nextActivateManager + 1) % policemenHolders.Length;
            // All of the others give chase already; a turn of theirs would only be a lost second.
            if (holder.Branch != PoliceBranch.Patrols) continue;
            foreach (var cop in Of(holder))
                if (Vector3.Distance(cop.Position, centre) < radius && (cop.Type == PolicemanType.Npc ? !IsFlight : hasRoomForCars)
                    && !(cop.Person is { } person && IsForFewer(person, IsFlight ? Stars - 1 : Stars)) && holder.MakePolicemanActive(cop.ID)) return;
            if (!IsFlight) return;
        }
    }

    public CarForSpawn? DrawCar(CopSpawnSetInfo set, int patrols)
        => patrols <= MaxCarsCountZeroStars ? CarOf(DrawPatrol(set, set.SpawnCars, HasRoomForSmartCops(set))) : null;

    public Key<NPCInfo> DrawPedestrian(CopSpawnSetInfo set, int patrols)
        => patrols <= MaxPedestrianCountZeroStars ? DrawPatrol(set, set.SpawnPedestrians, HasRoomForWalkers(set)) : default;

    public CarForSpawn? DrawHelicopter(CopSpawnSetInfo set)
    {
        if (set.SpawnHelicopters.Length == 0 || helicopterSpawnTime > Now) return null;
        if (Count(PoliceBranch.Helicopters, PolicemanType.Helicopter) < set.HelicoptersMaxCount) return CarOf(random.Pick(set.SpawnHelicopters));
        PutOff(VehiclePrototype.Heli, set);
        return null;
    }

    public CarForSpawn? DrawTank(CopSpawnSetInfo set)
    {
        if (set.SpawnTanks.Length == 0 || tankSpawnTime > Now) return null;
        PutOff(VehiclePrototype.Tank, set);
        return Tanks < set.TanksMaxCount ? CarOf(random.Pick(set.SpawnTanks)) : null;
    }

    public Key<TransformerInfo> DrawTransformer(CopSpawnSetInfo set)
    {
        if (set.SpawnTransformers.Length == 0 || transformerSpawnTime > Now) return default;
        PutOff(VehiclePrototype.Transformer, set);
        int robots = Count(PoliceBranch.Transformers) + Count(PoliceBranch.SmartPeople, PolicemanType.Transformer);
        return robots < set.TransformersMaxCount ? random.Pick(set.SpawnTransformers) : default;
    }

    /// <summary>Begins the wait for the next helicopter, tank or robot anew.</summary>
    public void PutOff(VehiclePrototype kind, CopSpawnSetInfo set)
    {
        if (kind == VehiclePrototype.Heli) helicopterSpawnTime = Now + set.HelicopterSpawnDelay;
        if (kind == VehiclePrototype.Tank) tankSpawnTime = Now + set.TankSpawnDelay;
        if (kind == VehiclePrototype.Transformer) transformerSpawnTime = Now + set.TransformersSpawnDelay;
    }

    /// <summary>At fewer stars only a few come, and <see cref="PoliceManager"/> itself leaves him time after each.</summary>
    private int CountVacancies()
    {
        while (losses.Count > 0 && Now > losses[0] + Vacancy) losses.RemoveAt(0);
        return Stars < HuntStars ? 0 : losses.Count;
    }

    private Key<T> DrawPatrol<T>(CopSpawnSetInfo set, Key<T>[] among, bool hasRoom) where T : class, IInfo
        => among.Length > 0 && hasRoom && random.Chance(set.SpawnCopChance) ? random.Pick(among) : default;

    private CarForSpawn? CarOf(Key<CarForSpawn> key) => key.IsNone ? null : databaseManager.GetInfo(key);

    private int Count(PoliceBranch branch, PolicemanType? type = null)
    {
        int count = 0;
        var hero = playerManager.GetPlayerPosition();
        float reach = !IsOutrunning || type == PolicemanType.Tank ? float.PositiveInfinity
            : branch switch
            {
                PoliceBranch.SmartPeople => IsFlight ? 0 : LeftByRunner,
                PoliceBranch.SmartCars when Stars is > 1 and < HuntStars => IsFlight ? TailLeftBehind : LeftByRunner,
                PoliceBranch.SmartCars => CarLeftBehind,
                _ => float.PositiveInfinity,
            };
        foreach (var holder in policemenHolders)
        {
            if (holder.Branch != branch) continue;
            foreach (var cop in Of(holder))
                if ((type == null || cop.Type == type) && Vector3.Distance(cop.Position, hero) < reach
                    && (branch == PoliceBranch.Helicopters || !IsOutranked(cop))) count++;
        }
        return count;
    }

    /// <summary>Whether somebody is only sent for fewer stars than that.</summary>
    private bool IsForFewer(NPCInfo person, int wanted) => ranks.TryGetValue(person.GetName(), out int own) && own < wanted;

    private bool IsOutranked(in Policeman cop) => cop.Person is { } person && IsOutranked(person);

    private List<Policeman> Of(IPolicemanHolder holder)
    {
        holder.GetAlivePolicemenPositions(ofHolder);
        return ofHolder;
    }
}
