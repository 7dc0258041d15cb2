using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Draws the progress to the next level; a new level gets a flag.</summary>
public sealed class ExperienceLook : Visual
{
    private const float BarLength = 132, FlagWidth = 62;

    public string Level { get; set => Set(ref field, value); } = "";

    /// <summary>Progress within the level, from 0 to 1.</summary>
    public float Share { get; set => Set(ref field, value); }

    /// <summary>Text on what a new level brings.</summary>
    public string News { get; set => Set(ref field, value); } = "";

    public override void Paint(IPaper paper, Vector2 size)
    {
        float middle = size.Y / 2;
        if (News.Length > 0)
        {
            float start = size.X - World.Interface.Letters.Width(News, Letters.Lead) - FlagWidth - 18;
            paper.Flag(new(start, middle - 20), new(FlagWidth, 40), Palette.Teal, hem: Metrics.Hem);
            paper.Icon("up", new(start + 25, middle), 26, Palette.On(Palette.Teal));
            Write(paper, News, Letters.Lead, new(size.X, middle), Palette.Cloth, TextAlign.End, hem: Metrics.Hem);
            return;
        }
        float end = size.X - Write(paper, Level, Letters.Label, new(size.X, middle), Palette.Cloth, TextAlign.End, hem: Metrics.Hem) - 14;
        paper.Plate(new(end - BarLength - 2, middle - 7), new(BarLength + 4, 14), Palette.Ink, cut: 5);
        paper.Bar(new(end - BarLength, middle - 5), new(BarLength, 10), Share, Palette.Teal, Palette.Ink);
        paper.Icon("skill", new(end - BarLength - 24, middle), 28, Palette.Teal, Metrics.Hem);
    }
}
