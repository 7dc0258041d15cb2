using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Map;

namespace Halyard.Game.Mission.Things;

public interface IPropertyManager : IBean
{
    /// <summary>The doors of what the hero owns.</summary>
    IReadOnlyList<Vector3> PropertyEntrancesCoords { get; }

    /// <summary>Looks for properties anew: a location has come, with houses of its own.</summary>
    void ForceUpdatePropertyForManage();

    /// <param name="id">That of its mark on the map.</param>
    PropertyMapInfo? GetPropertyInfoForMap(int id);

    int GetPropertyPrice(int id);

    /// <summary>Buys a property. False where the money does not cover the price.</summary>
    bool BuyProperty(int id);

    /// <summary>Pays the income of one, if it is due.</summary>
    void GetIncome(int id);

    /// <summary>Pays every income that is due, and answers their sum.</summary>
    int GetAllIncomes();

    bool AbleToWatchAds();

    /// <summary>Makes every income due at once.</summary>
    void RushPropertyIncomeTimer();

    /// <summary>Takes the hero to a house. False where he does not own it, or can't be moved.</summary>
    bool TeleportPlayerToProperty(int id);
}
