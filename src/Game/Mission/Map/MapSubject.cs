/*
 * Registers the map in three places: the game gets the manager, the view and a report of the map's
 * state; a mission gets the keys and the build data; the screen tour gets stops with sample
 * content. The stops share a local Add, which opens the view in a known state before the stop's
 * own action fills it. That action runs when the stop is shown, not when the tour is put together.
 */
using System.Text.Json.Nodes;
using Halyard.Engine.Development;
using Halyard.Game.Content;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Map.Screen;

namespace Halyard.Game.Mission.Map;

/// <summary>The map with its marks, and the map screen.</summary>
internal sealed class MapSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new MapManager());
        MapView.AddTo(game.Screens);
        // Without a manager the whole report is null; with one but no mark of the player, only the
        // two mark entries are null.
        game.Report<MapManager>("map", map => map == null ? null : new JsonObject
        {
            ["range"] = Report.Round(map.Chart.Camera.MapRange),
            ["centre"] = Report.Of(map.MapViewportToWorldXZ(new(0.5f))),
            ["mark"] = map.UserMark is { } mark ? Report.Of(mark.Position) : null,
            ["markState"] = map.UserMark?.CurrentState.ToString(),
        });
    }

    public override void AddTo(MissionSetup mission)
    {
        mission.AddHolder("Map").Add(new MapKeys());
        BuildData.AddTo(mission.AddHolder("Build"));
    }

    public override void AddTo(ScreenTour tour)
    {
        var texts = tour.Get<ILocalizationManager>();
        RewardItem[] rewards = [new() { Icon = "wares/tallies", Amount = 2500, IsPlural = true }, new() { Icon = "wares/sea_glass", Amount = 5, IsPlural = true }];
        Add("map", _ => { });
        Add("map-quest", view => view.ShowInfoPanel(new QuestRewardMapInfo(Name(), "parcel", About(), rewards)));
        Add("map-running-quest", view =>
        {
            view.ShowInfoPanel(new RaceQuestInfo(Name(), "race", About(), rewards, [240, 210, 185], 2));
            // Has to follow ShowInfoPanel, because the active panel is taken here as not null.
            view.ActiveMapInfoPanel!.ViewQuestButtons(hasQuest: true);
        });
        // The Missing text is not empty, so this card hides its start button and shows the reason
        // instead.
        Add("map-fight", view => view.ShowInfoPanel(new FarmQuestInfo(Name(), "enemy", About(), rewards, [240, 210, 185], 1, WeaponTier.T3,
            Missing: $"{texts.Translate(new("QuestNeedsForm"), [Name()])}\n{texts.Translate(new("Shop/FromLevel"), [21])}")));
        // The default date does no harm: the panel reads the last collection only for a bought
        // house.
        Add("map-house", view => view.ShowInfoPanel(new PropertyMapInfo(Name(), "houses/farm", About(), 1200, 8, IsBought: false, 45_000, default)));
        Add("map-own-house", view =>
        {
            view.SetAdsButtonStatus(true);
            // Collected just now by the calendar that the panel also reads, so almost the whole
            // period is still to run and the collect button is off.
            view.ShowInfoPanel(new PropertyMapInfo(Name(), "houses/farm", About(), 1200, 8, IsBought: true, 45_000,
                view.World.Calendar.GetUtcNow().UtcDateTime));
        });
        Add("map-date", view =>
        {
            view.SetDateButtonEnabled(true);
            view.SetRelationshipPoints(40, 100);
        });
        Add("map-metro", view => view.ChangeActiveStateOfMetroPanel(true));
        Add("map-metro-chosen", view =>
        {
            view.ChangeActiveStateOfMetroPanel(true);
            view.ShowStation(Name());
        });

        string Name() => texts.Translate("Main1/1");

        string About() => texts.Translate("About Main1/1");

        void Add(string stop, Action<MapView> show) => tour.Add(stop, () =>
        {
            var view = tour.Get<MapView>();
            view.Open();
            // Needed because the metro stops turn this panel on, and it would otherwise stay over
            // the stops that follow.
            view.ChangeActiveStateOfMetroPanel(false);
            foreach (var filter in view.Object.AllBelow<ItemLook>(withInactive: true)) filter.Object.IsActive = true;
            show(view);
        });
    }
}
