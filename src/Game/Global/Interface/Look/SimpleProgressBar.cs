using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>A progress bar with its value as a percentage, or with a text of its own.</summary>
public sealed class SimpleProgressBar : Visual
{
    private float share;
    private string customText = "";

    public bool ShowsPercent { get; init; } = true;
    public bool IsOnCloth { get; init; }

    /// <summary>Colour of the full part.</summary>
    public Colour? Colour { get; set => Set(ref field, value); }

    /// <summary>Colour of the empty part, where the usual one would not show.</summary>
    public Colour? BarGround { get; init; }

    public void SetEnable(bool isShown) => Object.IsActive = isShown;

    /// <param name="percent">From 0 to 1.</param>
    public void SetProgressPercent(float percent) => Set(ref share, Math.Clamp(percent, 0, 1));

    public float Thickness { get; init; } = 14;

    public void SetText(string text) => Set(ref customText, text);

    public override void Paint(IPaper paper, Vector2 size)
    {
        const float words = 110;
        string text = customText.Length > 0 ? customText : ShowsPercent ? $"{MathF.Floor(share * 100)}%" : "";
        var ink = IsOnCloth ? Palette.Ink : Palette.Cloth;
        float length = text.Length > 0 ? size.X - words : size.X;
        paper.Bar(new(0, (size.Y - Thickness) / 2), new(length, Thickness), share, Colour ?? ink,
            BarGround ?? (IsOnCloth ? Palette.ClothFolded : Palette.Ink.Faded(0.75f)));
        Write(paper, text, Letters.Small, new(size.X, size.Y / 2), ink, TextAlign.End, words - 16);
    }
}
