using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Hud.Look;

namespace Halyard.Game.Mission.Hud.Job;

/// <summary>The status of a running job or brawl, in a column at the upper left. Only lines with a value are shown.</summary>
public sealed class JobPanel
{
    public const string NoScore = "000";

    private int currentQuestZoneTimerValue = -1;

    public required CountLine ZoneWarning { get; init; }

    public required CountLine Kills { get; init; }

    public required CountLine Score { get; init; }

    public required UICarQuestDistanceView Distance { get; init; }

    public required BrawlUIPanel Brawl { get; init; }

    public static JobPanel AddTo(SceneObject screen)
    {
        var column = screen.AddColumn("Job", spacing: 6).Place(Spot.UpperLeft, Metrics.Margin, 58, 520, 400).Object;
        var job = new JobPanel
        {
            ZoneWarning = Add("Zone", 44, new CountLine { Icon = "warning", Colour = Palette.RedPale, WordsKey = "Back to the quest" }),
            Kills = Add("Kills", 44, new CountLine { Icon = "enemy" }),
            Score = Add("Score", 44, new CountLine { Icon = "trophy", Figure = NoScore }),
            Distance = Add("Distance", 70, new UICarQuestDistanceView()),
            Brawl = Add("Brawl", 116, new BrawlUIPanel()),
        };
        job.Brawl.Object.Add(new Motions()).With(BrawlUIPanel.Appear, HudCloth.Hoisted);
        return job;

        T Add<T>(string name, float height, T visual) where T : Visual
        {
            var area = column.AddArea(name);
            (area.Size, area.Object.IsActive) = (new(0, height), false);
            return area.Object.Add(visual);
        }
    }

    public void SetZoneTime(float seconds)
    {
        int whole = (int)Math.Max(seconds, 0);
        if (whole != currentQuestZoneTimerValue) (currentQuestZoneTimerValue, ZoneWarning.Figure) = (whole, $"{whole:00}");
    }
}

/// <summary>An icon with a figure, and perhaps words after it.</summary>
public sealed class CountLine : Visual, IBean
{
    private const float IconSize = 30, Gap = 12;

    [Inject] private ILocalizationManager localizationManager = null!;

    private string words = "";

    public required string Icon { get; init; }

    public string WordsKey { get; init; } = "";

    public Colour Colour { get; init; } = Palette.Cloth;

    public string Figure { get; set => Set(ref field, value); } = "";

    public override void Paint(IPaper paper, Vector2 size)
    {
        var letters = World.Interface.Letters;
        float middle = size.Y / 2, figure = letters.Width(Figure, Letters.Label), wordsRoom = words.Length > 0 ? letters.Width(words, Letters.Lead) + Gap : 0;
        paper.DarkClothBehind(Vector2.Zero, new(IconSize + Gap + figure + wordsRoom, size.Y));
        paper.Icon(Icon, new(IconSize / 2, middle), IconSize, Colour);
        Write(paper, Figure, Letters.Label, new(IconSize + Gap, middle), Colour);
        Write(paper, words, Letters.Lead, new(IconSize + 2 * Gap + figure, middle), Palette.Cloth, room: size.X - IconSize - 2 * Gap - figure);
    }

    protected override void OnEnable()
    {
        if (WordsKey.Length > 0) words = localizationManager.Translate(WordsKey);
        base.OnEnable();
    }
}
