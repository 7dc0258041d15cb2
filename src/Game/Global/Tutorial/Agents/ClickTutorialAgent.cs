using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Tutorial.Agents;

/// <summary>
/// An agent that waits for a click on a button. The step ends after the button's own action, on whose effect the next one may count.
/// </summary>
public sealed class ClickTutorialAgent(string agentKey) : BaseTutorialAgent(agentKey)
{
    private PushButton? watched;
    private bool wasUsed;

    /// <summary>Finds the button among the rows of a list, which come and go. By default it is the one on the agent's own object.</summary>
    public Func<PushButton?>? Row { get; init; }

    /// <summary>Whether the button exists only while its step runs.</summary>
    public bool OnlyTutorialButton { get; init; }

    /// <summary>Whether the button is clicked once when its step starts, so that a list shows its entry.</summary>
    public bool SetFirstOnScrollrect { get; init; }

    /// <summary>Whether the player has got to where the button leads in another way.</summary>
    public Func<bool>? IsNeedless { get; init; }

    public override bool IsDone => wasUsed || IsNeedless?.Invoke() == true;

    public override Control? Control => watched;

    private PushButton? Button => Row == null ? Object.Get<PushButton>() : IsInFocus ? Row() : null;

    public override void ActivateAgent()
    {
        if (SetFirstOnScrollrect) Button?.Push();
        base.ActivateAgent();
        if (OnlyTutorialButton) Object.IsActive = true;
        Watch(Button);
    }

    public override void DisableAgent()
    {
        base.DisableAgent();
        if (OnlyTutorialButton) Object.IsActive = false;
        Watch(null);
        wasUsed = false;
    }

    public override void UpdateProcess()
    {
        if (IsDone) AgentProcessed();
        else Watch(Button);
    }

    private void Watch(PushButton? button)
    {
        if (button == watched) return;
        watched?.Used -= NoteUse;
        watched = button;
        watched?.Used += NoteUse;
    }

    private void NoteUse() => wasUsed = true;
}
