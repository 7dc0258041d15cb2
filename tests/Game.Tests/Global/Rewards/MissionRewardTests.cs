/*
 * Checks what a player is given during a mission: rewards doubled by an advert, the notes and
 * plates that go with them, and the wheel of fortune offered in the street. Each test opens a
 * Visit in the "Yard", calls the game's managers inside Do, and reads the result from the purse,
 * the plates and the pause. The longest test, about the wheel, steers its offer through local
 * functions and through Quest, a condition it can switch by hand.
 */
using Halyard.Engine.Input;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Buffs;
using Halyard.Game.Global.Casino;
using Halyard.Game.Global.Casino.Wheels;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Rating;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Tests.Global.Outside;

namespace Halyard.Game.Tests.Global.Rewards;

public sealed class MissionRewardTests
{
    /// <summary>
    /// The advert is offered in both rows. Watched to its end it turns 1000 into 2000, broken off
    /// it leaves 1000, and in both the experience stays at 25 and the single plate shows the sum
    /// really paid.
    /// </summary>
    [Theory]
    [InlineData(true, 2000)]
    [InlineData(false, 1000)]
    public void A_finished_advert_doubles_the_money_but_not_the_experience(bool isWatched, int money)
    {
        using var game = new Visit(ServiceLevel.Trial, "Yard").WithAdverts();
        var before = game.Purse();
        game.Do(() => game.Get<IRewardManager>().ShowAndGiveReward(25, [new(new(CurrencyInfo.Money), 1000)], RewardedAdsPlacements.DblQuest));
        Assert.True(game.Get<ITimeScaleManager>().IsPause());
        game.Choose("Double");
        game.Watch(isWatched);

        Assert.Equal([$"+{money}"], game.Plates<GameRewardView>());
        Assert.Equal((money, 25f), (game.Gained(before).Money, game.Experience()));
        Assert.False(game.Shows("Double"));
        game.Press(Button.Escape);
        Assert.False(game.Get<ITimeScaleManager>().IsPause());
        Assert.True(game.Get<ICommonGameView>().IsActive());
        // The default is 0, so a 1 shows that this reward was counted, once.
        Assert.Equal(1, game.Get<IPreferenceManager>().LoadValue(RateKeyContainer.RewardCount, 0));

        // The next reward comes without an advert.
        game.Do(() => game.Get<IRewardManager>().ShowAndGiveReward(25, [new(new(CurrencyInfo.Money), 1000)], RewardedAdsPlacements.DblQuest));
        game.Until(() => game.Shows("Take it"));
        Assert.False(game.Shows("Double"));
    }

    /// <summary>
    /// GiveRewards returns an entry for each reward given, with a note. Rewards that need a further
    /// step name a place in it, while money, usable at once, has an empty one.
    /// </summary>
    [Fact]
    public void A_reward_that_is_not_at_hand_says_where_it_is_found_or_what_it_is_for()
    {
        using var game = new Visit(ServiceLevel.Off, "Yard");
        game.Do(() =>
        {
            foreach (var (reward, place) in ((string, string)[])
                [("Clothes/Body/Skin1", "Clothes"), ("Clothes/Head/Hat/Hat5", "Hats"), ("ArchetypePack/Transformer", "Forms"), ("Currency/Relationship/Girl1", "map")])
                Assert.Contains(place, Assert.Single(game.Storage.GiveRewards([new(new(reward), 1)])).Note);
            Assert.Equal("", Assert.Single(game.Storage.GiveRewards([new(new(CurrencyInfo.Money), 1)])).Note);
        });
    }

    [Fact]
    public void A_pack_brings_its_forms_a_buff_its_time_and_what_is_owned_is_not_announced()
    {
        using var game = new Visit(ServiceLevel.Off, "Yard");
        var pack = game.Get<IDatabaseManager>().GetInfo<ArchetypePackShopInfo>("ArchetypePack/Transformer");
        // A pack stands for several items: giving it must make each of its forms count as bought.
        Reward[] rewards = [new(new(pack.GetName()), 1), new(new("Buff/Sprinter"), 1), new(new("Clothes/Body/Skin2"), 1)];
        game.Do(() => Assert.Equal(3, game.Storage.GiveRewards(rewards, AutoEquip.Weapons).Count));
        Assert.All(pack.Archetypes, form => Assert.True(game.Storage.IsItemBought(form.Name)));
        // The buff starts at 600, and the range leaves room for what has run off since.
        Assert.InRange(game.Get<IBuffManager>().GetBuffTimeLeft("Buff/Sprinter"), 590, 600);
        // AutoEquip.Weapons covers weapons only, so the new skin is owned but not put on.
        Assert.False(game.Get<ISlotsManager>().IsItemEquipped("Clothes/Body/Skin2"));
        // The second time the pack and the skin are already owned and drop out of the list. A buff
        // can be given again, so one entry of three remains.
        game.Do(() => Assert.Equal("Buff/Sprinter", Assert.Single(game.Storage.GiveRewards(rewards)).ItemName));
    }

    [Fact]
    public void The_street_wheel_is_offered_in_free_play_and_gives_its_first_prizes_in_order()
    {
        const string tin = "Item/SmallMedkit";
        using var game = new Visit(ServiceLevel.Usual, "Yard").WithAdverts();
        var (wheel, view, quest) = (game.Get<GameWheelOfFortuneManager>(), game.Get<GameWheelOfFortuneView>(), new Quest());
        // No quest has been added yet, so at 590 only the time holds the offer back. At 601 the
        // running quest does.
        SitInMenuUntil(590);
        Assert.False(IsOffered());
        game.Do(() => game.Get<IGameConditionManager>().AddCondition(quest));
        SitInMenuUntil(601);
        Assert.False(IsOffered());

        // From here one obstacle follows another without a gap: the stars come before the quest
        // ends, and the shots start right after the stars are cleared. A gap would let the offer
        // appear early and spoil the next check.
        game.Do(() => game.World.Commands.Run("stars"));
        quest.IsOver = true;
        game.Wait(1.2);
        Assert.False(IsOffered());
        game.Do(() => game.Get<IPoliceManager>().ResetCriminalPoints(false, false));

        // Under fire.
        for (int shot = 0; shot < 4; shot++)
        {
            game.Do(ShootAtHim);
            game.Wait(0.5);
        }
        Assert.False(IsOffered());

        // He reads why he has lost.
        quest.IsLost = true;
        // The quest is over by now, so only the shown loss can hold the offer back.
        game.Wait(8);
        Assert.False(IsOffered());
        quest.IsLost = false;
        game.Until(IsOffered);
        // Whatever hides the HUD for longer than an offer lasts only delays it.
        game.Do(game.Get<ICommonGameView>().Close);
        game.Wait(40);
        game.Do(game.Get<ICommonGameView>().Open);
        game.Wait(2);
        Assert.True(IsOffered());
        // An offer is just a notice; the wheel itself opens when the player takes it.
        Assert.False(view.IsActive());
        TakeOffer();

        int tins = game.Storage.GetItemCount(tin);
        game.Choose("Spin");
        SpinTo(new("wares/plaster_tin", 3));
        Assert.Equal(tins + 3, game.Storage.GetItemCount(tin));
        // Taken from the unscaled clock, because the wait for the next offer also runs while the
        // game is paused.
        double closed = game.World.Clock.UnscaledNow;
        SitInMenuUntil(closed + 1790);
        Assert.False(IsOffered());

        // Escape closes it and loses nothing; from the second on, a spin costs an advert.
        TakeOffer();
        game.Press(Button.Escape);
        Assert.False(view.IsActive() || game.Get<ITimeScaleManager>().IsPause());
        // Closing without a spin starts a wait too, which SkipWait cuts off. Neither such visit
        // may use up a prize, so the later spin must still bring the second one, 3000 tallies.
        game.Do(wheel.SkipWait);
        TakeOffer();
        game.Wait(0.7);
        game.Press(Button.Enter);
        Assert.False(view.IsActive());
        game.Do(wheel.SkipWait);
        TakeOffer();
        game.Choose("Spin");
        game.Watch(toItsEnd: false);
        // A broken off advert leaves the wheel ready, so "Spin" can be chosen again in the same
        // visit.
        Assert.Equal(WheelState.Prepared, view.CurrentState);
        var before = game.Purse();
        game.Choose("Spin");
        game.Watch(toItsEnd: true);
        SpinTo(new("wares/tallies", 3000));
        Assert.Equal((3000, 0), game.Gained(before));

        // The wait runs on in a pause, where a frame costs next to nothing.
        void SitInMenuUntil(double time)
        {
            // Steps the world directly in quarter seconds until the given time, then returns to
            // the street and waits 1.2 seconds, so that an offer that is due has time to appear
            // before the caller looks.
            game.Do(() => game.Get<ICanvasManager>().OpenGlobalView(GlobalView.Menu));
            while (game.World.Clock.UnscaledNow < time) game.World.Frame(0.25);
            game.Do(game.Get<ICanvasManager>().OpenSceneView);
            game.Wait(1.2);
        }

        // With no holder the key is null, which differs from the title, so an empty notice counts
        // as no offer.
        bool IsOffered() => game.Get<INoticeKey>().Holder?.TitleKey == GambleType.WheelOfFortune.TitleKey();

        void TakeOffer()
        {
            game.Until(IsOffered);
            // The key does nothing for a moment when it changes hands.
            game.Wait(1.5);
            game.Press(Button.T);
            game.Until(() => game.Shows("Spin"));
        }

        // The answer of MayFire is dropped: asking for leave to fire at the hero is enough to
        // count as being under fire.
        void ShootAtHim()
        {
            var hero = game.Get<IPlayerManager>();
            game.Get<FightTurns>().MayFire(fighter: -5, hero.GetPlayerTransform().Position, hero.GetPlayerID(), isInPicture: true);
        }

        // Stops the wheel, compares the prize under the pointer, then presses twice, to claim and
        // to take. The game must be running again afterwards.
        void SpinTo(WheelItemData prize)
        {
            game.Until(() => game.Shows("Stop"));
            game.Press(Button.PadA);
            game.Until(() => game.Shows("Claim"));
            Assert.Equal(prize, view.ItemAtPointer);
            game.Press(Button.PadA, Button.PadA);
            Assert.False(game.Get<ITimeScaleManager>().IsPause());
        }
    }

    /// <summary>
    /// IsOver and IsLost are independent, so the test can show a loss after the quest has stopped
    /// being active. A new one is active from the start.
    /// </summary>
    private sealed class Quest : IQuestConditions
    {
        public bool IsOver { get; set; }

        public bool IsLost { get; set; }

        public bool IsQuestActive() => !IsOver;

        public bool PreparingForQuest() => false;

        public bool IsLossShown() => IsLost;
    }
}
