namespace Halyard.Game.Global.Interface.Dialogs;

/// <param name="ButtonTextKey">Key of its caption.</param>
/// <param name="IsHighlight">The answer that most players will want: it has the focus.</param>
/// <param name="ButtonSprite">Name of an icon, or nothing.</param>
/// <param name="ClickAction">Run at most once.</param>
/// <param name="UseAnimator">Lets the button call for attention.</param>
public readonly record struct YesNoViewButtonConfig(string ButtonTextKey, bool IsHighlight, string? ButtonSprite = null, Action? ClickAction = null,
    bool UseAnimator = false);
