using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Storage;

/// <summary>Rented items. Their time runs while they are equipped.</summary>
public interface IRentManager : IBean
{
    /// <summary>Starts a rental, or extends a running one.</summary>
    void RentItem(string itemId, float rentTimeInSeconds);

    /// <summary>Ends a rental without taking the item away, since it is his own now.</summary>
    void KeepItem(string itemId);

    /// <summary>Remaining seconds; -1 for what is not rented.</summary>
    int GetRentTimeLeft(string itemId);

    bool ItemWasInRent(string itemId);
}
