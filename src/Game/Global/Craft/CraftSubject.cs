/*
 * Registers the craft manager and the workshop screen with the game, and gives the screen tour two
 * stops: the workshop opened plainly, and opened at one weapon's recipe.
 */
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Canvases;

namespace Halyard.Game.Global.Craft;

/// <summary>Crafting items from resources.</summary>
internal sealed class CraftSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new CraftManager());
        CraftView.AddTo(game.Screens);
    }

    public override void AddTo(ScreenTour tour)
    {
        tour.Add("craft", () => tour.Get<ICraftView>().Open());
        tour.Add("craft-gun", () => tour.Get<ICraftView>().OpenCraftItem("Weapon/RobotCar/GrenadeLauncherLegendary"));
    }
}
