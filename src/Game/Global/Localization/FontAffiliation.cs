namespace Halyard.Game.Global.Localization;

/// <summary>The font of a language for one kind of text.</summary>
public sealed record FontAffiliation(FontType FontType, string LanguageFont);
