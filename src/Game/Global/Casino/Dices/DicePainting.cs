/*
 * Paints a die face as a rounded plate with its pips set on a three by three grid round the
 * centre, inside its own coordinate frame.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Dices;

public static class DicePainting
{
    /// <param name="angle">Clockwise, in radians.</param>
    public static void Die(this IPaper paper, int rank, Vector2 middle, float size, float angle = 0, bool isMarked = false)
    {
        // Cut at one size and scaled, so that a tumbling die needs no new shapes.
        const float side = 100, pip = 19, reach = 26;
        // The factors apply from left to right: the die is scaled and turned about its own centre
        // at the origin, and only then moved to its place.
        paper.Enter(Matrix3x2.CreateScale(size / side) * Matrix3x2.CreateRotation(angle) * Matrix3x2.CreateTranslation(middle));
        paper.Plate(new(-side / 2), new(side), isMarked ? Palette.Teal : Palette.Cloth, 12);
        // Odd ranks get the centre pip and the rest come as opposite pairs: 5 is the centre plus
        // both diagonals, 6 is both diagonals plus the pair left and right of the centre.
        if (rank % 2 == 1) Pip(0, 0);
        if (rank >= 2) Pair(1, -1);
        if (rank >= 4) Pair(1, 1);
        if (rank == 6) Pair(1, 0);
        paper.Leave();

        void Pair(int x, int y)
        {
            Pip(x, y);
            Pip(-x, -y);
        }

        void Pip(int x, int y)
            => paper.Plate(new Vector2(x, y) * reach - new Vector2(pip / 2), new(pip), rank == 1 ? Palette.RedDeep : Palette.Ink, pip * 0.29f);
    }
}
