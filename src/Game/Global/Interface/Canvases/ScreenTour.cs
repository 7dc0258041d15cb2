using Halyard.Engine;
using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Services;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>
/// Opens every screen of the menus, one after another, with typical content. Whoever changes a screen or a text looks at them all; the build checks
/// that nothing is cut off in any language.
/// </summary>
public sealed class ScreenTour
{
    private const double ClearSeconds = 0.25;

    private readonly World world;
    private readonly GlobalContext context;
    private readonly List<(string Name, Action Open, Action? Close, double Seconds)> stops = [];
    private Action? closeLast;

    internal ScreenTour(World world, IEnumerable<Subject> subjects)
    {
        this.world = world;
        using var visit = world.Enter();
        context = GlobalContext.Instance;
        var storage = Get<IStorageManager>();
        (storage.Money, storage.Gems, storage.SkillPoints, storage.Lvl) = (9450, 85, 7, 12);
        foreach (var subject in subjects) subject.AddTo(this);
    }

    /// <summary>Takes away what came over a screen unasked, as adverts do.</summary>
    internal Action? Clear { get; set; }

    internal LocalServices Services => world.Companion<LocalServices>();

    public IEnumerable<string> Names => stops.Select(stop => stop.Name);

    public IReadOnlyList<LanguageType> Languages => Get<ILocalizationManager>().GetAvailableLanguages();

    public IReadOnlyCollection<string> MissingTexts => Get<LocalizationManager>().MissingKeys;

    public void Speak(LanguageType language)
    {
        using var visit = world.Enter();
        Get<ILocalizationManager>().ChangeLanguage(language);
    }

    /// <summary>Closes everything else, opens the screen and waits for its animations.</summary>
    public void Go(string name)
    {
        var stop = stops.Find(known => known.Name == name);
        using (world.Enter())
        {
            closeLast?.Invoke();
            closeLast = stop.Close;
            Get<ILoadingView>().Close();
            Get<Views.IPanelManager>().CloseAllPanels();
            Get<IMenuToolbarView>().Open();
            stop.Open();
        }
        world.Run(stop.Seconds, framesPerSecond: 12);
        if (Clear == null || stop.Close != null) return;
        using (world.Enter()) Clear();
        world.Run(ClearSeconds, framesPerSecond: 12);
    }

    /// <summary>Focuses the controls of the open sheet one after another, since each may show a text.</summary>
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

    /// <summary>A stop for a pop-up, with the main menu behind it.</summary>
    internal void AddOverMenu(string name, Action open) => Add(name, () =>
    {
        Get<IMainUIView>().Open();
        open();
    });

    internal T Get<T>() where T : class, IBean => context.GetBean<T>();

    /// <summary>Adds a stop.</summary>
    /// <param name="name">For the picture's file.</param>
    /// <param name="open">Opens the screen.</param>
    /// <param name="choice">Object name of a control to go to then.</param>
    /// <param name="close">For what is no view of the menu's canvas and so does not close with the rest.</param>
    /// <param name="seconds">Until everything that moves has arrived.</param>
    internal void Add(string name, Action open, string? choice = null, Action? close = null, double seconds = 1) => stops.Add((name, () =>
    {
        open();
        if (choice == null) return;
        world.Interface.Arrange();
        world.Interface.Find(choice)?.TakeFocus();
    }, close, seconds));
}
