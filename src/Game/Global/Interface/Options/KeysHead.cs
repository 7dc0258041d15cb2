/*
 * Draws the header of the key list. The icons stand 540 and 280 from the right edge, 20 further
 * right than the columns of KeyRow (560 and 300), so these numbers must change together.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Interface.Options;

/// <summary>The header of the key list, which names the devices.</summary>
public sealed class KeysHead : Visual
{
    public override void Paint(IPaper paper, Vector2 size)
    {
        paper.Icon("keyboard", new(size.X - 540, size.Y / 2), 40, Palette.ClothQuiet);
        paper.Icon("gamepad", new(size.X - 280, size.Y / 2), 40, Palette.ClothQuiet);
        paper.Line(new(32, size.Y), new(size.X - 32, size.Y), Palette.Ink, 3);
    }
}
