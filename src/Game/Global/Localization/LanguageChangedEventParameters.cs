/*
 * Carries no data; listeners ask the localization manager for texts again.
 */
namespace Halyard.Game.Global.Localization;

public readonly record struct LanguageChangedEventParameters;
