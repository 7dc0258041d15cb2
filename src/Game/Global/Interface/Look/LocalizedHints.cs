/*
 * Keeps the HintBar on the same object filled with translated copies of Hints. PostResolved fills
 * it first, once the managers are injected; after that, setting Hints or a change of language
 * fills it again through Update. Separately, OnFrame polls the next and previous keys and hands
 * the step to the first hint that has a Turn.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>
/// Translates the texts of a hint bar, lets a click on "back" do what the key does, and changes pages while nothing lies over the screen.
/// </summary>
public sealed class LocalizedHints : Component, IPostResolved, ISubBean
{
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IBackButtonManager backButtonManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    private bool isReady;

    /// <summary>The hints, with keys of the text files.</summary>
    public required IReadOnlyList<Hint> Hints
    {
        get;
        set
        {
            field = value;
            // Before injection there is no localizationManager to translate with, so the value is
            // only stored and PostResolved shows it.
            if (isReady) Update(default);
        }
    } = [];

    public void PostResolved()
    {
        isReady = true;
        Update(default);
        localizationManager.AddListener<LanguageChangedEvent>(Update, EventContextType.Global);
    }

    /// <summary>Injects itself where the bar was created after its context had started.</summary>
    protected override void OnCreate()
    {
        var live = World.Companion<LiveContexts>();
        // The check of isReady keeps a bar that is already resolved from being injected and
        // subscribed a second time.
        if (!isReady && live.Find<ILocalizationManager>() != null) live.Nearest!.InjectDependenciesTo(this).PostResolved();
    }

    protected override void OnFrame()
    {
        int by = World.Interface.WasPressed(InterfaceKey.Next) ? 1 : World.Interface.WasPressed(InterfaceKey.Previous) ? -1 : 0;
        // With no modal scope, Modal ?? scope yields the bar's own scope and the keys pass; a
        // modal scope other than that one blocks them.
        if (by == 0 || Object.FindUpwards<FocusScope>() is not { IsOpen: true } scope || (World.Interface.Focus.Modal ?? scope) != scope) return;
        if (Hints.FirstOrDefault(static hint => hint.Turn != null)?.Turn is not { } turn) return;
        soundManager.PlayOneShotUI(SoundType.MenuTabSelect);
        turn(by);
    }

    protected override void OnDestroy()
    {
        if (isReady) localizationManager.RemoveListener<LanguageChangedEvent>(Update, EventContextType.Global);
    }

    private void Update(LanguageChangedEventParameters parameters) => Object.Get<HintBar>().Hints = [.. Hints.Select(Translate)];

    private Hint Translate(Hint hint)
    {
        // A hint's own action comes first, wrapped in Click for its sound. A Back hint without one
        // gets the back button manager, and others stay without an action.
        Action? action = hint.Action != null ? Click : hint.Key == InterfaceKey.Back ? backButtonManager.BackButtonClicked : null;
        return hint with { Does = localizationManager.Translate(hint.Does), Action = action };

        void Click()
        {
            soundManager.PlayOneShotUI(hint.Turn != null ? SoundType.MenuTabSelect : SoundType.ButtonClick);
            hint.Action!();
        }
    }
}
