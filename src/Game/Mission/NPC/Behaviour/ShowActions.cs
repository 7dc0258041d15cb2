using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.NPC.Harm;
using Halyard.Game.Mission.NPC.Looks;

namespace Halyard.Game.Mission.NPC.Behaviour;

/// <summary>Starts or ends panic: he cowers where he stands, and runs with his arms up.</summary>
internal sealed class CowardAction : NPCAction
{
    public bool State { get; init; }

    public override void DoAction(NPCBehaviourController runner) => runner.Controller.TogglePanic(State);
}

/// <summary>Shouts to his mates as the state begins.</summary>
internal sealed class ShoutAction : NPCAction
{
    [Inject] private NPCRegistry registry = null!;
    [Inject] private NPCHitEffects voices = null!;

    public bool IsAfraid { get; init; }

    public override void DoAction(NPCBehaviourController runner)
    {
        if (!runner.IsFirstTick || registry.Find(runner.ID) is not { } npc || !PersonVoice.IsHuman(npc.Info.VocalizeHit)) return;
        voices.Say(npc, IsAfraid ? PersonVoice.Fear : npc.Info.VocalizeTaunt);
    }
}

/// <summary>Tells the hero once in this state that he is on guarded ground, as soon as no other notice is in the way.</summary>
internal sealed class WarnOffAction : NPCAction
{
    private const float Seconds = 5;

    [Inject] private INotification notification = null!;

    public override void DoAction(NPCBehaviourController runner)
    {
        if (runner.HasWarnedOff) return;
        if (notification.Current == SituationType.None) notification.CreateNotification(SituationType.GuardedGround, "Guarded ground", [], Seconds);
        runner.HasWarnedOff = notification.Current == SituationType.GuardedGround;
    }
}

internal enum AnimationType { Duck = 0, Throw = 1, Dance = 2 }

internal sealed class DoAnimationAction : NPCAction
{
    public AnimationType AnimationTypeToPlay { get; init; }
    public bool IsToTurnOn { get; init; } = true;

    public override void DoAction(NPCBehaviourController runner)
    {
        switch (AnimationTypeToPlay)
        {
            case AnimationType.Duck: runner.Controller.DoCustomAnimationAction(HumanoidAnimationsContainer.DuckParameterHash, IsToTurnOn); break;
            case AnimationType.Throw when runner.IsFirstTick: runner.Controller.DoCustomAnimationAction(HumanoidAnimationsContainer.NpcThrowGrenadeHash); break;
            case AnimationType.Dance: runner.Controller.WantsToDance = IsToTurnOn; break;
        }
    }
}

internal enum SelectIconType { Preferred = 0, Selected = 1 }

/// <summary>Marks him on the map with his own icon, or with another.</summary>
internal sealed class DrawMapIcon : NPCAction
{
    [Inject] private INPCManager npcManager = null!;

    public SelectIconType SelectIconType { get; init; }
    public MapIconType MapIcon { get; init; }

    public override void DoAction(NPCBehaviourController runner)
        => runner.Controller.CurrentMapIcon = SelectIconType == SelectIconType.Selected ? MapIcon : npcManager.GetMapIconTypeForNPC(runner.ID);
}
