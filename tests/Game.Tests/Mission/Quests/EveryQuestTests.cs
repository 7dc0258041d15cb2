using System.Numerics;
using Halyard.Engine.Content;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Quest.Dialogs;
using Halyard.Game.Mission.Quest.Films;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Mission.Things.Zones;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.World.Placed;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Quests;

/// <summary>
/// Every quest that the city offers can be begun, lost, begun anew and followed through all its tasks to its reward. Whom and what it brings
/// can be reached, and nothing of it stays behind.
/// </summary>
public sealed class EveryQuestTests(ITestOutputHelper output)
{
    /// <summary>More than any quest has, with a few steps back.</summary>
    private const int MostTasks = 60;

    /// <summary>Metres from the middle of a hazard zone within which a tank could touch it.</summary>
    private const float HazardReach = 7;

    [Fact]
    public void Each_pays_what_the_balance_says()
    {
        var content = ContentFolder.Find();
        var book = new QuestBook(content, file => new(file));
        string[][] table = [.. File.ReadLines(Path.Combine(content.Root, "../balance/tables/quest-rewards.csv")).Select(line => line.Split(','))];
        int Column(string name) => Array.IndexOf(table[0], name);
        string[] columns = ["RewardExp", "Currency/Money", "Currency/Gems", "repeated RewardExp", "repeated money"];
        List<string> faults = [];
        foreach (var row in table.Skip(1))
        {
            // What a service pays, an activity or the story decides.
            if (row[Column("kind")] == "service" || book.Find(row[0]) is not { } quest) continue;
            var stars = quest.StarThresholds;
            var (first, again) = quest.IsStarable ? (stars.CalculateStarsRewardContainer(stars.MaxStars, 0), stars.CalculateStarsRewardContainer(stars.MaxStars, stars.MaxStars))
                : (quest.RewardContainers[0], quest.IsRepeatable ? quest.RewardContainers[1] : RewardContainer.Empty);
            int[] pay = [first.RewardExp, Count(first, "Currency/Money"), Count(first, "Currency/Gems"), again.RewardExp, Count(again, "Currency/Money")];
            var wanted = columns.Select(name => int.Parse(row[Column(name)]));
            if (!pay.SequenceEqual(wanted)) faults.Add($"{row[0]} pays {string.Join(' ', pay)}, not {string.Join(' ', wanted)}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        static int Count(RewardContainer pay, string item) => pay.Rewards.Where(line => line.RewardName.Name == item).Sum(line => line.Count);
    }

    [Fact, NeedsCity]
    public void Each_is_lost_begun_anew_and_won_and_leaves_nothing()
    {
        using var yard = Yard.City(30);
        yard.Cheat("freeze health on");
        yard.Cheat("level 20");
        yard.Cheat("give Kick");
        List<string> faults = [];
        var hazards = yard.World.Scenes.FindComponent<SectorHelper<StaticVoidZone>>()!.Elements;
        var (storage, weapons, films) = (yard.Find<IStorageManager>(), yard.Find<IPlayerWeaponManager>(), yard.Find<IFilmManager>());
        var quests = yard.Find<IGlobalQuestManager>().Book.QuestLines.Where(line => line.GameMode == GameModeType.GlobalGame).SelectMany(line => line.QuestList)
            // Whoever leaves the city for the arena, the ship or the hill takes the yard with him.
            .Where(quest => !TaskKinds.Has<RunGameModeTask>(quest.TasksTemplate));
        foreach (var quest in quests)
        {
            Wear(quest.AvailableArchetypes.Count > 0 ? quest.AvailableArchetypes[0] : new(ArchetypeInfo.Default));
            var before = Traces();
            double began = yard.World.Clock.UnscaledNow;
            Begin();
            Settle(0.5);
            yard.Cheat("quest fail");
            // Whoever loses at the wheel keeps it until he gets out.
            yard.In(yard.Quests.Helpers.PlayerHelper.GetOutPlayerFromCar);
            Settle(0.3);
            Check("was lost");

            Begin();
            Settle(0.3);
            yard.Cheat("quest restart");
            Settle(2.3);
            if (yard.Quests.CurrentQuest != quest) Tell($"{quest.QuestId} did not begin anew");
            int money = storage.Money;
            var seen = new HashSet<AbstractTask>();
            for (int step = 0; yard.Quests.CurrentQuest == quest && step < MostTasks; step++)
            {
                if (yard.Quests.CurrentTask is { } task && seen.Add(task)) CheckPlaces(task);
                if (yard.Quests.CurrentTask is GetIntoSpawnedCarTask or GetIntoCarTask)
                    yard.In(() => yard.Quests.Helpers.PlayerHelper.PutPlayerInCar(yard.Quests.Helpers.VehicleHelper.Vehicles[^1].Id));
                else if (yard.Quests.CurrentTask is TransformationInVehicleTask)
                {
                    yard.Tap("E");
                    Settle(2.5);
                }
                // Not without the car that the rest is about.
                else yard.Cheat(yard.Quests.CurrentTask is GetIntoCarTask ? "quest complete" : "quest next");
                Settle(0.1);
            }
            if (yard.Quests.CurrentQuest != null)
            {
                Tell($"{quest.QuestId} does not end after {yard.Quests.CurrentTask}");
                yard.Cheat("quest fail");
            }
            Settle(0.5);
            int pay = quest.IsStarable ? 0 : quest.RewardContainers[0].Rewards.Where(line => line.RewardName.Name == "Currency/Money").Sum(line => line.Count);
            if (storage.Money < money + pay) Tell($"{quest.QuestId} has paid {storage.Money - money}, not {pay}");
            Check("was won");
            output.WriteLine($"{quest.QuestId}: {yard.World.Clock.UnscaledNow - began:0} s");

            void Begin()
            {
                if (yard.Quests.CurrentQuest == null) yard.In(() => yard.Quests.StartQuest(quest));
                LeaveShop();
                yard.Run(0.1);
                if (yard.Find<IConfirmDialogView>().IsActive()) yard.Tap("Enter");
                if (yard.Quests.CurrentQuest != quest) Tell($"{quest.QuestId} did not begin");
            }

            void Check(string how)
            {
                if (Traces() is var after && after != before) Tell($"{quest.QuestId} has left something when it {how}: {after}, not {before}");
            }

            void CheckPlaces(AbstractTask task)
            {
                var helpers = yard.Quests.Helpers;
                // Whom he would have met on his way stand on ground that comes with him.
                if (helpers.NpcHelper.People is [var first, ..] && helpers.NpcHelper.GetTargetNpcTransform(first.Id) is { } there
                    && Vector3.Distance(there.Position, yard.Place) > 100)
                {
                    yard.Cheat(FormattableString.Invariant($"teleport {there.Position.X} {there.Position.Z}"));
                    Settle(1);
                }
                foreach (var somebody in helpers.NpcHelper.People)
                    if (helpers.NpcHelper.GetTargetNpcTransform(somebody.Id) is { } body && !CanStand(body.Position))
                        Tell($"{quest.QuestId}: {somebody.Name} stands at {body.Position:0} before {task}");
                foreach (var place in helpers.NpcHelper.People.Select(somebody => helpers.NpcHelper.GetTargetNpcTransform(somebody.Id)?.Position)
                    .Concat(helpers.VehicleHelper.Vehicles.Select(car => (Vector3?)car.CurrentPosition)))
                    if (hazards.Any(zone => place is { } near && Vector3.Distance(zone.Transform.Position, near) < HazardReach))
                        Tell($"{quest.QuestId}: a hazard zone reaches {place:0}");
                foreach (var car in helpers.VehicleHelper.Vehicles)
                    if (yard.Find<TrafficManager>().Find(car.Id) is { Status: var status } && status.CurrentHealth < 0.9f * car.Order.Health * status.MaxHealth)
                        Tell($"{quest.QuestId}: {car.Order.VehicleName} is battered at {car.CurrentPosition:0} before {task}");
                foreach (var item in helpers.CustomPrefabHelper.Pickups)
                    if (!CanStand(item.Place)) Tell($"{quest.QuestId}: {item.Name} lies at {item.Place:0} before {task}");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        // At once, for the whole run takes a while.
        void Tell(string fault)
        {
            faults.Add(fault);
            output.WriteLine(fault);
        }

        void Wear(Key<ArchetypeInfo> form)
        {
            var slots = yard.Find<ISlotsManager>();
            string worn = slots.GetEquippedArchetype().GetName();
            if (worn == form.Name) return;
            if (form.Name == ArchetypeInfo.Default) yard.In(() => slots.UnequipItem(worn));
            else yard.Cheat("give " + yard.Find<IDatabaseManager>().GetInfo(form).Pack);
            yard.Run(0.5);
        }

        // Which of his own weapons he holds, or of his form's, is his affair.
        (int People, int Vehicles, int Things, string? LentWeapon) Traces()
        {
            var helpers = yard.Quests.Helpers;
            string? held = weapons.GetEquippedWeapon(ShotSlot.Shoot)?.GetName();
            return (helpers.NpcHelper.People.Count, helpers.VehicleHelper.Vehicles.Count, helpers.CustomPrefabHelper.Pickups.Count,
                yard.Find<ISlotsManager>().GetEquippedArchetype().OverrideWeapon || (held != null && storage.IsItemBought(held)) ? null : held);
        }

        // On ground that leads somewhere, or at least on something solid, such as a roof.
        bool CanStand(Vector3 place) => yard.World.Navigation[NavigationKinds.People].Nearest(place, 2.5f) != null
            || yard.World.Physics.IsBlocked(place + Vector3.UnitY * 0.5f, place - Vector3.UnitY * 3, MissionLayers.FixedGround(yard.World.Layers));

        // Talks, films, stars and rewards are passed over.
        void Settle(double seconds)
        {
            for (double end = yard.World.Clock.UnscaledNow + seconds; yard.World.Clock.UnscaledNow < end
                || yard.IsPaused && yard.World.Clock.UnscaledNow < end + 16;)
            {
                yard.Run(0.1);
                LeaveShop();
                if (yard.IsPaused) yard.Tap(films.Current != null ? "Enter" : "Escape");
            }
        }

        // Some begin with a visit there.
        void LeaveShop()
        {
            if (yard.Quests.PreparingForQuest()) yard.In(yard.Find<IShopUIController>().OnReadyButtonClicked);
        }
    }
}
