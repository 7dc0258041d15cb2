/*
 * Builds the scene that holds the game's services and the canvases of the menus and of loading.
 * Blueprint hands Build to the engine; Build creates the GlobalContext, fills one object with
 * services, has the two canvases made and lists all three objects with the context, which supplies
 * beans to injected fields. A new service belongs in AddServices, and a new menu screen in
 * AddMenuCanvas. The components find each other by injection, so hardly any of them is passed to
 * another here.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Cheat;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Common.Saving;
using Halyard.Game.Common.Threads;
using Halyard.Game.Common.Timing;
using Halyard.Game.Common.UICamera;
using Halyard.Game.Content;
using Halyard.Game.Content.Buffs;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Assets;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Customization;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.News;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Interface.Skills;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Light;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.NetworkResources;
using Halyard.Game.Global.Performance;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.RemoteConfig;
using Halyard.Game.Global.Requests;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.StandIns;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>What lives as long as the game: its services and the canvas of the menus.</summary>
public static class GlobalScene
{
    public const string Name = "Global";

    /// <summary>Menus lie above what is seen in play.</summary>
    private const int MenuOrder = 100, LoadingOrder = 200;

    /// <summary>
    /// Goes to PatchNoteManager in AddServices.
    /// </summary>
    private static readonly NewFeaturesData News = new("0.1",
    [
        new("The whole city", "About the whole city", "map", "", "map", Palette.Blue),
        new("The Line", "About the Line", "hook", "", "hook", Palette.Teal),
        new("Two radio stations", "About two radio stations", "radio", "", "radio", Palette.Red),
    ]);

    /// <summary>
    /// Goes to StorageManager as its DefaultEquips. The number is the amount, such as 1500 of Money
    /// or 60 of the ammunition. Skin, fist and pistol are marked NeedEquip, but only skin and fist
    /// are SetDefault as well.
    /// </summary>
    private static readonly DefaultEquip[] FirstBelongings =
    [
        new(CurrencyInfo.Money, 1500), new(CurrencyInfo.Gems, 20), new(CurrencyInfo.SkillPoints, 2), new(CurrencyInfo.Level, 1),
        new("Clothes/Default/DefaultSkin", 1, NeedEquip: true, SetDefault: true), new("Weapon/Melee/Fist", 1, NeedEquip: true, SetDefault: true),
        new("Weapon/Pistol/Pistol9mm", 1, NeedEquip: true), new("Ammo/9mm", 60),
    ];

    /// <summary>
    /// Each read makes a new blueprint. Nothing is built until Build is called with a scene.
    /// </summary>
    public static SceneBlueprint Blueprint => new(Name, Build);

    /// <summary>
    /// The services object is filled before it is listed, and both canvas methods return a finished
    /// object, so the context is given each of the three with its components in place.
    /// </summary>
    private static void Build(Scene scene)
    {
        var context = scene.AddObject("GlobalContext").Add(new GlobalContext());
        var services = scene.AddObject("Services");
        AddServices(services);
        AddStandIns(services);
        context.SingletonBeanPresetObjects.Add(services);
        context.SingletonBeanPresetObjects.Add(AddMenuCanvas(scene));
        context.SingletonBeanPresetObjects.Add(AddLoadingCanvas(scene));
    }

    /// <summary>
    /// Puts the services side by side on one object. Those with an initializer get their settings
    /// here, and the others are created with their defaults.
    /// </summary>
    private static void AddServices(SceneObject services)
    {
        services.Add(new DatabaseManager());
        services.Add(new LocalizationManager());
        services.Add(new SerializationKeyBuilder { Prefix = "Halyard/", Postfix = "Keys" });
        services.Add(new CryptographyManager());
        services.Add(new PreferenceVersionManager());
        services.Add(new PreferenceManager());
        services.Add(new StorageManager { DefaultEquips = FirstBelongings });
        services.Add(new RentManager());
        services.Add(new GameStatisticsManager());
        services.Add(new NetworkResourcesManager());
        services.Add(new ScenesDatabase());
        services.Add(new LoadSceneManager());
        services.Add(new GameModeManager());
        services.Add(new GameConditionManager());
        services.Add(new LoadAssetManager());
        services.Add(new LoadingUIController());
        // Builds its own part on the object instead of being added as a plain component.
        LoadingPreview.AddTo(services);
        services.Add(new QualityManager { DefaultConfigIndex = 2 });
        services.Add(new CheatManager());
        services.Add(new CanvasManager());
        services.Add(new BackButtonManager());
        services.Add(new TimeScaleManager());
        services.Add(new TimeManager());
        services.Add(new RemoteServicesManager());
        services.Add(new LocalConfigSource());
        services.Add(new RemoteConfigManager());
        services.Add(new RequestManager());
        services.Add(new RuntimeGeneratorID());
        services.Add(new MainThreadExecutor());
        services.Add(new ExternalThreadExecuter());
        services.Add(new JSONSerializer());
        services.Add(new GlobalFactManager());
        services.Add(new PoolManager());
        services.Add(new StatsManager());
        services.Add(new BuffManager());
        services.Add(new SoundManager());
        services.Add(new ChannelManager());
        services.Add(new PatchNoteManager { NewFeaturesContainer = News });
        services.Add(new AnnouncementManager());
        AddMenuCamera(services);
    }

    /// <summary>
    /// The managers sit on the services object itself, while the eye and the lamp they refer to get
    /// objects of their own, because each needs its own transform.
    /// </summary>
    private static void AddMenuCamera(SceneObject services)
    {
        var camera = services.AddChild("MenuCamera");
        services.Add(new UICameraManager { UICamera = camera.Add(new Eye { FieldOfView = 40 }) });
        // A little above the eye, as a photographer would hold it.
        var light = camera.AddChild("MenuLight");
        // Relative to the camera, since the light is its child: it keeps this offset wherever the
        // camera is moved.
        light.Transform.LocalPosition = new(0, 0.9f, 0.4f);
        // Red is strongest and blue weakest, which makes the light slightly warm.
        services.Add(new LightManager { MenuLight = light.Add(new Lamp { Colour = new(9, 8.2f, 7.2f), Reach = 7 }) });
    }

    /// <summary>
    /// Adds to the same object as AddServices, so the context reaches these components in the same
    /// way. AddMenuCanvas builds no screen for subjects such as the map, the shop or the
    /// achievements; their components are added here instead.
    /// </summary>
    private static void AddStandIns(SceneObject services)
    {
        services.Add(new NoAdverts());
        services.Add(new NoTutorial());
        services.Add(new SmallWardrobe());
        services.Add(new NoAnalytics());
        services.Add(new RememberedVehicleControls());
        services.Add(new NoMap());
        services.Add(new NoNotices());
        services.Add(new NoQuestList());
        services.Add(new NoDailyTasks());
        services.Add(new NoDailyRewards());
        services.Add(new NoAchievements());
        services.Add(new NoCasino());
        services.Add(new NoCraft());
        services.Add(new NoStore());
        services.Add(new NoExchange());
        services.Add(new NoShop());
    }

    /// <summary>
    /// Lies above the menus, as its order of 200 exceeds their 100. It has no PanelManager of its
    /// own, and ScreenTour accordingly closes the loading view with a separate call besides
    /// CloseAllPanels.
    /// </summary>
    private static SceneObject AddLoadingCanvas(Scene scene)
    {
        var canvas = scene.AddObject("LoadingCanvas");
        canvas.Add(new Rectangle());
        canvas.Add(new Canvas { Order = LoadingOrder });
        LoadingView.AddTo(canvas);
        return canvas;
    }

    /// <summary>
    /// The canvas is added straight to the scene and must stay a root object, because GlobalCanvas
    /// throws in PostResolved if it has a parent.
    /// </summary>
    private static SceneObject AddMenuCanvas(Scene scene)
    {
        var canvas = scene.AddObject("MenuCanvas");
        canvas.Add(new Rectangle());
        // Kept for GlobalCanvas below, which enables and disables this component to show and hide
        // the menus.
        var drawing = canvas.Add(new Canvas { Order = MenuOrder });
        canvas.Add(new PanelManager());
        // The controller is added to the object of the view that AddTo returns.
        // CustomizationUIView, by contrast, adds its controller within its own AddTo.
        MainUIView.AddTo(canvas).Object.Add(new MainUIController());
        OptionsUIView.AddTo(canvas);
        SkillView.AddTo(canvas);
        InfoView.AddTo(canvas);
        PatchNoteView.AddTo(canvas);
        GameStatisticsView.AddTo(canvas);
        CustomizationUIView.AddTo(canvas);
        MenuToolbarView.AddTo(canvas);
        // Name and view are passed in because the same layout also serves MissionCanvas, which
        // gives it a SceneYesNoView.
        YesNoView.AddTo(canvas, "Dialog", new YesNoView());
        MessageView.AddTo(canvas);
        ShopBlackScreenView.AddTo(canvas);
        AnnouncementView.AddTo(canvas);
        canvas.Add(new GlobalCanvas { CanvasComponent = drawing, WaitingPanel = TimedGifAnimator.AddPanelTo(canvas) });
        return canvas;
    }
}
