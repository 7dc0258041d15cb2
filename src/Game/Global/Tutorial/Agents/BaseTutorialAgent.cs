using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Tutorial.Agents;

/// <summary>A control that a lesson can wait for. It is below a view, and its step is shown while that view has the focus.</summary>
public abstract class BaseTutorialAgent(string agentKey) : Component, IFocusHandler, IPostResolved, ISubBean
{
    [Inject] private ITutorialManager tutorialManager = null!;

    /// <summary>Key of the element in content/keys/TutorialUIElements.txt.</summary>
    public string AgentKey => agentKey;

    /// <summary>Whether the running step waits for it.</summary>
    public bool IsActive { get; private set; }

    public bool IsInFocus { get; private set; }

    /// <summary>Whether what its step asks for is done, such as that a screen is open: the step ends, and nobody is led back to it.</summary>
    public virtual bool IsDone => false;

    /// <summary>Whether the player is where it can be used. Else he is led back to the step that brings him there.</summary>
    public virtual bool IsWithinReach => IsInFocus;

    /// <summary>Whether the player can use its hint right now. Else the hint stays away.</summary>
    public virtual bool IsHintDue => true;

    /// <summary>The control that the overlay highlights; null for a key that is pressed in play.</summary>
    public virtual Control? Control => null;

    public virtual void PostResolved() => tutorialManager.TutorialAgentResolved(this);

    public void OnFocus() => IsInFocus = true;

    public void OnFocusLost() => IsInFocus = false;

    public virtual void ActivateAgent() => IsActive = true;

    public virtual void DisableAgent() => IsActive = false;

    /// <summary>Called once a frame while it is active, also in a pause.</summary>
    public virtual void UpdateProcess()
    {
        if (IsDone) AgentProcessed();
    }

    protected void AgentProcessed()
    {
        if (IsActive) tutorialManager.TutorialAgentProcessed(this);
    }
}

/// <summary>An agent that only shows its hint: a quest or a skip ends the step.</summary>
public sealed class SimpleHintTutorialAgent(string agentKey) : BaseTutorialAgent(agentKey);
