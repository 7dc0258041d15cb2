using Halyard.Engine.Interface;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Global.Notices;

public enum GameNotificationPriority { Minor = 0, Standard = 1, Major = 2 }

/// <summary>Animation on the flag of a notice.</summary>
public enum NotificationEffectType { None = -1, GemEffect = 10, ChallengeRewardEffect = 20 }

/// <summary>
/// An entry of the notification strip. Copies share their <see cref="ViewParams"/>, so an owner that updates it in every frame can keep one notice
/// and change its bar or timer without allocating.
/// </summary>
public struct GameNotification
{
    public const int NoId = -1;
    public const string StandardButtonText = "GET";

    /// <param name="backgroundIcon">Colour of the flag: see <see cref="IGameNotificationsManager.GetNotificationBackgroundIcon"/>.</param>
    /// <param name="icon">Name of the icon on the flag.</param>
    /// <param name="contextType">A notice of the scene is dropped with its mission.</param>
    public GameNotification(Colour? backgroundIcon, string? icon, LocalizationManager.String name, LocalizationManager.String text = default,
        LocalizationManager.String progress = default, EventContextType contextType = EventContextType.Scene, Action? removeCallback = null,
        NotificationEffectType effectType = NotificationEffectType.None)
    {
        ViewParams = new() { BackgroundIcon = backgroundIcon, Icon = icon, EffectType = effectType };
        (LocalName, LocalText, ProgressText, ContextType, RemoveCallback) = (name, text, progress, contextType, removeCallback);
    }

    public ViewParameters ViewParams { get; }

    public int Id { get; set; } = NoId;

    public GameNotificationPriority Priority { get; set; }

    public Action? RemoveCallback { get; set; }

    public bool RemoveAfterButtonClick { get; set; } = true;

    public EventContextType ContextType { get; }

    /// <summary>Unscaled time of its last registration.</summary>
    public double LastUpdateTime { get; internal set; }

    /// <summary>The title. Arguments are compared by reference: new values need a new array.</summary>
    public LocalizationManager.String LocalName { get; set; }

    public LocalizationManager.String LocalText { get; set; }

    public LocalizationManager.String ProgressText { get; set; }

    /// <summary>Whether the view parameters hold the translation of its present texts.</summary>
    public readonly bool HasTranslate => ViewParams.TranslatedFrom == (LocalName, LocalText, ProgressText, ViewParams.Button.ButtonTextKey);

    public readonly void Translate(ILocalizationManager localizationManager)
    {
        ViewParams.ShortMessage = TextOrKey(LocalName, localizationManager);
        ViewParams.Text = TextOrKey(LocalText, localizationManager);
        ViewParams.Button.ButtonText = localizationManager.Translate(ViewParams.Button.ButtonTextKey);
        ViewParams.ProgressText = localizationManager.Translate(ProgressText);
        ViewParams.TranslatedFrom = (LocalName, LocalText, ProgressText, ViewParams.Button.ButtonTextKey);
    }

    private static string TextOrKey(LocalizationManager.String text, ILocalizationManager localizationManager)
        => localizationManager.Translate(text) is { Length: > 0 } translated ? translated : text.Key?.ToString() ?? "";

    /// <summary>Contents of the strip that shows a notice.</summary>
    public sealed class ViewParameters
    {
        public Colour? BackgroundIcon { get; set; }

        public string? Icon { get; set; }

        public string ShortMessage { get; set; } = "";

        public string Text { get; set; } = "";

        /// <summary>Whether the text says what to do: it is then the large line, which stays, and the title goes after a moment.</summary>
        public bool IsTask { get; set; }

        /// <summary>Whether its button leads to an advert.</summary>
        public bool IsAdvert { get; set; }

        /// <summary>Whether newer notices of its priority wait beside it: in a fight one watches the enemy's health.</summary>
        public bool StaysInFront { get; set; }

        /// <summary>Whether it stays open because the player has not had time to read it.</summary>
        public bool IsUnread { get; set; }

        /// <summary>Game time from which on only what is needed is shown; none until it was seen, and again when the player selects it.</summary>
        public double? FoldsAt { get; set; }

        /// <summary>Seconds of game time for which it has been on the screen.</summary>
        public double SecondsShown { get; set; }

        /// <summary>Whether it has been told for long enough. From then on only the screen to which it leads shows what waits there.</summary>
        public bool IsPutBy { get; set; }

        /// <summary>Whether it is among the first to be dropped when the strip is full.</summary>
        public bool CanSwipeRemove { get; set; }

        public string ProgressText { get; set; } = "";

        public string TimerText { get; set; } = "";

        public NotificationSlider Slider { get; } = new();

        public NotificationButton Button { get; } = new();

        public HealButton HealButton { get; } = new();

        public NotificationEffectType EffectType { get; set; } = NotificationEffectType.None;

        /// <summary>Whether accepting the notice does something.</summary>
        public bool HasButton => Button.ButtonClickAction != null || HealButton.ButtonClickAction != null;

        internal (LocalizationManager.String, LocalizationManager.String, LocalizationManager.String, string)? TranslatedFrom { get; set; }
    }
}

public sealed class NotificationSlider
{
    public bool Enabled { get; set; }

    /// <summary>Text key of whose it is, where the notice does not say so.</summary>
    public string Name { get; set; } = "";

    public float Value { get; set; }

    public float MaxValue { get; set; }

    public Colour SliderColor { get; set; } = Palette.Red;
}

/// <summary>The notice's button, shown only where it has an action.</summary>
public sealed class NotificationButton
{
    public Action? ButtonClickAction { get; set; }

    public string ButtonTextKey { get; set; } = GameNotification.StandardButtonText;

    public string ButtonText { get; set; } = "";
}

/// <summary>The notice's healing button, shown only where it has an action.</summary>
public sealed class HealButton
{
    public Action? ButtonClickAction { get; set; }
}
