namespace Halyard.Game.Global.Localization;

/// <summary>Kinds of text, which have different fonts.</summary>
public enum FontType { Title = 0, Subtitle = 5, Description = 10, Default = 20 }
