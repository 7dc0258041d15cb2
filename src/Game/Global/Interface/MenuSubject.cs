/*
 * Puts together the menu part of the game: services, camera, screens, dialogs and the loading
 * screen. The overloads of AddTo serve three purposes. The first adds the objects to the running
 * game, the second has the icon names checked, and the third registers named steps that each bring
 * one screen or dialog into view. A screen added to the game therefore usually needs a step in the
 * tour as well. The objects find each other by injection and not through this class, which keeps
 * no references to them.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Common.UICamera;
using Halyard.Game.Content;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Customization;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.News;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Interface.Skills;
using Halyard.Game.Global.Light;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Statistics;

namespace Halyard.Game.Global.Interface;

/// <summary>The main menu with its options, skills, statistics and news, its dialogs, its camera and the loading screen.</summary>
internal sealed class MenuSubject : Subject
{
    /// <summary>Sorting order of the loading screen, above the menus.</summary>
    private const int LoadingOrder = 200;

    private static readonly NewFeaturesData News = new("0.1",
    [
        new("The whole city", "About the whole city", "map", "", "map", Palette.Blue),
        new("The Line", "About the Line", "hook", "", "hook", Palette.Teal) { After = "MainPrologie/1" },
        new("Radio stations", "About radio stations", "radio", "", "radio", Palette.Red),
    ]);

    /// <summary>
    /// Services come first, then the screens, and then the overlays on the canvas they share. The
    /// loading screen gets a canvas of its own.
    /// </summary>
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new PatchNoteManager { NewFeaturesContainer = News });
        game.Services.Add(new AnnouncementManager());
        game.Services.Add(new TroubleNotice());
        game.Services.Add(new LostGamepadPause());
        game.Services.Add(new MenuMusic());
        AddMenuCamera(game.Services);
        BodyPreview.AddTo(game.Services);
        AddScreens(game.Screens);
        AddOverlays(game.Canvas);
        // A canvas of its own with the higher order lets it cover the menus and dialogs, whatever
        // is open when loading begins.
        LoadingView.AddTo(game.AddCanvas("LoadingCanvas", LoadingOrder));
    }

    public override void AddTo(ContentAudit audit) => NamedIcons.Check(audit);

    /// <summary>
    /// Most steps are closures that fetch their view only when they are run. What stands outside
    /// them, such as the statistics below, happens once, while the tour is being set up.
    /// </summary>
    public override void AddTo(ScreenTour tour)
    {
        var texts = tour.Get<ILocalizationManager>();
        var statistics = tour.Get<IGameStatisticsManager>();
        // Invented figures, so that the statistics screen has a distance and a favourite car to
        // show.
        statistics.SendSimpleEvent(GameStatisticsType.Walking, 12_400f);
        statistics.SendEventWithID(GameStatisticsType.FavoriteCar, "Vehicle/Car/Taxi", 1);

        tour.Add("menu", () => tour.Get<IMainUIView>().Open());
        tour.Add("menu-in-quest", () =>
        {
            // The menu must be opened first. Its controller sets the quest buttons from the real
            // state on opening and would undo the call that follows.
            tour.Get<IMainUIView>().Open();
            tour.Get<IMainUIView>().ViewQuestButtons(true);
        });
        // Each word gives two names: "Picture" becomes the step "options-picture" and the tab
        // "PictureTab".
        foreach (string tab in (string[])["Game", "Picture", "Sound", "Controls", "Keys"])
            tour.Add("options-" + tab.ToLowerInvariant(), () => tour.Get<IOptionsUIView>().Open(), tab + "Tab");
        tour.Add("skills", () => tour.Get<ISkillView>().Open());
        // The categories come from the controller, so a new one gets its step without a change
        // here.
        foreach (var category in tour.Get<ISkillUIController>().Categories)
            tour.Add("skills-" + category, () => tour.Get<ISkillView>().Open(), category.ToString());
        tour.Add("statistics", () => tour.Get<IGameStatisticsView>().Open());
        tour.Add("info", () => tour.Get<IInfoView>().Open());
        tour.Add("patch-notes", () => tour.Get<IPatchNoteView>().Open());
        tour.Add("patch-notes-2", () => tour.Get<IPatchNoteView>().Open(), "Tab 1");
        tour.Add("customization", () => tour.Get<ICustomizationUIView>().Open());
        // This step and the next two only bring up the question. Nothing is quit, restarted or
        // aborted unless someone answers it.
        tour.AddOverMenu("quit", () => tour.Get<IMainUIController>().Exit());
        tour.AddOverMenu("restart", () => tour.Get<IMainUIController>().RestartCurrentQuest());
        tour.AddOverMenu("abort", () => tour.Get<IMainUIController>().AbortCurrentQuest());
        tour.AddOverMenu("arena", () => tour.Get<IAnnouncementView>().OpenAndShowBonus(true));
        tour.AddOverMenu("message", () => tour.Get<IMessageView>().OpenWithMessage(texts.Translate("About the Drydock")));
        tour.AddOverMenu("save-unreadable", () => tour.Get<IMessageView>().OpenWithMessage(
            texts.Translate(new LocalizationManager.String("SaveUnreadable", ["/home/ivo/.local/share/Halyard"]))));
        tour.AddOverMenu("wait", () => tour.Get<IShopBlackScreenView>().Open());
        for (int i = 1; i <= 5; i++)
        {
            // The text and the percentage are worked out here and not in the closure. All closures
            // of a for loop share one i, which is 6 when the loop has ended; these two are new in
            // each round.
            string hint = $"Hint{i}";
            // Gives 16, 32, 48, 64 and 80, so each picture shows the bar at a different length.
            int percent = i * 16;
            tour.Add($"loading-{i}", () =>
            {
                // The toolbar may still be open from an earlier step and doesn't belong on the
                // loading screen.
                tour.Get<IMenuToolbarView>().Close();
                var loading = tour.Get<ILoadingView>();
                loading.Open();
                loading.SetContent(texts.Translate("Weapon/Rifle/TF9"), texts.Translate("About Weapon/Rifle/TF9"));
                loading.SetHint(texts.Translate(hint));
                loading.SetLoadingPercent(percent);
            });
        }
    }

    private static void AddScreens(SceneObject screens)
    {
        // The controller sits on the same object as its view. The other screens are added by their
        // own AddTo alone.
        MainUIView.AddTo(screens).Object.Add(new MainUIController());
        OptionsUIView.AddTo(screens);
        SkillView.AddTo(screens);
        InfoView.AddTo(screens);
        PatchNoteView.AddTo(screens);
        GameStatisticsView.AddTo(screens);
        CustomizationUIView.AddTo(screens);
    }

    /// <summary>
    /// These lie on the canvas itself and not among the screens, since they appear together with
    /// whichever screen is open.
    /// </summary>
    private static void AddOverlays(SceneObject canvas)
    {
        MenuToolbarView.AddTo(canvas);
        YesNoView.AddTo(canvas, "Dialog", new YesNoView());
        MessageView.AddTo(canvas);
        ShopBlackScreenView.AddTo(canvas);
        AnnouncementView.AddTo(canvas);
    }

    /// <summary>
    /// Makes one camera and one lamp for the menus and hands each to the manager that looks after
    /// it.
    /// </summary>
    private static void AddMenuCamera(SceneObject services)
    {
        var camera = services.AddChild("MenuCamera");
        services.Add(new UICameraManager { UICamera = camera.Add(new Eye { FieldOfView = 40 }) });
        // A little above the eye, as a photographer would hold it.
        var light = camera.AddChild("MenuLight");
        // Relative to the camera, whose child the light is, so it keeps this place when the camera
        // moves.
        light.Transform.LocalPosition = new(0, 0.9f, 0.4f);
        // Red is strongest and blue weakest, which makes the light warm.
        services.Add(new LightManager { MenuLight = light.Add(new Lamp { Colour = new(9, 8.2f, 7.2f), Reach = 7 }) });
    }
}
