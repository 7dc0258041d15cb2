using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Craft;

/// <summary>Turns craft resources into items, and tells the player now and then what he could make.</summary>
public interface ICraftManager : IBean
{
    IReadOnlyList<CraftRecipeInfo> Recipes { get; }

    /// <summary>The first recipe that makes an item, if any does.</summary>
    CraftRecipeInfo? GetCraftRecipeByItem(string itemName);

    /// <summary>The count of a resource in a recipe, after the hero's skill. It never falls below 1.</summary>
    int GetReducedCost(int count);

    /// <summary>True for a recipe that is made once, and was.</summary>
    bool IsAlreadyCrafted(CraftRecipeInfo recipe);

    bool CanCraft(CraftRecipeInfo recipe);

    /// <summary>Takes the resources, gives the result and shows it in the menu's reward pop-up. False if it can't be made.</summary>
    bool Craft(CraftRecipeInfo recipe);

    /// <summary>A dropped amount, raised by the hero's loot skill for that resource.</summary>
    int GetResourceByStat(int amount, string resourceType);

    /// <summary>Shows an interstitial advert unless the workshop has shown one lately; true if it did.</summary>
    bool ViewAds();
}
