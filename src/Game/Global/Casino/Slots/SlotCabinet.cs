/*
 * Paints the slot machine's case in layers, with the lamps and arrows on top, and moves the lights
 * while its owner's callback says they run.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Slots;

/// <summary>Draws the case round the reels: arrows at the pay line, and running lights during a spin and after a win.</summary>
internal sealed class SlotCabinet : Visual
{
    private const int Lamps = 19;

    private int beat;

    public required Func<bool> AreLampsRunning { get; init; }

    public override void Paint(IPaper paper, Vector2 size)
    {
        paper.Plate(Vector2.Zero, size, Palette.Red, 36);
        paper.Plate(new(72, 38), size - new Vector2(144, 76), Palette.Ink, 14);
        for (int i = 0; i < Lamps; i++)
        {
            // Dividing by one less than the count puts the first lamp at 80 and the last at 80
            // from the right edge.
            float x = 80 + (size.X - 160) * i / (Lamps - 1);
            // Every third lamp is lit. As the beat grows, the light moves left above and, since
            // the lower row is mirrored, right below, so it seems to circle the case.
            var colour = (i + beat) % 3 == 0 ? Palette.Cloth : Palette.RedDeep;
            paper.Plate(new(x - 9, 10), new(18), colour, 5);
            paper.Plate(new(size.X - x - 9, size.Y - 28), new(18), colour, 5);
        }

        float y = size.Y / 2;
        paper.Fill([new(18, y - 30), new(62, y), new(18, y + 30)], Palette.Cloth);
        paper.Fill([new(size.X - 18, y - 30), new(size.X - 18, y + 30), new(size.X - 62, y)], Palette.Cloth);
    }

    protected override void OnFrame()
    {
        // The beat goes through 0, 1 and 2, nine steps a second. When the lamps stop, the last
        // pattern stays.
        if (AreLampsRunning()) Set(ref beat, (int)(Clock.UnscaledNow * 9 % 3));
    }
}
