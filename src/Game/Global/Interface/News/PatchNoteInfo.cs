using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.News;

/// <summary>The same in the player's language.</summary>
public sealed record PatchNoteInfo(int Id, string Title, string Description, string ImageAddress, string ShopItemName, Colour ThemeColor);
