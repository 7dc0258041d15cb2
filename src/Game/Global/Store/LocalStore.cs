/*
 * Serves purchases through a checkout screen and keeps unconfirmed payments in the preferences.
 * Initialize has to come first, as it supplies the products and the listener. A confirmed checkout
 * goes to Pay, which saves the payment and then reports it; ConfirmPendingPurchase deletes the
 * saved entry.
 */
using System.Globalization;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Services;

namespace Halyard.Game.Global.Store;

/// <summary>The local purchasing service. Its checkout takes no money; like a real one it remembers a payment until the game confirms it.</summary>
public sealed class LocalStore : Component, IPurchasingService
{
    private const string PendingPrefix = "LocalStore/Pending/";

    [Inject] private CheckoutScreen checkout = null!;
    private Dictionary<string, SingleIAP> products = [];
    private IStoreListener listener = null!;

    public bool IsPresent => Services.IsTrial;

    private LocalServices Services => World.Companion<LocalServices>();

    public void Initialize(IReadOnlyList<SingleIAP> products, IStoreListener listener)
    {
        (this.products, this.listener) = (products.ToDictionary(product => product.Id), listener);
        Services.Answer(this, () =>
        {
            // Tested when the answer comes; if the services are not working, the listener hears
            // nothing.
            if (!Services.IsWorking) return;
            listener.OnInitialized();
            // Payments left from earlier are reported again. The key holds the transaction id
            // after the prefix, the value the product id.
            foreach (string key in World.Preferences.KeysThatBeginWith(PendingPrefix))
                listener.ProcessPurchase(new(key[PendingPrefix.Length..], World.Preferences.GetText(key)));
        });
    }

    public string? GetPrice(string productId) => products.GetValueOrDefault(productId)?.TrialPrice.ToString("0.00", CultureInfo.CurrentCulture);

    /// <summary>
    /// The product must have been passed to Initialize; an unknown id throws.
    /// </summary>
    public void InitiatePurchase(string productId) => checkout.Show(products[productId].NameKey, GetPrice(productId)!, isConfirmed =>
    {
        if (isConfirmed && Services.IsWorking) Pay(productId);
        else listener.OnPurchaseFailed(productId);
    });

    public void ConfirmPendingPurchase(Purchase purchase)
    {
        World.Preferences.Delete(PendingPrefix + purchase.TransactionId);
        World.Preferences.Flush();
    }

    private void Pay(string productId)
    {
        var purchase = new Purchase(Guid.NewGuid().ToString("N"), productId);
        World.Preferences.SetText(PendingPrefix + purchase.TransactionId, productId);
        // Written out before the report, so a payment survives if the game ends before confirming
        // it.
        World.Preferences.Flush();
        Services.Answer(this, () => listener.ProcessPurchase(purchase));
    }
}
