namespace Halyard.Game.Global.Localization;

/// <summary>What a text is for, which decides its face.</summary>
public enum FontType { Title = 0, Subtitle = 5, Description = 10, Default = 20 }
