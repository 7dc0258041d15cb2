/*
 * Shows the lifetime statistics as a scrolling list with one row for each StatisticsData. AddTo
 * builds the screen, PostResolved then fills the list with rows, and Refresh writes titles and
 * figures into them whenever the screen opens or the language changes. The numbers come from
 * IGameStatisticsManager at each refresh and are not kept here, so an open screen does not follow
 * later events.
 */
using System.Globalization;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Global.Statistics;

/// <summary>The screen with the player's lifetime statistics.</summary>
public sealed class GameStatisticsView : BaseView, IGameStatisticsView
{
    private const float RowHeight = 62;
    private const float Kilometre = 1000;

    private readonly List<GameStatisticsRow> rows = [];

    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    private SceneObject list = null!;

    /// <summary>
    /// Build has to run before PostResolved, which adds its rows to the list that Build creates.
    /// </summary>
    public static GameStatisticsView AddTo(SceneObject canvas)
    {
        var screen = canvas.AddScreen("Statistics");
        var view = screen.Add(new GameStatisticsView());
        view.Build(screen);
        return view;
    }

    public override void PostResolved()
    {
        base.PostResolved();
        // Rows are made only once, from what GetInfos returns now; it is empty until the manager
        // has loaded its records.
        foreach (var info in gameStatisticsManager.GetInfos()) rows.Add(list.AddGap(RowHeight).Object.Add(new GameStatisticsRow(info)));
        localizationManager.AddListener<LanguageChangedEvent>(_ => Refresh(), EventContextType.Global);
    }

    public override void Open()
    {
        base.Open();
        Refresh();
    }

    private void Refresh()
    {
        foreach (var row in rows)
        {
            string title = localizationManager.Translate(row.Info.TitleKey);
            // A lead is a sentence into which the translated title is put; without one the title
            // stands alone.
            row.Title = row.Info.Lead.Length > 0 ? localizationManager.SayNamed(localizationManager.Translate(row.Info.Lead), title) : title;
            row.Figure = row.Info.MultiValue ? NameOfLeader(row.Info.Type) : Figure(row.Info);
        }
    }

    private string Figure(StatisticsData info)
    {
        // A type has either a single rate or rates by item, so one side of this sum is 0.
        float rate = gameStatisticsManager.GetRate(info.Type) + gameStatisticsManager.GetRates(info.Type).Values.Sum();
        // 850.7 is shown as 850 metres, and 2340 as 2.3 kilometres.
        if (info.IsWay) return rate < Kilometre ? Way("Metres", (int)rate) : Way("Kilometres", Math.Round(rate / Kilometre, 1));
        // Times are counted in steps, so the length of a step turns them into a duration.
        if (info.IsTime) return Durations.Short((int)(rate * Clock.Step));
        // A collection found in the database sets the total; otherwise MaxCount does, and 0 there
        // means a plain number. With a total of 50, a rate of 53 is shown as 50/50.
        int total = info.Collection.IsNone || databaseManager.GetInfo(info.Collection) is not DroppableCollectionInfo collection ? info.MaxCount
            : collection.CollectionCount;
        // Some go on dropping when their collection is complete.
        return total > 0 ? string.Create(CultureInfo.InvariantCulture, $"{Math.Min((long)rate, total)}/{total}")
            : ((long)rate).ToString(CultureInfo.InvariantCulture);
    }

    private string Way(string unit, double length) => localizationManager.Translate(new LocalizationManager.String(unit, [length]));

    /// <summary>Name of the item with the highest value; of several the first one.</summary>
    private string NameOfLeader(GameStatisticsType type)
    {
        // Starting at 0 with a strict comparison keeps out items whose count is 0. If no item
        // leads, a dash is shown.
        string leader = "";
        float most = 0;
        foreach (var (id, value) in gameStatisticsManager.GetRates(type))
            if (value > most) (leader, most) = (id, value);
        return leader == "" ? "-" : localizationManager.Translate(leader);
    }

    private void Build(SceneObject screen)
    {
        var (_, sheet) = screen.AddReadingScreen("Statistics", 1060);
        (list, var keys) = ReadingList.AddTo(sheet, new(24, 48, 24, 48));
        screen.AddHints(new Hint(InterfaceKey.Up, "Scroll") { Other = InterfaceKey.Down }, Hint.Back);
        // Focus starts on the keys of the list, so that it can be scrolled at once.
        screen.Add(new FocusScope { First = keys });
    }
}
