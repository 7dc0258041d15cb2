using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.News;

/// <summary>A new feature of this version, as authored.</summary>
/// <param name="Title">Key of its text, as is the description.</param>
/// <param name="Image">Name of its picture among the game's content.</param>
/// <param name="ShopItemName">Something to look at in the shop, or nothing.</param>
/// <param name="Icon">For the notice in the main menu.</param>
public sealed record FeatureInfo(string Title, string Description, string Image, string ShopItemName, string Icon, Colour ThemeColor)
{
    /// <summary>Quest in which the player gets to know it, before which it would give that away; empty for none.</summary>
    public string After { get; init; } = "";
}
