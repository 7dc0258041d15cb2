namespace Halyard.Game.Global.Localization;

/// <summary>Letter case of a translated text.</summary>
public enum TextRegister { NoChange = 0, BigRegister = 10, SmallRegister = 20, ToTitleCase = 30 }
