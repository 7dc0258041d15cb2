/*
 * Builds the loading screen in code and shows progress on it. AddTo makes a hidden cover over the
 * canvas with three labels, an ink strip and a mast, and returns the view that holds them. Open
 * empties the texts and the percentage, so the setters have to be called after it. Close only
 * hides the cover, which lets the same view open again.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Loading;

/// <summary>The loading screen's texts, and a flag that climbs its mast.</summary>
public sealed class LoadingView : Component, ILoadingView
{
    private Label name = null!, description = null!, hint = null!;
    private Mast mast = null!;

    public static LoadingView AddTo(SceneObject canvas)
    {
        var cover = canvas.AddArea("Loading").Fill();
        cover.CatchesPointer = true;
        cover.Object.IsActive = false;
        var view = cover.Object.Add(new LoadingView());
        cover.Object.Add(new InkStrip());
        view.name = AddLine("Name", new("Signal", 96), Palette.Cloth, 152, 120);
        view.description = AddLine("Description", Letters.Lead, Palette.Cloth, 96, 40);
        view.hint = AddLine("Hint", Letters.Body, Palette.InkQuiet, 44, 40);
        // Stretches with the cover's height less 120; its left edge is 300 inside the right
        // border, which leaves 90 beside the width of 210.
        var pole = cover.Object.AddArea("Mast");
        (pole.AnchorMin, pole.AnchorMax, pole.Pivot, pole.Position, pole.Size) = (new(1, 0), new(1, 1), new(0, 0.5f), new(-300, 0), new(210, -120));
        view.mast = pole.Object.Add(new Mast { FlagHeight = 130 });
        return view;

        Label AddLine(string line, TextStyle style, Colour colour, float bottom, float height)
        {
            var label = cover.Object.AddLabel(line, "", style, colour);
            Sewing.AreaOf(label).Place(Spot.LowerLeft, Metrics.Margin + 32, bottom, 1400, height);
            return label;
        }
    }

    public void Open()
    {
        // Reset while still hidden, or the last loading's texts would show up again.
        SetHint("");
        SetContent("", "");
        SetLoadingPercent(0);
        Object.IsActive = true;
        Object.Get<Rectangle>().ToFront();
    }

    public void Close() => Object.IsActive = false;

    public void SetHint(string text) => hint.Text = text;

    public void SetLoadingPercent(int percent)
    {
        // The float divisor keeps the fraction: 45 gives 0.45, not 0.
        mast.Share = percent / 100f;
        mast.Figure = $"{percent}";
    }

    public void SetContent(string itemName, string itemDescription) => (name.Text, description.Text) = (itemName, itemDescription);

    /// <summary>A strip of ink under the picture.</summary>
    private sealed class InkStrip : Visual
    {
        /// <summary>
        /// At a height of 1080 the slanting edge runs from 760 on the left to 840 on the right.
        /// </summary>
        public override void Paint(IPaper paper, Vector2 size)
            => paper.Fill([new(-12, size.Y - 320), new(size.X + 12, size.Y - 240), new(size.X + 12, size.Y + 12), new(-12, size.Y + 12)], Palette.Ink);
    }
}
