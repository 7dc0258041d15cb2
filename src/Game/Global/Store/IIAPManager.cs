using System.Diagnostics.CodeAnalysis;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Store;

public abstract class IAPEvent : BaseEvent;

/// <summary>A purchase has ended.</summary>
public abstract class IAPResultEvent : IAPEvent;

/// <summary>The purchasing service has started, so there are prices.</summary>
public abstract class IAPInitEvent : IAPEvent;

/// <param name="RewardList">What was granted; none on failure.</param>
public readonly record struct IAPResultEventParameters(string ProductId, IReadOnlyList<Reward>? RewardList)
{
    public bool Success => RewardList != null;
}

/// <summary>The catalogue of products for real money, and their purchase.</summary>
public interface IIAPManager : IBean, IEventController<IAPEvent, IAPResultEventParameters>
{
    /// <summary>Without products no door may lead to the store.</summary>
    bool HasProducts { get; }

    /// <summary>Calls back once, after the rewards were granted or the purchase has failed.</summary>
    void Buy(string id, Action<IAPResultEventParameters> callback);

    /// <summary>What is on offer now. Before the purchasing service has started: all products, without prices.</summary>
    IReadOnlyList<IAPInfo> GetInAppsOfType(IAPViewTab tab);

    /// <summary>The timed offer that runs, else the next one, whose time begins now.</summary>
    IAPInfo? GetLimitedOfferIAP();

    bool IsInitialized();

    bool GetIapByID(string id, [NotNullWhen(true)] out IAPInfo? info);

    /// <summary>The first product on offer that covers what the player lacks for a price, and how much of the currency it grants.</summary>
    bool GetIapByItemCost(string currency, int cost, [NotNullWhen(true)] out IAPInfo? info, out int amount);
}
