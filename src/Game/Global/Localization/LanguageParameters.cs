namespace Halyard.Game.Global.Localization;

/// <summary>The faces of a language that needs its own.</summary>
public sealed record LanguageParameters(LanguageType LanguageType, IReadOnlyList<FontAffiliation> FontAffiliation);
