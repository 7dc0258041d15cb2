using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.NPC.Behaviour;

internal sealed class HaveWeaponTypeDecision : NPCDecision
{
    public WeaponType WeaponType { get; init; }

    public override bool GetDecision(NPCBehaviourController runner) => runner.Arms.IsHaveWeaponWithType(WeaponType);
}

/// <summary>Whether the weapon in his hand is of this kind.</summary>
internal sealed class IsWeaponIsTypeDecision : NPCDecision
{
    public WeaponType WeaponType { get; init; }

    public override bool GetDecision(NPCBehaviourController runner) => runner.Arms.IsCurrentWeaponType(WeaponType);
}

internal sealed class CurrentWeaponIsRange : NPCDecision
{
    public override bool GetDecision(NPCBehaviourController runner) => runner.Arms.IsCurrentWeaponType(WeaponType.Range);
}

internal sealed class IsRechargeStateDecision : NPCDecision
{
    public override bool GetDecision(NPCBehaviourController runner) => runner.Arms.IsRechargeState;
}

/// <summary>Whether he has his gun ready while others fire.</summary>
internal sealed class WaitsToFireDecision : NPCDecision
{
    public override bool GetDecision(NPCBehaviourController runner) => runner.Arms.WaitsToFire;
}

/// <summary>Whether he is outside the picture that the player sees.</summary>
internal sealed class IsOutOfPictureDecision : NPCDecision
{
    [Inject] private ICameraManager cameraManager = null!;

    public override bool GetDecision(NPCBehaviourController runner) => !cameraManager.IsInCameraFrustum(runner.Position + Vector3.UnitY);
}

/// <summary>Whether a recent hit keeps him from shooting.</summary>
internal sealed class NPCIsShootHit : NPCDecision
{
    public bool IsHit { get; init; }

    public override bool GetDecision(NPCBehaviourController runner) => runner.Controller.IsAllowToShoot != IsHit;
}

/// <summary>Whether he has lost at least this fraction of his full health within the last second.</summary>
internal sealed class DamagePercentPerSecondDecision : NPCDecision
{
    public float TargetPercent { get; init; }

    public override bool GetDecision(NPCBehaviourController runner) => runner.Controller.GetDamagePercentTakenPerSecond() >= TargetPercent;
}

/// <summary>Whether he burns, and is not one of those who fight on regardless.</summary>
internal sealed class IsRunOnBurnDecision : NPCDecision
{
    [Inject] private IStatusEffectManager statusEffectManager = null!;

    public override bool GetDecision(NPCBehaviourController runner)
        => runner.Controller.Status.NPCInfo is { IsTransformer: false,
            Fraction: not (FractionType.Police or FractionType.Army or FractionType.Undead or FractionType.Transformer) }
            && statusEffectManager.IsThisStatusActive(runner.ID, StatusEffectType.Flame);
}

/// <summary>Whether he burns. It does not help him to hide then.</summary>
internal sealed class IsOnFireDecision : NPCDecision
{
    [Inject] private IStatusEffectManager statusEffectManager = null!;

    public override bool GetDecision(NPCBehaviourController runner) => statusEffectManager.IsThisStatusActive(runner.ID, StatusEffectType.Flame);
}

internal sealed class IsFractionIsTypeDecision : NPCDecision
{
    public FractionType CheckType { get; init; }

    public override bool GetDecision(NPCBehaviourController runner) => runner.Controller.Status.NPCInfo.Fraction == CheckType;
}

internal sealed class IsNPCAliveDecision : NPCDecision
{
    [Inject] private INPCManager npcManager = null!;

    public override bool GetDecision(NPCBehaviourController runner) => npcManager.IsNPCAlive(runner.ID);
}

internal sealed class IsExcessDecision : NPCDecision
{
    public override bool GetDecision(NPCBehaviourController runner) => runner.Controller.IsExcess;
}

internal sealed class IsInWaterDecision : NPCDecision
{
    [Inject] private IWaterManager waterManager = null!;

    public override bool GetDecision(NPCBehaviourController runner)
        => waterManager.GetNpcWaterInteractionType(runner.Position) != WaterInteractionType.None;
}

internal sealed class RolloutAvailableDecision : NPCDecision
{
    public override bool GetDecision(NPCBehaviourController runner) => runner.Controller.IsCanRollout();
}

/// <summary>Whether a robot has room to transform into a car.</summary>
internal sealed class CanTransformation : NPCDecision
{
    [Inject] private ITransformerManager transformerManager = null!;

    public override bool GetDecision(NPCBehaviourController runner) => transformerManager.CanTransformationToVehicle(runner.ID);
}
