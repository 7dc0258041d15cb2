/*
 * Takes the level at the start and compares it with the current one at each PlayerAddExpEvent. A
 * gain within the level shows the bar for some seconds, while one that reaches a new level hides
 * it.
 */
using System.Globalization;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Player.Experience;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Shows the hero's experience for a while after it has grown. A new level is told by the offer to spend its points.</summary>
public sealed class PlayerExperienceSliderDisplay : Component, IPostResolved
{
    private const double ShownSeconds = 4;

    [Inject] private IExpManager expManager = null!;
    private ExperienceLook look = null!;
    private Visitor visitor = null!;
    /// <summary>
    /// Level at the last news, by which the next one is judged.
    /// </summary>
    private int level;

    public void PostResolved()
    {
        (look, visitor, level) = (Object.Get<ExperienceLook>(), Object.Get<Visitor>(), expManager.GetCurrentLevel());
        expManager.AddListener<PlayerAddExpEvent>(ShowProgress, EventContextType.Scene);
    }

    private void ShowProgress(PlayerEventParameters news)
    {
        bool isNewLevel = expManager.GetCurrentLevel() != level;
        level = expManager.GetCurrentLevel();
        look.Level = level.ToString(CultureInfo.CurrentCulture);
        look.Share = news.ExpParameters.LevelProgress;
        // The look is already up to date here: after a step from 3 to 4 the line leaves, and the
        // next gain within 4 brings it back.
        if (isNewLevel) visitor.Leave();
        else visitor.Stay(ShownSeconds);
    }
}
