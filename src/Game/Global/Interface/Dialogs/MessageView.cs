/*
 * Builds a banner with a text and an OK button, and shows messages on it. Every way of opening
 * goes through OpenWithMessage, which sets text and font before the base class opens the view; the
 * OK button closes it.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>A dialog with a message and a button to close it.</summary>
public sealed class MessageView : BannerView, IMessageView
{
    private Label messageText = null!;

    public static MessageView AddTo(SceneObject canvas)
    {
        var cover = canvas.AddBackdrop("Message", BackdropKind.Veil).Fill();
        cover.Object.IsActive = false;
        // The view comes before its button, which needs it for the click handler.
        var view = cover.Object.Add(new MessageView());
        var banner = cover.Object.AddBackdrop("Banner", BackdropKind.Banner).Place(Spot.Upper, 0, 0, 760, 0).Fit(width: false);
        banner.Object.Add(new Stack { Spacing = 32, Padding = new(64, 92, 64, 104) });
        banner.Object.Add(new Motions()).With("Drop", Moves.Dropped);
        view.messageText = banner.Object.AddLabel("Text", "", Letters.Lead, Palette.Ink, wraps: true, align: TextAlign.Centre);
        var line = banner.Object.AddLine("Answers", gather: 0.5f);
        line.Size = new(0, Metrics.ButtonHeight);
        var ok = line.Object.AddButton("Ok", "OK", view.OkButtonClick, Weight.Main, isOnCloth: true);
        cover.Object.Add(new FocusScope { First = ok });
        return view;
    }

    public override void Open() => OpenWithMessage("");

    public void OpenWithMessage(string text, string? font = null)
    {
        messageText.Text = text;
        // Set anew each time, so a special font doesn't linger for the next message.
        messageText.Style = Letters.Lead with { Face = font ?? Letters.Lead.Face };
        // Calls the base, since this class's own Open leads back here and would never end.
        base.Open();
    }

    public void OkButtonClick() => Close();
}
