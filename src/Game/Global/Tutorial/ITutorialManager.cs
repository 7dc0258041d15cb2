using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Tutorial.Agents;

namespace Halyard.Game.Global.Tutorial;

/// <summary>Raised when a lesson has ended or was skipped.</summary>
public abstract class TutorialScenarioEndEvent : BaseEvent;

public readonly record struct TutorialEventParameters(string ScenarioName);

/// <summary>Runs lessons. The controls that take part are <see cref="BaseTutorialAgent"/>s, which report here.</summary>
public interface ITutorialManager : IBean, IEventController<TutorialScenarioEndEvent, TutorialEventParameters>
{
    /// <summary>The running step, if any.</summary>
    TutorialScenarioElement? CurrentElement { get; }

    void TutorialAgentResolved(BaseTutorialAgent agent);

    /// <summary>Called when the agent's control was used.</summary>
    void TutorialAgentProcessed(BaseTutorialAgent agent);

    /// <summary>Ends the step that waits for this release, and any before it.</summary>
    void ReleaseFromQuest(string scenarioElementIdentifier);

    /// <summary>Skips the running lesson, and returns to play.</summary>
    void SkipTutorial();

    /// <summary>Asks whether to skip only the running lesson, if there is one, or the whole tutorial.</summary>
    void AskWhatToSkip();

    /// <summary>Skips the tutorial of a new game, and goes to the city.</summary>
    void SkipGameTutorial();

    /// <summary>Starts a lesson in place of a running one; false for one that is unknown or switched off.</summary>
    bool RunCustomScenario(string scenarioName);

    /// <summary>Sets the idle time in seconds after which skipping is offered, plus five.</summary>
    void SetOffsetToSkipButton(float time);

    /// <summary>Counts the idle time anew. Called while the player fights or drives with the keys in his hands, and when he gets on in a quest.</summary>
    void PutOffSkip();
}
