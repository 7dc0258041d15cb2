using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Time;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Moves.Selfie;

/// <summary>The flash of the shutter, and the new picture, which drops into a corner of the screen and stays there for a moment.</summary>
internal sealed class FreshPrint : Visual
{
    /// <summary>Seconds of the flash, of the drop, until the picture begins to fade, and of its fading.</summary>
    private const float FlashTime = 0.3f, DropTime = 0.45f, ShownTime = 2.6f, FadeTime = 0.3f;

    /// <summary>Width of the print in the corner, that of its white border, and its angle in degrees.</summary>
    private const float Width = 430, Border = 14, Angle = -4;

    private Image? picture;
    private float age;

    public void Show(Image image) => (picture, age) = (image, 0);

    public void Clear() => picture = null;

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (picture == null) return;
        float drop = Numbers.SmoothStep(0, 1, age / DropTime), left = 1 - Math.Clamp((age - ShownTime) / FadeTime, 0, 1);
        var small = new Vector2(Width, Width * picture.Height / picture.Width);
        var (extent, middle) = (Vector2.Lerp(size, small, drop), Vector2.Lerp(size / 2, small / 2 + new Vector2(Metrics.Margin + Border), drop));
        paper.Enter(Matrix3x2.CreateRotation(float.DegreesToRadians(Angle * drop)) * Matrix3x2.CreateTranslation(middle));
        paper.Plate(-extent / 2 - new Vector2(Border), extent + new Vector2(2 * Border), Palette.Cloth.Faded(left), 4);
        paper.Image(picture, -extent / 2, extent, Colour.White.Faded(left));
        paper.Leave();
        if (age < FlashTime) paper.Plate(Vector2.Zero, size, Colour.White.Faded(1 - age / FlashTime), 1);
    }

    protected override void OnFrame()
    {
        if (picture == null) return;
        age += Clock.UnscaledDelta;
        if (age > ShownTime + FadeTime) picture = null;
        Repaint();
    }
}
