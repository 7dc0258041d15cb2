using System.Numerics;
using Halyard.City.Paths;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Quest.Dialogs;
using Halyard.Game.Mission.Quest.Films;
using Halyard.Game.Mission.Quest.Helpers;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Things.Zones;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Quests;

/// <summary>Loses and wins quests in the city, and notes whatever is wrong with them.</summary>
internal sealed class QuestTrial(Yard yard, ITestOutputHelper output)
{
    /// <summary>More than any quest has, with a few steps back.</summary>
    private const int MostTasks = 60;

    /// <summary>Metres from the middle of a hazard zone within which a tank could touch it.</summary>
    private const float HazardReach = 7;

    /// <summary>Metres from the middle of a lane at which a driver still passes a checkpoint on the road.</summary>
    private const float BesideLane = 5;

    private readonly IStorageManager storage = yard.Find<IStorageManager>();
    private readonly IReadOnlyList<StaticVoidZone> hazards = yard.World.Scenes.FindComponent<SectorHelper<StaticVoidZone>>()!.Elements;
    private readonly LaneIndex lanes = new(yard.World.Scenes.FindComponent<RoadNetwork>()!.CarMap);
    private readonly List<string> faults = [];

    public IReadOnlyList<string> Faults => faults;

    private QuestHelpersContainer Helpers => yard.Quests.Helpers;

    public void Play(QuestRecord quest)
    {
        Wear(quest.AvailableArchetypes.Count > 0 ? quest.AvailableArchetypes[0] : new(ArchetypeInfo.Default));
        var before = Traces();
        double began = yard.World.Clock.UnscaledNow;
        Lose(quest);
        Check("was lost");
        Win(quest);
        Check("was won");
        output.WriteLine($"{quest.QuestId}: {yard.World.Clock.UnscaledNow - began:0} s");

        void Check(string how)
        {
            if (Traces() is var after && after != before) Tell($"{quest.QuestId} has left something when it {how}: {after}, not {before}");
        }
    }

    private void Lose(QuestRecord quest)
    {
        Begin(quest);
        Settle(0.5);
        yard.Cheat("quest fail");
        // Whoever loses at the wheel keeps it until he gets out.
        yard.In(Helpers.PlayerHelper.GetOutPlayerFromCar);
        Settle(0.3);
    }

    /// <summary>Begins it twice, and goes through all its tasks to its reward.</summary>
    private void Win(QuestRecord quest)
    {
        Begin(quest);
        Settle(0.3);
        yard.Cheat("quest restart");
        Settle(2.3);
        if (yard.Quests.CurrentQuest != quest) Tell($"{quest.QuestId} did not begin anew");
        int money = storage.Money;
        var seen = new HashSet<AbstractTask>();
        for (int step = 0; yard.Quests.CurrentQuest == quest && step < MostTasks; step++)
        {
            if (yard.Quests.CurrentTask is { } task && seen.Add(task)) CheckPlaces($"{quest.QuestId}, before {task}");
            PassTask();
        }
        if (yard.Quests.CurrentQuest != null)
        {
            Tell($"{quest.QuestId} does not end after {yard.Quests.CurrentTask}");
            yard.Cheat("quest fail");
        }
        Settle(0.5);
        int pay = quest.IsStarable ? 0 : quest.RewardContainers[0].Rewards.Where(line => line.RewardName.Name == "Currency/Money").Sum(line => line.Count);
        if (storage.Money < money + pay) Tell($"{quest.QuestId} has paid {storage.Money - money}, not {pay}");
    }

    private void Begin(QuestRecord quest)
    {
        if (yard.Quests.CurrentQuest == null) yard.In(() => yard.Quests.StartQuest(quest));
        LeaveShop();
        yard.Run(0.1);
        if (yard.Find<IConfirmDialogView>().IsActive()) yard.Tap("Enter");
        if (yard.Quests.CurrentQuest != quest) Tell($"{quest.QuestId} did not begin");
    }

    private void PassTask()
    {
        if (yard.Quests.CurrentTask is GetIntoSpawnedCarTask or GetIntoCarTask)
            yard.In(() => Helpers.PlayerHelper.PutPlayerInCar(Helpers.VehicleHelper.Vehicles.Last(car => car.Order.Group == VehicleGroup.Player).Id));
        else if (yard.Quests.CurrentTask is TransformationInVehicleTask)
        {
            yard.Tap("E");
            Settle(2.5);
        }
        else yard.Cheat("quest next");
        Settle(0.1);
    }

    /// <summary>Whom and what the quest has brought can be reached, and is not harmed by where it stands.</summary>
    private void CheckPlaces(string when)
    {
        // Whom he would have met on his way stand on ground that comes with him.
        if (Helpers.NpcHelper.People is [var first, ..] && PlaceOf(first) is { } there && Vector3.Distance(there, yard.Place) > 100)
        {
            yard.Cheat(FormattableString.Invariant($"teleport {there.X} {there.Z}"));
            Settle(1);
        }
        foreach (var somebody in Helpers.NpcHelper.People)
        {
            if (PlaceOf(somebody) is not { } place) continue;
            if (!CanStand(place)) Tell($"{when}: {somebody.Name} stands at {place:0}");
            CheckHazards(place);
        }
        foreach (var car in Helpers.VehicleHelper.Vehicles)
        {
            if (yard.Find<TrafficManager>().Find(car.Id) is { Status: var status } && status.CurrentHealth < 0.9f * car.Order.Health * status.MaxHealth)
                Tell($"{when}: {car.Order.VehicleName} is battered at {car.CurrentPosition:0}");
            CheckHazards(car.CurrentPosition);
        }
        foreach (var item in Helpers.CustomPrefabHelper.Pickups)
            if (!CanStand(item.Place)) Tell($"{when}: {item.Name} lies at {item.Place:0}");
        if (yard.Quests.CurrentTask is CheckpointTask { WayPoints: var points }
            && yard.Quests.CurrentQuest!.MapIconType is MapIconType.RaceCar or MapIconType.RaceMoto or MapIconType.RaceTank)
            foreach (var point in points)
                if (!lanes.IsBeside(new(point.X, point.Z), BesideLane)) Tell($"{when}: the checkpoint at {point:0} lies beside the road");

        void CheckHazards(Vector3 place)
        {
            if (hazards.Any(zone => Vector3.Distance(zone.Transform.Position, place) < HazardReach)) Tell($"{when}: a hazard zone reaches {place:0}");
        }
    }

    private Vector3? PlaceOf(QuestNpcStatus somebody) => Helpers.NpcHelper.GetTargetNpcTransform(somebody.Id)?.Position;

    /// <summary>On ground that leads somewhere, or at least on something solid, such as a roof.</summary>
    private bool CanStand(Vector3 place) => yard.World.Navigation[NavigationKinds.People].Nearest(place, 2.5f) != null
        || yard.World.Physics.IsBlocked(place + Vector3.UnitY * 0.5f, place - Vector3.UnitY * 3, MissionLayers.FixedGround(yard.World.Layers));

    private void Wear(Key<ArchetypeInfo> form)
    {
        var slots = yard.Find<ISlotsManager>();
        string worn = slots.GetEquippedArchetype().GetName();
        if (worn == form.Name) return;
        if (form.Name == ArchetypeInfo.Default) yard.In(() => slots.UnequipItem(worn));
        else yard.Cheat("give " + yard.Find<IDatabaseManager>().GetInfo(form).Pack);
        yard.Run(0.5);
    }

    /// <summary>What a quest could leave behind. Which of his own weapons he holds, or of his form's, is his affair.</summary>
    private (int People, int Vehicles, int Things, string? LentWeapon) Traces()
    {
        string? held = yard.Find<IPlayerWeaponManager>().GetEquippedWeapon(ShotSlot.Shoot)?.GetName();
        bool isOwn = yard.Find<ISlotsManager>().GetEquippedArchetype().OverrideWeapon || held != null && storage.IsItemBought(held);
        return (Helpers.NpcHelper.People.Count, Helpers.VehicleHelper.Vehicles.Count, Helpers.CustomPrefabHelper.Pickups.Count, isOwn ? null : held);
    }

    /// <summary>Waits, and passes over talks, films, stars and rewards.</summary>
    private void Settle(double seconds)
    {
        double end = yard.World.Clock.UnscaledNow + seconds;
        while (yard.World.Clock.UnscaledNow < (yard.IsPaused ? end + 16 : end))
        {
            yard.Run(0.1);
            LeaveShop();
            if (yard.Find<IFilmManager>().Current != null || yard.Find<IDialogView>().IsActive()) yard.Hold("Escape", 0.8);
            else if (yard.IsPaused) yard.Tap("Escape");
        }
    }

    /// <summary>Some quests begin with a visit there.</summary>
    private void LeaveShop()
    {
        if (yard.Quests.PreparingForQuest()) yard.In(yard.Find<IShopUIController>().OnReadyButtonClicked);
    }

    /// <summary>At once, for the whole run takes a while.</summary>
    private void Tell(string fault)
    {
        faults.Add(fault);
        output.WriteLine(fault);
    }
}
