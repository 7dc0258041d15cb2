using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Tutorial.Agents;

namespace Halyard.Game.Global.Tutorial;

/// <summary>A lesson is over, played to its end or skipped.</summary>
public abstract class TutorialScenarioEndEvent : BaseEvent;

public readonly record struct TutorialEventParameters(string ScenarioName);

/// <summary>Runs lessons. The controls that take part are <see cref="BaseTutorialAgent"/>s, which report here.</summary>
public interface ITutorialManager : IBean, IEventController<TutorialScenarioEndEvent, TutorialEventParameters>
{
    /// <summary>The running step, if any.</summary>
    TutorialScenarioElement? CurrentElement { get; }

    void TutorialAgentResolved(BaseTutorialAgent agent);

    /// <summary>The agent's control was used.</summary>
    void TutorialAgentProcessed(BaseTutorialAgent agent);

    /// <summary>Ends the step that waits for this, and any before it.</summary>
    void ReleaseFromQuest(string scenarioElementIdentificator);

    /// <summary>Ends the running lesson, and returns to play.</summary>
    void SkipTutorial();

    /// <summary>Ends the tutorial of a new game, and goes to the city.</summary>
    void SkipGameTutorial();

    /// <summary>Starts a lesson in place of a running one; false for one that is unknown or switched off.</summary>
    bool RunCustomScenario(string scenarioName);

    /// <summary>From now on, the offer to skip comes after so many idle seconds and five more.</summary>
    void SetOffsetToSkipButton(float time);
}
