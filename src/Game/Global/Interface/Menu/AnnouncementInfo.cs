using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Menu;

/// <summary>An announcement in the main menu.</summary>
/// <param name="Id">Taken by the announcer, who gets it back with a click.</param>
/// <param name="Sprite">Name of an icon.</param>
/// <param name="Title">In the player's language.</param>
/// <param name="ThemeColor">Of the flag that carries it.</param>
public sealed record AnnouncementInfo(int Id, string Sprite, string Title, Colour ThemeColor, Action<int> OnClick);
