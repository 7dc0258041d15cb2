using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Activity.Collections;

/// <summary>The collectible pieces of the location, and which of them the player has found.</summary>
public interface ICollectionManager : IBean
{
    int GetCollectionsTypeCount();

    /// <param name="collectionInfo">Pieces that come from elsewhere do not count.</param>
    /// <param name="total">How many of it the location has.</param>
    /// <param name="pickedUp">How many of those are taken.</param>
    void GetCollectionsCountsByType(CollectionInfo collectionInfo, out int total, out int pickedUp);
}
