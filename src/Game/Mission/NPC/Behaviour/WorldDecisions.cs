using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Mission.Behaviour;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.NPC.Behaviour;

internal sealed class TrueDecision : NPCDecision
{
    public override bool GetDecision(NPCBehaviourController runner) => true;
}

/// <summary>Whether so many seconds have passed since this was first asked in the present state.</summary>
internal sealed class WaitTimeDecision : NPCDecision
{
    public float WaitTime { get; init; } = 2;

    public override bool GetDecision(NPCBehaviourController runner) => runner.HasWaited(runner.Now, WaitTime);
}

/// <summary>True with a probability: a random number from 0 to 1 is in the range. It draws in every physics step in which it is asked.</summary>
internal sealed class RandomDecision : NPCDecision
{
    public RangedFloat MinMaxRandom { get; init; } = new(0, 1);

    public override bool GetDecision(NPCBehaviourController runner) => MinMaxRandom.InRange(runner.World.Random.Next());
}

internal sealed class HasQuestDecision : NPCDecision
{
    [Inject] private IGameConditionManager gameConditionManager = null!;

    public override bool GetDecision(NPCBehaviourController runner) => gameConditionManager.IsQuestActive();
}

[WrittenAs("PoliceStarsGraterThan")]
internal sealed class PoliceStarsGreaterThanDecision : NPCDecision
{
    [Inject] private IPoliceManager policeManager = null!;

    public enum CompareType { Equal = 0, More = 1, Less = 2 }

    public int StarsCount { get; init; }
    public CompareType HowToCompare { get; init; }

    public override bool GetDecision(NPCBehaviourController runner) => HowToCompare switch
    {
        CompareType.More => policeManager.CurrentCriminalStars() > StarsCount,
        CompareType.Less => policeManager.CurrentCriminalStars() < StarsCount,
        _ => policeManager.CurrentCriminalStars() == StarsCount,
    };
}

/// <summary>Whether the police know where the hero is.</summary>
internal sealed class IsPlayerSpottedDecision : NPCDecision
{
    [Inject] private IPoliceManager policeManager = null!;

    public override bool GetDecision(NPCBehaviourController runner) => policeManager.CurrentCriminalStars() > 0 && policeManager.IsPlayerSpotted();
}

/// <summary>Whether he is one of the police who look for a hero, or run to where others see him.</summary>
internal sealed class IsSearchingDecision : NPCDecision
{
    [Inject] private IPoliceManager policeManager = null!;

    public override bool GetDecision(NPCBehaviourController runner)
        => runner.Controller.Status.NPCInfo.Fraction == FractionType.Police && policeManager.CurrentCriminalStars() > 0;
}

/// <summary>Whether the hero gives up and he, a policeman, would arrest him.</summary>
internal sealed class PlayerGivesUpDecision : NPCDecision
{
    [Inject] private IPoliceManager policeManager = null!;

    public override bool GetDecision(NPCBehaviourController runner) => policeManager.IsPlayerGivingUp() && policeManager.WouldArrest(runner.ID);
}

/// <summary>Whether he is a policeman who would rather arrest the hero than kill him.</summary>
internal sealed class WouldArrestDecision : NPCDecision
{
    [Inject] private IPoliceManager policeManager = null!;

    public override bool GetDecision(NPCBehaviourController runner) => policeManager.WouldArrest(runner.ID);
}

/// <summary>Whether the hero runs from the police.</summary>
internal sealed class PlayerRunsDecision : NPCDecision
{
    [Inject] private IPoliceManager policeManager = null!;

    public override bool GetDecision(NPCBehaviourController runner) => policeManager.IsPlayerRunning();
}

/// <summary>Whether he has run for so long that he has to stop for breath.</summary>
internal sealed class IsOutOfBreathDecision : NPCDecision
{
    public float Seconds { get; init; } = 5;

    public override bool GetDecision(NPCBehaviourController runner) => runner.Exertion > Seconds;
}

/// <summary>Whether he, a policeman, has told the hero to stop and leaves him time to run.</summary>
internal sealed class LeavesTimeToRunDecision : NPCDecision
{
    [Inject] private IPoliceManager policeManager = null!;

    public override bool GetDecision(NPCBehaviourController runner) => policeManager.LeavesTimeToRun(runner.ID);
}

/// <summary>Whether he, a policeman, leaves the hero at the wheel alone, who has just got away.</summary>
internal sealed class SparesDriverDecision : NPCDecision
{
    [Inject] private IPoliceManager policeManager = null!;

    public override bool GetDecision(NPCBehaviourController runner) => policeManager.SparesDriver(runner.ID);
}

/// <summary>Whether he is a policeman who leaves the field to heavier ones.</summary>
internal sealed class IsOutrankedDecision : NPCDecision
{
    [Inject] private IPoliceManager policeManager = null!;

    public override bool GetDecision(NPCBehaviourController runner) => policeManager.IsOutranked(runner.Controller.Status.NPCInfo);
}

/// <summary>Whether he belongs to the police and would rather talk to the hero than shoot.</summary>
internal sealed class OnlyTalksDecision : NPCDecision
{
    [Inject] private IPoliceManager policeManager = null!;

    public override bool GetDecision(NPCBehaviourController runner) => policeManager.WouldTalk(runner.ID);
}

internal sealed class IsPlayerVelocityLess : NPCDecision
{
    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>Metres a second.</summary>
    public float Velocity { get; init; }

    public override bool GetDecision(NPCBehaviourController runner) => playerManager.GetPlayerVelocity().LengthSquared() < Velocity * Velocity;
}

/// <summary>Whether the hero comes running at him.</summary>
internal sealed class PlayerRunsUp : NPCDecision
{
    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>Metres a second by which he comes nearer by himself.</summary>
    public float Velocity { get; init; } = 4;

    public override bool GetDecision(NPCBehaviourController runner)
        => Vector3.Dot(playerManager.GetPlayerVelocity(), (runner.Position - playerManager.GetPlayerPosition()).Flat().Unit()) > Velocity;
}

/// <summary>Whether the hero has a gun in his hand.</summary>
internal sealed class PlayerHoldsGunDecision : NPCDecision
{
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;

    public override bool GetDecision(NPCBehaviourController runner) => playerWeaponManager.HoldsGun;
}

internal sealed class PlayerIsTransformer : NPCDecision
{
    [Inject] private IPlayerManager playerManager = null!;

    public bool IsNotTransformer { get; init; }

    public override bool GetDecision(NPCBehaviourController runner) => playerManager.IsPlayerTransformer() != IsNotTransformer;
}
