using System.Diagnostics.CodeAnalysis;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Store;

public abstract class IAPEvent : BaseEvent;

/// <summary>Raised when a purchase has ended.</summary>
public abstract class IAPResultEvent : IAPEvent;

/// <summary>Raised when the purchasing service has started, so that prices are known.</summary>
public abstract class IAPInitEvent : IAPEvent;

/// <param name="RewardList">What was granted; none on failure.</param>
public readonly record struct IAPResultEventParameters(string ProductId, IReadOnlyList<Reward>? RewardList)
{
    public bool Success => RewardList != null;
}

/// <summary>The catalogue of products for real money, and their purchase.</summary>
public interface IIAPManager : IBean, IEventController<IAPEvent, IAPResultEventParameters>
{
    /// <summary>Whether there are products; without them no button may lead to the store.</summary>
    bool HasProducts { get; }

    /// <summary>Buys a product. Calls back once, after the rewards were granted or the purchase has failed.</summary>
    void Buy(string id, Action<IAPResultEventParameters> callback);

    /// <summary>The products on offer now. Before the purchasing service has started: all products, without prices.</summary>
    IReadOnlyList<IAPInfo> GetInAppsOfType(IAPViewTab tab);

    /// <summary>The running timed offer, else the next one, whose time starts now.</summary>
    IAPInfo? GetLimitedOfferIAP();

    bool IsInitialized();

    bool GetIapByID(string id, [NotNullWhen(true)] out IAPInfo? info);

    /// <summary>The first product on offer that covers the missing part of a price, and how much of the currency it grants.</summary>
    bool GetIapByItemCost(string currency, int cost, [NotNullWhen(true)] out IAPInfo? info, out int amount);
}
