/*
 * Checks quest tasks that ask the hero to gather things, either dropped by people he beats or
 * taken from objects. Each test begins a quest from a piece of task text, causes the losses itself
 * through Hit or TakeApart, and then looks at the quest helpers, which hold the people, pickups
 * and vehicles of the running quest. The list from Ends collects how quests finished, true for
 * success and false for failure.
 */
using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Global.Craft;
using Halyard.Game.Global.Preference;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Quests;

public sealed class CollectTests
{
    /// <summary>
    /// Ends with a comma because another task always has to follow it. Frozen people stay near
    /// their place, which the check on where their things fall relies on.
    /// </summary>
    private const string Two = "{ 'task': 'SpawnQuestNPCTask', 'spawnsNPC': [{ 'npcName': 'NPC/StreetGangster1', 'at': [0, 0, 9], "
        + "'behaviourType': 'Frozen', 'count': 2 }] },";

    [Fact]
    public void Whoever_is_beaten_drops_what_the_hero_fetches()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Begin(Two + "{ 'task': 'CollectItemFromCustomNPCTask', 'pickupName': 'Pickup/Quest/Notebook', 'targetPickupCount': 2 }");
        var helpers = yard.Quests.Helpers;
        // The ids are copied into an array first, as beating somebody may change the list that is
        // being walked through.
        foreach (int id in helpers.NpcHelper.People.Select(somebody => somebody.Id).ToArray()) yard.Hit(id, 999);
        yard.Run(0.1);
        Assert.Equal(2, helpers.CustomPrefabHelper.Pickups.Count);
        Assert.All(helpers.CustomPrefabHelper.Pickups, item => Assert.InRange((item.Place - new Vector3(0, 0, 9)).Length(), 0, 5));
        yard.Act("fetch 30");
        yard.Run(0.1);
        Assert.Equal([true], ends);
    }

    [Fact]
    public void Whoever_has_to_fetch_it_again_finds_somebody_who_has_it()
    {
        using var yard = Yard.WithQuests();
        yard.Begin(Two + "{ 'task': 'CollectItemFromCustomNPCTask', 'pickupName': 'Pickup/Quest/Notebook' }, { 'task': 'DriveToPointTask', 'at': [0, 0, 60] }");
        var people = yard.Quests.Helpers.NpcHelper.People;
        foreach (int id in people.Select(somebody => somebody.Id).ToArray()) yard.Hit(id, 999);
        // On foot he can't go on, and steps back.
        yard.Cheat("quest next");
        yard.Run(0.1);
        Assert.IsType<CollectItemFromCustomNPCTask>(yard.Quests.CurrentTask);
        // Beaten people could drop nothing more, so stepping back has to provide two who can.
        Assert.Equal(2, people.Count);
    }

    [Fact]
    public void Whoever_is_hurt_badly_enough_drops_it_once()
    {
        using var yard = Yard.WithQuests();
        // With nine to fetch the task can't finish during the test, and with dropItemIfDie off a
        // drop can come from the wound alone.
        yard.Begin(Two + "{ 'task': 'CollectItemFromNPCFactionTask', 'pickupName': 'Pickup/Quest/Notebook', 'targetPickupCount': 9, "
            + "'dropItemIfDie': false, 'percentHPDrop': 50 }");
        var somebody = yard.Quests.Helpers.NpcHelper.People[0];
        float health = yard.Find<IDatabaseManager>().GetInfo<NPCInfo>(somebody.Name).MaxHealth;
        List<int> dropped = [];
        // The shares leave 70, 40 and 30 % of his health. The second blow crosses the half and
        // makes him drop the thing; the third stays below it and must not bring another.
        foreach (float share in (float[])[0.3f, 0.3f, 0.1f])
        {
            yard.Hit(somebody.Id, health * share);
            dropped.Add(yard.Quests.Helpers.CustomPrefabHelper.Pickups.Count);
        }
        Assert.Equal([0, 1, 1], dropped);
    }

    [Fact]
    public void What_the_hero_takes_apart_counts_and_what_is_lost_before_comes_again()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        // Two are needed and there are exactly two sources, so a van lost before it is taken apart
        // would make the task impossible if none replaced it.
        const string Loot = "{ 'task': 'LootNearObjectsTask', 'needLootCount': 2, 'questPdos': [{ 'propName': 'Prop/Bin', 'at': [4, 0, 4] }], "
            + "'questCars': [{ 'carName': 'Vehicle/Car/Van', 'at': [8, 0, 4] }] }";
        yard.Begin(Loot);
        yard.Run(0.2);
        int van = yard.Quests.Helpers.VehicleHelper.Vehicles[0].Id;
        yard.In(() => yard.Find<IUniversalDialer>().Dial<IVehicleManager>(van).ForcedRemoveObjectByID(van));
        yard.Run(0.2);
        // Arguments are evaluated from left to right: the first is still the old id when the
        // second stores the new one in the same variable.
        Assert.NotEqual(van, van = Assert.Single(yard.Quests.Helpers.VehicleHelper.Vehicles).Id);
        yard.TakeApart(van);
        yard.Run(0.2);
        Assert.Equal([1, 2], yard.Quests.CurrentTask!.GetTaskProgress());
        Assert.Empty(ends);
        yard.Cheat("quest fail");

        // Once this key is saved the same quest succeeds at once with nothing taken apart, hence
        // the true that follows the false of the failed one.
        yard.In(() => yard.Find<IPreferenceManager>().SaveValue(CraftManager.CraftQuestCompletedKey, true));
        yard.Begin(Loot);
        yard.Run(0.1);
        Assert.Equal([false, true], ends);
    }
}

file static class Blows
{
    extension(Yard yard)
    {
        // Marks the blow as the hero's and lets a tenth of a second pass, so that what falls is
        // already there when the test counts it.
        public void Hit(int id, float damage)
        {
            yard.Strike(id, damage, isHero: true);
            yard.Run(0.1);
        }

        // Asks the dialer for whichever manager answers for this id, so the same call would serve
        // a bin as well as a van.
        public void TakeApart(int id) => yard.In(() => yard.Find<IUniversalDialer>().Dial<IDropResources>(id).DropResources(id));
    }
}
