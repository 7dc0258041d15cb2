using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Tutorial.Agents;

/// <summary>Done when the button on its object is pressed, by whatever device.</summary>
public sealed class ClickTutorialAgent(string agentKey) : BaseTutorialAgent(agentKey)
{
    /// <summary>The button is there only while its step runs.</summary>
    public bool OnlyTutorialButton { get; init; }

    /// <summary>The button is pushed once as its step begins, so that a list shows its entry.</summary>
    public bool SetFirstOnScrollrect { get; init; }

    public override Control Control => Button;

    private PushButton Button => Object.Get<PushButton>();

    public override void PostResolved()
    {
        base.PostResolved();
        Button.Used += AgentProcessed;
    }

    public override void ActivateAgent()
    {
        if (SetFirstOnScrollrect) Button.Push();
        base.ActivateAgent();
        if (OnlyTutorialButton) Object.IsActive = true;
    }

    public override void DisableAgent()
    {
        base.DisableAgent();
        if (OnlyTutorialButton) Object.IsActive = false;
    }
}
