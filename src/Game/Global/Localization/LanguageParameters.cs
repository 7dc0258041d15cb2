namespace Halyard.Game.Global.Localization;

/// <summary>The fonts of a language that needs its own.</summary>
public sealed record LanguageParameters(LanguageType LanguageType, IReadOnlyList<FontAffiliation> FontAffiliation);
