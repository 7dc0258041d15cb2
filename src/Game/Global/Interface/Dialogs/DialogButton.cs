/*
 * Wraps a push button whose look, caption and action change with each question. It only holds the
 * action; the dialog runs it.
 */
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>One of the two answers of a dialog.</summary>
public sealed class DialogButton(PushButton button)
{
    /// <summary>
    /// The button must already carry its look and motions when it is wrapped.
    /// </summary>
    private readonly ButtonLook look = button.Object.Get<ButtonLook>();
    private readonly Motions motions = button.Object.Get<Motions>();

    public PushButton Button { get; } = button;
    public Action? Action { get; set; }

    public void Show(YesNoViewButtonConfig config, string caption)
    {
        Button.Caption = caption;
        look.Weight = config.IsHighlight ? Weight.Main : Weight.Plain;
        look.Icon = config.ButtonSprite ?? "";
        Action = config.ClickAction;
        // The button is reused, so a looping call for attention from an earlier question has to be
        // ended here.
        if (config.UseAnimator) motions.Play("Attention");
        else motions.Finish();
    }
}
