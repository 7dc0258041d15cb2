/*
 * Puts the offer panels on the mission's canvas and registers a cheat that hands an offer to the
 * shop manager, so that it can be tried without a quest.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Content;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Shop;

namespace Halyard.Game.Mission.Offers;

/// <summary>Offers that stop a mission: a cheaper weapon after a quest, and the store's timed offer.</summary>
internal sealed class MissionOffersSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Cheats.Add(new SuggestCheat());

    public override void AddTo(MissionSetup mission)
    {
        OfferPanelView.AddTo(mission.Canvas);
        LimitedOfferView.AddTo(mission.Canvas);
    }

    private sealed class SuggestCheat() : Cheat("suggest", "KEY PERCENT: offers an item cheaper, as a quest does")
    {
        protected override string Do(CommandWords words)
        {
            if (Find<IDatabaseManager>().FindInfo<ShopItemInfo>(words[0]) == null) throw new CommandException($"There is no item \"{words[0]}\".");
            // PERCENT becomes a fraction held between 0 and 1: 30 gives 0.3, 150 gives 1, and a
            // negative number gives 0.
            Find<IShopManager>().SuggestOffer(new(words[0], Math.Clamp((float)words.Number(1) / 100, 0, 1)));
            return "";
        }
    }
}
