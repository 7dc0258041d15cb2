namespace Halyard.Game.Global.Localization;

/// <summary>The face that a language uses for one kind of text.</summary>
public sealed record FontAffiliation(FontType FontType, string LanguageFont);
