/*
 * Builds the configurations that a yes/no dialog shows, through three overloads that end in the
 * one with icons and a header image. Whatever they don't set keeps its default: no close button,
 * no close action and no deaf time.
 */
namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>Shorthands for creating dialog configurations.</summary>
public static class ConfigCreator
{
    public static YesNoViewConfig CreateConfig(string firstKey, Action? firstAction, bool isFirstHighlight, string secondKey, Action? secondAction,
        bool isSecondHighlight, string messageKey, object?[]? values = null)
        => CreateConfig(firstKey, firstAction, isFirstHighlight, null, secondKey, secondAction, isSecondHighlight, null, messageKey, null) with { Values = values };

    public static YesNoViewConfig CreateConfig(string firstKey, Action? firstAction, bool isFirstHighlight, string? firstIcon, string secondKey,
        Action? secondAction, bool isSecondHighlight, string? secondIcon, string messageKey, string? headerImage)
        => new()
        {
            FirstButtonConfig = new(firstKey, isFirstHighlight, firstIcon, firstAction),
            SecondButtonConfig = new(secondKey, isSecondHighlight, secondIcon, secondAction),
            MessageKey = messageKey,
            HeaderImage = headerImage,
        };

    /// <summary>
    /// The second answer gets an empty key and no action, and its button is hidden. The back key
    /// still counts as that answer, so it closes the dialog without running the given action.
    /// </summary>
    public static YesNoViewConfig CreateConfig(string key, Action? action, bool isHighlight, string messageKey, object?[]? values = null)
        => CreateConfig(key, action, isHighlight, "", null, false, messageKey, values) with { OnlyFirstButton = true };
}
