/*
 * Wraps a Visit to the game for the tests of the shop: it sets up counts, opens items and presses
 * buttons as a gamepad would. Press and CanPress both rely on Find, which sees only controls that
 * can hold the focus at that moment. A test therefore opens a screen first, with LookAt or
 * otherwise, and then presses by name. The customer owns its game and ends it on disposal.
 */
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Shop.Cards;
using Halyard.Game.Global.Storage;
using Halyard.Game.Tests.Global.Outside;

namespace Halyard.Game.Tests.Global.Shop;

/// <summary>A player at the shop's counter, who uses a gamepad.</summary>
internal sealed class Customer : IDisposable
{
    public const string Doorbell = "Weapon/Pistol/G71", Tin = "Item/SmallMedkit";

    /// <param name="hours">Since the usual date of tests.</param>
    public Customer(string? folder = null, double hours = 0, ServiceLevel services = ServiceLevel.Off) => Game = new(services, "Yard", folder, hours);

    public Visit Game { get; }
    public IStorageManager Storage => Game.Storage;
    public IShopManager Shop => Game.Get<IShopManager>();
    public IShopUIController Controller => Game.Get<IShopUIController>();

    /// <summary>
    /// Sets the count outright and does not add to it, so zero empties a stock.
    /// </summary>
    public void Have(string item, int count) => Game.Do(() => Storage.SetItemCount(item, count, false));

    public int Count(string item) => Storage.GetItemCount(item);

    public ShopItemInfoView Card(string item) => Controller.GetItemInfoView(item);

    public void LookAt(string item) => Game.Do(() =>
    {
        // The shop's canvas has to be open before the shop is sent to the item.
        Game.Get<ICanvasManager>().OpenGlobalView(GlobalView.Shop);
        Game.Get<IShopView>().Open(item);
    });

    /// <summary>Presses a button of the open screen, by the name of its object.</summary>
    public void Press(string button)
    {
        Assert.True(Find(button) != null, $"There is no button \"{button}\" to press.");
        // PadA goes to whatever has the focus, so the button must take it first.
        Find(button)!.TakeFocus();
        Game.Press(Button.PadA);
    }

    /// <summary>
    /// False for a button that is hidden or disabled as well as for one that does not exist.
    /// </summary>
    public bool CanPress(string button) => Find(button) != null;

    public void Dispose() => Game.Dispose();

    /// <summary>
    /// The test of focus tells apart buttons of the same name, so one on a covered screen is passed
    /// over.
    /// </summary>
    private Control? Find(string name)
        => Game.World.Scenes.AllComponents<Control>()
            .FirstOrDefault(control => control.Object.Name == name && Game.World.Interface.Focus.CanHold(control));
}
