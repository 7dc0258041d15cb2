using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Craft;

/// <summary>Crafts items from resources, and announces now and then what the player could make.</summary>
public interface ICraftManager : IBean
{
    IReadOnlyList<CraftRecipeInfo> Recipes { get; }

    /// <summary>The first recipe for an item, or null.</summary>
    CraftRecipeInfo? GetCraftRecipeByItem(string itemName);

    /// <summary>The amount of a resource in a recipe, reduced by the hero's skill, but at least 1.</summary>
    int GetReducedCost(int count);

    /// <summary>Whether a one-time recipe has been made.</summary>
    bool IsAlreadyCrafted(CraftRecipeInfo recipe);

    bool CanCraft(CraftRecipeInfo recipe);

    /// <summary>Crafts an item and shows it in the menu's reward pop-up. False if it can't be made.</summary>
    bool Craft(CraftRecipeInfo recipe);

    /// <summary>A dropped amount, raised by the hero's loot skill for that resource.</summary>
    int GetResourceByStat(int amount, string resourceType);

    /// <summary>Shows an interstitial unless the workshop has shown one lately; true if it did.</summary>
    bool ViewAds();
}
