/*
 * Draws one poster in either of two layouts, chosen at each paint by the shape of its rectangle.
 * Show sets the poster and its start time, Translate caches the texts, and Paint derives the
 * movements from Age, so there is no animation state to step. OnFrame keeps repainting the large
 * layout; the banner doesn't move and is repainted on Show and Translate.
 */
using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Global.Adverts.Posters;

/// <summary>
/// Draws a poster: turning rays, the emblem, name and slogan, and after a while the small print. A flat rectangle gets a banner's layout.
/// </summary>
public sealed class PosterVisual : Visual
{
    private const int Rays = 12;

    /// <summary>Seconds after which slogan and small print appear.</summary>
    private const float SloganTime = 0.7f, SmallPrintTime = 2.1f;

    private PosterInfo? poster;
    private string slogan = "", smallPrint = "";
    private double shownAt;

    /// <summary>
    /// The width must exceed four times the height: 1440 by 300 is a banner, 1440 by 360 is not.
    /// </summary>
    private bool IsBanner => Object.Get<Rectangle>() is var area && area.Width > 4 * area.Height;
    private float Age => (float)(Clock.UnscaledNow - shownAt);

    public void Show(PosterInfo shown, ILocalizationManager texts)
    {
        (poster, shownAt) = (shown, Clock.UnscaledNow);
        Translate(texts);
    }

    public void Translate(ILocalizationManager texts)
    {
        // Before the first Show there is no poster, so a change of language leaves the texts
        // empty.
        if (poster != null) (slogan, smallPrint) = (texts.Translate(poster.TitleKey), texts.Translate(poster.DescriptionKey));
        Repaint();
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (poster == null) return;
        var (ground, letters) = (ToColour(poster.Ground), ToColour(poster.Letters));
        paper.Plate(Vector2.Zero, size, ground, IsBanner ? Metrics.Cut : Metrics.SheetCut);
        if (IsBanner)
        {
            // At a height of 100 the emblem is 84 wide and centred at 58, so it spans 16 to 100.
            // The text starts at 116, and its room ends 16 short of the right edge.
            paper.Icon(poster.Emblem, new(size.Y / 2 + 8, size.Y / 2), size.Y - 16, Colour.White);
            Write(paper, poster.Maker, Letters.Label, new(size.Y + 16, size.Y * 0.32f), letters, room: size.X - size.Y - 32);
            Write(paper, slogan, Letters.Body, new(size.Y + 16, size.Y * 0.72f), letters, room: size.X - size.Y - 32);
            return;
        }
        var middle = new Vector2(size.X / 2, size.Y * 0.3f);
        PaintRays(paper, size, middle, ground.Toward(letters, 0.09f));
        // The emblem grows to 46 percent of the height within half a second; Min then holds the
        // share at 1.
        float side = size.Y * 0.46f * Moves.Arrive(Math.Min(Age / 0.5f, 1));
        // Rotation comes before translation, so the emblem swings by up to 0.05 radians about its
        // own centre. In the other order it would swing about the sheet's corner.
        var swing = Matrix3x2.CreateRotation(0.05f * MathF.Sin(Age * 2.2f)) * Matrix3x2.CreateTranslation(middle);
        paper.Enter(swing);
        paper.Icon(poster.Emblem, Vector2.Zero, side, Colour.White);
        paper.Leave();
        Hoist(0.2f, poster.Maker, Letters.Poster, 0.65f, letters);
        Hoist(SloganTime, slogan, Letters.Heading, 0.79f, letters);
        Hoist(SmallPrintTime, smallPrint, Letters.Lead, 0.92f, letters);

        void Hoist(float time, string text, TextStyle style, float height, Colour colour)
        {
            // The clamp holds a line at its start before its time and at its end afterwards. With
            // the slogan's 0.7, the share is 0 until Age passes 0.7 and 1 from Moves.Hoist seconds
            // later; meanwhile the offset of 24 shrinks and the line rises into place.
            float share = Math.Clamp((Age - time) / Moves.Hoist, 0, 1);
            paper.Enter(Matrix3x2.CreateTranslation(0, 24 * (1 - Moves.Arrive(share))), share);
            Write(paper, text, style, new(size.X / 2, size.Y * height), colour, TextAlign.Centre, room: size.X - 2 * Metrics.Margin);
            paper.Leave();
        }
    }

    protected override void OnFrame()
    {
        if (!IsBanner) Repaint();
    }

    /// <summary>
    /// Channels run from 0 to 1, and the cast drops the fraction, so 0.5 becomes 127. The fourth
    /// component is not used.
    /// </summary>
    private static Colour ToColour(Vector4 colour) => new((byte)(colour.X * 255), (byte)(colour.Y * 255), (byte)(colour.Z * 255));

    private void PaintRays(IPaper paper, Vector2 size, Vector2 middle, Colour colour)
    {
        const float rim = Metrics.SheetCut;
        paper.Enter(Matrix3x2.Identity);
        // The rays reach a full width out from the middle, past the sheet's edges; the clip cuts
        // them off at a margin of SheetCut on all sides.
        paper.Clip([new(rim), new(size.X - rim, rim), size - new Vector2(rim), new(rim, size.Y - rim)]);
        for (int i = 0; i < Rays; i++)
        {
            // Rays start 30 degrees apart and span PI / 12, which is 15 degrees, so the gaps are
            // as wide as the rays. Age turns the whole wheel by 0.08 radians a second.
            float angle = Age * 0.08f + i * MathF.Tau / Rays;
            paper.Fill([middle, Toward(angle), Toward(angle + MathF.PI / Rays)], colour);
        }
        paper.Leave();

        Vector2 Toward(float angle) => middle + Lines.Polar(angle) * size.X;
    }
}
