/*
 * Brings input into a mission: one AddTo checks in the audit that the named actions have keys, the
 * other puts the channel manager and the device reader on a single holder object.
 */
using Halyard.Engine.Input;
using Halyard.Game.Common.Input;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Input;

/// <summary>The input channels of a mission, and the devices that raise them.</summary>
internal sealed class InputSubject : Subject
{
    private const string BindingsFile = "input/bindings.json";

    public override void AddTo(ContentAudit audit)
    {
        var faults = audit.FaultsOf(BindingsFile);
        // Load gets the same fault list that the check below adds to. All unbound names go into
        // one entry, so three missing keys give one fault.
        string[] unbound = [.. NamedActions.FindUnbound(Bindings.Load(audit.Content.PathOf(BindingsFile), faults).All)];
        if (unbound.Length > 0) faults.Add(0, $"The game needs keys for actions that have none here: {string.Join(", ", unbound)}.");
    }

    public override void AddTo(MissionSetup mission)
    {
        var input = mission.AddHolder("Input");
        input.Add(new InputManager());
        input.Add(new StandaloneInputsManager());
    }
}
