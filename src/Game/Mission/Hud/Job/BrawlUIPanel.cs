using System.Globalization;
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Hud.Look;

namespace Halyard.Game.Mission.Hud.Job;

/// <summary>Score and record of a brawl, and a bar that drains until the next blow.</summary>
public sealed class BrawlUIPanel : Visual
{
    public const string Appear = "Appear";

    private const float BarLength = 236, BarSteps = 200;

    private string title = "", score = "0", record = "";
    private float rate = 1, fill = 1;

    public void Open(bool open, int timeToAggressive)
    {
        Object.IsActive = open;
        // The title of the last brawl says nothing about this one.
        Set(ref title, "");
        Refill(timeToAggressive);
    }

    public void SetScore(int points, int timeToAggressive, string recordText)
    {
        Set(ref score, points.ToString(CultureInfo.CurrentCulture));
        Set(ref record, recordText);
        Refill(timeToAggressive);
    }

    public void SetTimeLeft(float seconds) => Set(ref fill, MathF.Ceiling(Math.Clamp(rate * seconds, 0, 1) * BarSteps) / BarSteps);

    public void ShowTitle(string message)
    {
        Set(ref title, message);
        Object.IsActive = true;
        Object.Get<Motions>().Play(Appear);
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        var letters = World.Interface.Letters;
        float end = 50 + letters.Width(score, Letters.Heading) + 18;
        float width = Math.Max(Math.Max(BarLength, letters.Width(record, Letters.Body)), end + letters.Width(title, Letters.Lead));
        paper.DarkClothBehind(Vector2.Zero, new(Math.Min(width, size.X), size.Y));
        paper.Icon("fist", new(19, 28), 38, Palette.Amber);
        Write(paper, score, Letters.Heading, new(50, 28), Palette.Cloth);
        Write(paper, title, Letters.Lead, new(end, 30), Palette.AmberPale, room: size.X - end);
        paper.HemmedBar(new(2, 62), new(BarLength, 8), fill, Palette.Amber);
        Write(paper, record, Letters.Body, new(0, 94), Palette.Cloth, room: size.X);
    }

    private void Refill(int timeToAggressive)
    {
        rate = 1f / Math.Max(timeToAggressive, 1);
        Set(ref fill, 1);
    }
}
