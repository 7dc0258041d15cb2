using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Store;

/// <summary>A payment, which the service reports again, also after a restart, until it is confirmed.</summary>
public readonly record struct Purchase(string TransactionId, string ProductId);

/// <summary>The platform's store.</summary>
public interface IPurchasingService : IBean
{
    /// <summary>Whether the platform has a store at all.</summary>
    bool IsPresent { get; }

    /// <summary>Starts the service. A failure is not reported.</summary>
    void Initialize(IReadOnlyList<SingleIAP> products, IStoreListener listener);

    /// <summary>The price as text; null for a product that the store does not know.</summary>
    string? GetPrice(string productId);

    void InitiatePurchase(string productId);

    void ConfirmPendingPurchase(Purchase purchase);
}

public interface IStoreListener
{
    void OnInitialized();

    /// <summary>Called for each unconfirmed payment, on any thread.</summary>
    void ProcessPurchase(Purchase purchase);

    void OnPurchaseFailed(string productId);
}
