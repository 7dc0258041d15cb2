using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>Draws a named icon as large as the rectangle allows.</summary>
public sealed class IconVisual : Visual
{
    private string icon = "";
    private float hem;
    private Colour colour = Colour.White;

    public string Icon { get => icon; set => Set(ref icon, value); }

    public float Hem { get => hem; set => Set(ref hem, value); }

    public Colour Colour { get => colour; set => Set(ref colour, value); }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (icon.Length > 0) paper.Icon(icon, size / 2, Math.Min(size.X, size.Y), colour, hem);
    }
}
