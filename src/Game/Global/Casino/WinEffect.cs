/*
 * Plays a burst of sixty coins and flags that fly up from the middle of the visual, fall and
 * shrink away. Play rolls the pieces and restarts the clock, OnFrame advances that clock and asks
 * for a repaint, and Paint works out each piece's place from the time alone. No position is stored
 * between frames, so painting changes nothing and may happen any number of times. The effect ends
 * itself once the last group has lived out its time.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino;

/// <summary>A fountain of coins and scraps of bunting. It is drawn by the interface, so it also plays in a pause.</summary>
public sealed class WinEffect : Visual
{
    private readonly record struct Piece(Vector2 Speed, float Spin, float Size);

    private const float EmitDelay = 0.1f, Life = 1.7f, Gravity = 2100;
    private const int EmitCount = 10, PiecesAtOnce = 6;

    private static readonly Colour[] Scraps = [Palette.Red, Palette.Teal, Palette.Cloth, Palette.Blue];

    /// <summary>
    /// Ordered by group: pieces 0 to 5 leave first, 6 to 11 next, so the index alone tells when a
    /// piece starts.
    /// </summary>
    private readonly Piece[] pieces = new Piece[EmitCount * PiecesAtOnce];

    private RandomSource? random;
    private float time;

    public WinEffect() => IsEnabled = false;

    public void Play()
    {
        // Created on first use, because the world is not at hand in the constructor. A call during
        // a run rolls new pieces and starts over.
        random ??= World.RandomFor(nameof(WinEffect));
        for (int i = 0; i < pieces.Length; i++)
            pieces[i] = new(new(random.Range(-620f, 620f), random.Range(-1560f, -900f)), random.Range(-9f, 9f), random.Range(34f, 56f));
        (time, IsEnabled) = (0, true);
    }

    public void Stop() => IsEnabled = false;

    public override void Paint(IPaper paper, Vector2 size)
    {
        for (int i = 0; i < pieces.Length; i++)
        {
            // Piece 0 starts at 0.1 s and piece 59 at 1.0 s, since 59 / 6 is 9 in whole numbers.
            float age = time - (i / PiecesAtOnce + 1) * EmitDelay;
            if (age is < 0 or > Life) continue;
            var piece = pieces[i];
            var at = size / 2 + piece.Speed * age + new Vector2(0, Gravity * age * age / 2);
            // A piece reaches full size in 0.125 s and shrinks over its last 0.25 s. Its width
            // swings between a quarter and the whole, which looks like turning without ever
            // vanishing.
            float grown = Math.Min(1, Math.Min(age * 8, (Life - age) * 4)), edgeOn = 0.25f + 0.75f * MathF.Abs(MathF.Cos(piece.Spin * age));
            paper.Enter(Matrix3x2.CreateScale(grown * edgeOn, grown) * Matrix3x2.CreateRotation(piece.Spin * age / 3) * Matrix3x2.CreateTranslation(at));
            // Every third piece is a flag. As 3 and 4 share no factor, the flags 0, 3, 6 and 9
            // take colours 0, 3, 2 and 1.
            if (i % 3 > 0) paper.Icon("money", Vector2.Zero, piece.Size, Palette.Amber, Metrics.Hem);
            else paper.Flag(new(-18, -12), new(36, 24), Scraps[i % Scraps.Length], hem: 2);
            paper.Leave();
        }
    }

    protected override void OnFrame()
    {
        time += Clock.UnscaledDelta;
        Repaint();
        // The last group starts at 1.0 s and lives 1.7 s, so nothing is left to draw after 2.7 s.
        if (time > EmitCount * EmitDelay + Life) Stop();
    }
}
