using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Storage;

/// <summary>Things that the player has for a while only. Their time runs while he wears them.</summary>
public interface IRentManager : IBean
{
    /// <summary>Begins a rental, or makes a running one longer.</summary>
    void RentItem(string itemId, float rentTimeInSeconds);

    /// <summary>Whole seconds; -1 for what is not rented.</summary>
    int GetRentTimeLeft(string itemId);

    bool ItemWasInRent(string itemId);
}
