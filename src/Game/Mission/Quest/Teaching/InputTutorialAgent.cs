using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Tutorial.Agents;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Teaching;

/// <summary>A tutorial agent that waits until each of its input channels has been held for a while, or just used.</summary>
public class InputTutorialAgent(string agentKey, float trackTime, params InputType[] trackedInputs) : BaseTutorialAgent(agentKey)
{
    private readonly float[] values = new float[trackedInputs.Length], held = new float[trackedInputs.Length];

    [Inject] private IInputManager inputManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>Whether one of the commands is enough.</summary>
    public bool TakesAny { get; init; }

    /// <summary>A further action of the key bindings that raises the first command.</summary>
    public string? SecondKey { get; init; }

    /// <summary>At the wheel the keys do other things, so what walkers learn waits until he has got out.</summary>
    public override bool IsHintDue => !playerManager.IsPlayerCarDrive();

    /// <summary>Whether the commands have had the effect that the lesson is about.</summary>
    protected virtual bool HasSucceeded => true;

    public override void PostResolved()
    {
        base.PostResolved();
        foreach (var (index, input) in trackedInputs.Index())
            inputManager.SubscribeToInputEvent(input, value => values[index] = value, callWithLastInput: false);
    }

    public override void ActivateAgent()
    {
        base.ActivateAgent();
        Array.Clear(held);
    }

    public override void UpdateProcess()
    {
        if (!IsWithinReach) return;
        int passed = 0;
        for (int i = 0; i < held.Length; i++)
        {
            // A pause raises no commands, so a step that pauses looks at the keys themselves.
            if (values[i] != 0 || Clock.Scale == 0 && (IsDown(Enum.GetName(trackedInputs[i])) || i == 0 && IsDown(SecondKey))) held[i] += Clock.UnscaledDelta;
            if (held[i] > trackTime) passed++;
        }
        if (passed >= (TakesAny ? 1 : held.Length) && HasSucceeded) AgentProcessed();
    }

    private bool IsDown(string? action) => action != null && World.Input.IsDown(action, World.Input.Situation);
}
