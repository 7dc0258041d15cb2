using System.Globalization;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Player.Experience;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Shows the hero's experience for a while after it has grown.</summary>
public sealed class PlayerExperienceSliderDisplay : Component, IPostResolved
{
    private const double ShownSeconds = 4;

    [Inject] private IExpManager expManager = null!;
    private ExperienceLook look = null!;
    private Visitor visitor = null!;

    public void PostResolved()
    {
        (look, visitor) = (Object.Get<ExperienceLook>(), Object.Get<Visitor>());
        expManager.AddListener<PlayerAddExpEvent>(ShowProgress, EventContextType.Scene);
    }

    private void ShowProgress(PlayerEventParameters news)
    {
        look.Level = expManager.GetCurrentLevel().ToString(CultureInfo.CurrentCulture);
        look.Share = news.ExpParameters.LevelProgress;
        visitor.Stay(ShownSeconds);
    }
}
