/*
 * Builds the casino's menu screen and fills its carousel with the injected games. AddTo assembles
 * the screen; Open then sorts the games and hands them to the carousel with the action that starts
 * one.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Casino.Menu;

/// <summary>The casino's menu: a carousel of its games.</summary>
public sealed class GamblesView : BaseView, IGamblesView
{
    /// <summary>Order of the games. The carousel opens on the one in the middle.</summary>
    private static readonly GambleType[] Order = [GambleType.DicesPoker, GambleType.Poker, GambleType.WheelOfFortune, GambleType.SlotMachine, GambleType.BlackJack];

    [Inject] private IGamble[] gambles = [];

    private SnapScrolling carousel = null!;

    public static void AddTo(SceneObject screens)
    {
        var screen = screens.AddScreen("Casino");
        var view = screen.Add(new GamblesView());
        var stage = screen.AddStage("Casino");
        var corner = stage.AddCorner();
        corner.AddPurse(CurrencyInfo.Money);
        corner.AddPurse(CurrencyInfo.Gems);
        var line = screen.AddArea("Carousel").Fill(0, 230, 0, 150).Object;
        view.carousel = line.Add(new SnapScrolling());
        screen.AddHints(Hint.Choose, Hint.Back);
        screen.Add(new FocusScope());
    }

    public override void Open()
    {
        base.Open();
        // A type missing from Order has index -1 and would come first. The carousel makes its
        // tiles only on the first call, so a later list does not change them.
        carousel.Init([.. gambles.OrderBy(gamble => Array.IndexOf(Order, gamble.GetGambleType()))], gamble =>
        {
            // The menu closes before the game starts, so the game's screen does not open beneath
            // it.
            Close();
            gamble.StartGambling(true);
        });
    }
}
