namespace Halyard.Game.Global.Localization;

/// <summary>The letter case that a caller wants.</summary>
public enum TextRegister { NoChange = 0, BigRegister = 10, SmallRegister = 20, ToTitleCase = 30 }
