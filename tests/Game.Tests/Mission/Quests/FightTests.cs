using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Quests;

public sealed class FightTests
{
    private const string Two = "{ 'task': 'SpawnQuestNPCTask', 'spawnsNPC': [{ 'npcName': 'NPC/StreetGangster1', 'at': [0, 0, 9], 'behaviourType': 'Frozen', 'count': 2 }] },";

    [Fact]
    public void Whoever_falls_by_anything_but_a_kick_and_its_fall_is_replaced()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Begin(Two + "{ 'task': 'KillNpcByKickQuestTask', 'at': [0, 0, 9] }");
        Beat(yard, DamageType.Blunt);
        Assert.Equal(2, yard.Quests.Helpers.NpcHelper.People.Count);
        Beat(yard, DamageType.Kick);
        Assert.Single(yard.Quests.Helpers.NpcHelper.People);
        Beat(yard, DamageType.Fall);
        Assert.Equal([true], ends);
    }

    [Fact]
    public void A_caller_lends_a_gun_for_one_fight_and_the_shop_sells_it_cheaper_after_a_win()
    {
        using var yard = Yard.WithQuests();
        var weapons = yard.Find<IPlayerWeaponManager>();
        string own = weapons.GetEquippedWeapon(ShotSlot.Shoot)!.GetName();
        yard.Cheat("date +1");
        yard.Run(45);
        yard.Tap("T");
        Assert.Equal("WeaponOffer/Quest1", yard.Quests.CurrentQuest?.QuestId);
        yard.Tap("Escape");
        string lent = weapons.GetEquippedWeapon(ShotSlot.Shoot)!.GetName();
        Assert.NotEqual(own, lent);
        Assert.False(yard.Find<IStorageManager>().IsItemBought(lent));

        yard.Cheat("quest complete");
        Assert.Equal(own, weapons.GetEquippedWeapon(ShotSlot.Shoot)!.GetName());
        var offer = yard.Find<IOfferPanelView>();
        yard.Run(1);
        Assert.True(yard.Find<IGameRewardView>().IsActive() && !offer.IsActive());
        yard.Tap("Escape");
        yard.Run(1);
        Assert.True(offer.IsActive());
    }

    private static void Beat(Yard yard, DamageType type)
    {
        int id = yard.Quests.Helpers.NpcHelper.People[0].Id;
        yard.In(() => yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(id)
            .Hit(new() { OwnerId = id, OtherId = yard.Find<IPlayerManager>().GetPlayerID(), Damage = 999, DamageType = type }));
        yard.Run(0.2);
    }
}
