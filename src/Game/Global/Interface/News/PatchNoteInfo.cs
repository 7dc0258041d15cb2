using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.News;

/// <summary>A new feature with translated texts.</summary>
public sealed record PatchNoteInfo(int Id, string Title, string Description, string ImageAddress, string ShopItemName, Colour ThemeColor)
{
    /// <summary>Short form of the title, for the list.</summary>
    public string Caption { get; init; } = Title;
}
