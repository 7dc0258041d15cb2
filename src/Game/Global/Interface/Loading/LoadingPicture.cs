/*
 * Builds the loading cover once, hidden, and then shows and hides that same object. AddTo makes
 * the parts and fills the private fields, so it has to be used instead of the bare constructor.
 * Show resets the texts and the progress, SetProgress passes each new share to the mast, and Hide
 * switches the object off.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Interface.Loading;

/// <summary>What the player sees while a place is made ready: its name, a hint and a flag that climbs its mast.</summary>
public sealed class LoadingPicture : Component, IBean
{
    private Label place = null!, hint = null!;
    private Mast mast = null!;

    public static LoadingPicture AddTo(SceneObject canvas)
    {
        var cover = canvas.AddArea("Loading").Fill();
        // The cover fills the canvas and takes the pointer while it is active.
        cover.CatchesPointer = true;
        cover.Object.IsActive = false;
        var picture = cover.Object.Add(new LoadingPicture());
        cover.Object.Add(new LoadingGround());
        picture.place = cover.Object.AddLabel("Place", "", new("Signal", 110), Palette.Cloth);
        Sewing.AreaOf(picture.place).Place(Spot.LowerLeft, Metrics.Margin + 32, 110, 1400, 140);
        picture.hint = cover.Object.AddLabel("Hint", "", Letters.Body, Palette.InkQuiet);
        Sewing.AreaOf(picture.hint).Place(Spot.LowerLeft, Metrics.Margin + 34, 62, 1400, 50);
        var pole = cover.Object.AddArea("Mast");
        (pole.AnchorMin, pole.AnchorMax, pole.Pivot, pole.Position, pole.Size) = (new(1, 0), new(1, 1), new(0, 0.5f), new(-300, 0), new(210, -120));
        picture.mast = pole.Object.Add(new Mast { FlagHeight = 130 });
        return picture;
    }

    /// <param name="placeName">In the player's language, as is the hint.</param>
    public void Show(string placeName, string hintText)
    {
        (place.Text, hint.Text) = (placeName, hintText);
        // Progress is reset before the object becomes active, so the flag doesn't appear at the
        // height where the last loading left it.
        SetProgress(0);
        Object.IsActive = true;
        Object.Get<Rectangle>().ToFront();
    }

    public void SetProgress(float share)
    {
        mast.Share = share;
        // The share runs from 0 to 1 and is written as a whole percentage: 0.256 gives "26".
        mast.Figure = $"{share * 100:0}";
    }

    public void Hide() => Object.IsActive = false;

    /// <summary>A strip of ink under the place's picture.</summary>
    private sealed class LoadingGround : Visual
    {
        /// <summary>
        /// The upper edge slopes: it starts 300 above the foot on the left and ends 220 above it on
        /// the right. The 12 on the other sides carries the strip past the edges.
        /// </summary>
        public override void Paint(IPaper paper, Vector2 size)
            => paper.Fill([new(-12, size.Y - 300), new(size.X + 12, size.Y - 220), new(size.X + 12, size.Y + 12), new(-12, size.Y + 12)], Palette.Ink);
    }
}
