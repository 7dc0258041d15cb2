using System.Globalization;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Player.Experience;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Shows the hero's experience for a while after it has grown.</summary>
public sealed class PlayerExperienceSliderDisplay : Component, IPostResolved
{
    private const double ShownSeconds = 4, NewsSeconds = 6;

    [Inject] private IExpManager expManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    private ExperienceLook look = null!;
    private Visitor visitor = null!;
    private double newsEnd;

    public void PostResolved()
    {
        (look, visitor) = (Object.Get<ExperienceLook>(), Object.Get<Visitor>());
        expManager.AddListener<PlayerAddExpEvent>(ShowProgress, EventContextType.Scene);
        expManager.AddListener<PlayerLevelUpEvent>(ShowLevel, EventContextType.Scene);
    }

    protected override void OnFrame()
    {
        if (look.News.Length > 0 && Clock.UnscaledNow > newsEnd) look.News = "";
    }

    private void ShowProgress(PlayerEventParameters news)
    {
        look.Level = expManager.GetCurrentLevel().ToString(CultureInfo.CurrentCulture);
        look.Share = news.ExpParameters.LevelProgress;
        visitor.Stay(look.News.Length > 0 ? newsEnd - Clock.UnscaledNow + ShownSeconds : ShownSeconds);
    }

    private void ShowLevel(PlayerEventParameters news)
    {
        string text = localizationManager.Translate("LevelAndPoints");
        look.News = string.Format(CultureInfo.CurrentCulture, text, news.LevelParameters.NewLevel, storageManager.SkillPoints);
        newsEnd = Clock.UnscaledNow + NewsSeconds;
    }
}
