using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Store;

/// <summary>A payment that the service keeps telling of, also after a restart, until it is confirmed.</summary>
public readonly record struct Purchase(string TransactionId, string ProductId);

/// <summary>The platform's store.</summary>
public interface IPurchasingService : IBean
{
    /// <summary>Whether the platform has a store at all.</summary>
    bool IsPresent { get; }

    /// <summary>A start that fails is not told.</summary>
    void Initialize(IReadOnlyList<SingleIAP> products, IStoreListener listener);

    /// <summary>As text for the player; none for a product that the store does not know.</summary>
    string? GetPrice(string productId);

    void InitiatePurchase(string productId);

    void ConfirmPendingPurchase(Purchase purchase);
}

public interface IStoreListener
{
    void OnInitialized();

    /// <summary>May be called on any thread.</summary>
    void ProcessPurchase(Purchase purchase);

    void OnPurchaseFailed(string productId);
}
