using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws an icon on a small flag, or the picture of an item by itself.</summary>
public sealed class FlagIcon : Visual
{
    public string Icon { get; set => Set(ref field, value); } = "";

    /// <summary>Pictures have too much to show for a flag.</summary>
    public bool IsPicture => IPaper.IsPicture(Icon);

    public Colour Colour { get; set => Set(ref field, value); } = Palette.Red;

    /// <summary>Centres the icon in a wider rectangle, or draws it at its start.</summary>
    public bool IsCentred { get; init; } = true;

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (Icon.Length == 0) return;
        if (IsPicture)
        {
            paper.Icon(Icon, size / 2, size.Y, Colour.White);
            return;
        }
        var flag = new Vector2(size.Y * 1.54f, size.Y);
        float start = IsCentred ? (size.X - flag.X) / 2 + 8 : 0;
        paper.Flag(new(start, 0), flag, Colour);
        paper.Icon(Icon, new(start + flag.X * 0.42f, size.Y / 2), size.Y * 0.62f, Palette.On(Colour));
    }
}
