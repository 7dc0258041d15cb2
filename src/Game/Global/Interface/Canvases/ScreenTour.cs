using Halyard.Engine;
using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Customization;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.News;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Interface.Skills;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>
/// Brings up every screen of the menus, one after another, as a player may find it. Whoever changes a screen or a text looks at them
/// all; the build checks that nothing is cut off in any language.
/// </summary>
public sealed class ScreenTour
{
    private readonly World world;
    private readonly GlobalContext context;
    private readonly List<(string Name, Action Open)> stops = [];

    public ScreenTour(World world)
    {
        this.world = world;
        using var visit = world.Enter();
        context = GlobalContext.Instance;
        var storage = Get<IStorageManager>();
        (storage.Money, storage.Gems, storage.SkillPoints, storage.Lvl) = (9450, 85, 7, 12);

        var statistics = Get<IGameStatisticsManager>();
        statistics.SendSimpleEvent(GameStatisticsType.Walking, 12_400f);
        statistics.SendEventWithID(GameStatisticsType.FavoriteCar, "Vehicle/Car/Taxi", 1);

        Add("menu", () => Get<IMainUIView>().Open());
        Add("menu-in-quest", () =>
        {
            Get<IMainUIView>().Open();
            Get<IMainUIView>().ViewQuestButtons(true);
        });
        foreach (string tab in (string[])["Game", "Language", "Picture", "Sound", "Controls", "Keys"])
            Add("options-" + tab.ToLowerInvariant(), () => Get<IOptionsUIView>().Open(), tab + "Tab");
        Add("skills", () => Get<ISkillView>().Open());
        foreach (var category in Get<ISkillUIController>().Categories)
            Add("skills-" + category, () => Get<ISkillView>().Open(), category.ToString());
        Add("statistics", () => Get<IGameStatisticsView>().Open());
        Add("info", () => Get<IInfoView>().Open());
        Add("patch-notes", () => Get<IPatchNoteView>().Open());
        Add("patch-notes-2", () => Get<IPatchNoteView>().Open(), "Tab 1");
        Add("customization", () =>
        {
            Get<CustomizationUIController>().IsNeedCustomization = true;
            Get<ICustomizationUIView>().Open();
        });
        AddOverMenu("quit", () => Get<IMainUIController>().Exit());
        AddOverMenu("restart", () => Get<IMainUIController>().RestartCurrentQuest());
        AddOverMenu("abort", () => Get<IMainUIController>().AbortCurrentQuest());
        AddOverMenu("arena", () => Get<IAnnouncementView>().OpenAndShowBonus(true));
        AddOverMenu("message", () => Get<IMessageView>().OpenWithMessage(Get<ILocalizationManager>().Translate("About the Drydock")));
        AddOverMenu("wait", () => Get<IShopBlackScreenView>().Open());
        for (int i = 1; i <= 5; i++)
        {
            string hint = $"Hint{i}";
            int percent = i * 16;
            Add($"loading-{i}", () =>
            {
                Get<IMenuToolbarView>().Close();
                var loading = Get<ILoadingView>();
                loading.Open();
                loading.SetContent(Get<ILocalizationManager>().Translate("Weapon/Rifle/TF9"), Get<ILocalizationManager>().Translate("About Weapon/Rifle/TF9"));
                loading.SetHint(Get<ILocalizationManager>().Translate(hint));
                loading.SetLoadingPercent(percent);
            });
        }
    }

    public IEnumerable<string> Names => stops.Select(stop => stop.Name);

    public IReadOnlyList<LanguageType> Languages => Get<ILocalizationManager>().GetAvailableLanguages();

    public IReadOnlyCollection<string> MissingTexts => Get<LocalizationManager>().MissingKeys;

    public void Speak(LanguageType language)
    {
        using var visit = world.Enter();
        Get<ILocalizationManager>().ChangeLanguage(language);
    }

    /// <summary>Closes everything else, opens the screen and lets it come to rest.</summary>
    public void Go(string name)
    {
        using (world.Enter())
        {
            Get<ILoadingView>().Close();
            Get<Views.IPanelManager>().CloseAllPanels();
            Get<IMenuToolbarView>().Open();
            stops.Find(stop => stop.Name == name).Open();
        }
        Rest();
    }

    /// <summary>Goes down the controls of the open sheet, since each may have something to say.</summary>
    public void WalkDown(Action look)
    {
        const int most = 8;
        using var visit = world.Enter();
        world.Interface.Focus.Move(InterfaceKey.Right);
        for (int i = 0; i < most; i++)
        {
            world.Frame(1 / 60.0);
            look();
            world.Interface.Focus.Move(InterfaceKey.Down);
        }
    }

    /// <summary>Long enough for everything that moves to arrive.</summary>
    private void Rest()
    {
        for (int i = 0; i < 12; i++) world.Frame(0.08);
    }

    private void AddOverMenu(string name, Action open) => Add(name, () =>
    {
        Get<IMainUIView>().Open();
        open();
    });

    private T Get<T>() where T : class, IBean => context.GetBean<T>();

    /// <param name="name">For the picture's file.</param>
    /// <param name="open">Opens the screen.</param>
    /// <param name="choice">Object name of a control to go to then.</param>
    private void Add(string name, Action open, string? choice = null) => stops.Add((name, () =>
    {
        open();
        if (choice == null) return;
        world.Interface.Arrange();
        world.Interface.Find(choice)?.TakeFocus();
    }));
}
