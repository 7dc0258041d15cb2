using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.NPC.Behaviour;

/// <summary>Takes a weapon of a kind; of several, another one each time that the state is entered.</summary>
internal sealed class ChangeWeaponAction : NPCAction
{
    public WeaponType NeedWeapon { get; init; }

    public override void DoAction(NPCBehaviourController runner)
    {
        if (runner.IsFirstTick) runner.Arms.ChangeWeapon(NeedWeapon);
    }
}

/// <summary>Sets the target at which the weapon is aimed, or lowers it.</summary>
internal sealed class SetShootTargetAction : NPCAction
{
    public NPCTargetType TargetType { get; init; }

    public override void DoAction(NPCBehaviourController runner)
    {
        var target = runner.Find(TargetType);
        runner.Arms.SetShootTarget(target.Transform, target.ShootOffset);
    }
}

/// <summary>Fires, whether or not he sees his target.</summary>
internal sealed class ShootAction : NPCAction
{
    public override void DoAction(NPCBehaviourController runner) => runner.Arms.ShootInTarget();
}

/// <summary>Fires over the place where his target has just hidden, if it is his turn.</summary>
internal sealed class HoldDownAction : NPCAction
{
    public override void DoAction(NPCBehaviourController runner) => runner.Arms.HoldDown();
}

/// <summary>Says whom his blows are for.</summary>
internal sealed class SetMeleeFightAction : NPCAction
{
    public NPCTargetType TargetType { get; init; }

    public override void DoAction(NPCBehaviourController runner)
    {
        var target = runner.Find(TargetType);
        runner.Controller.SetMeleeTarget(
            target.Transform != null ? target.ID : RuntimeIDUtils.UndefinedID, target.Transform?.Position ?? runner.Position);
    }
}

/// <summary>Bears nobody a grudge any more.</summary>
internal sealed class ForgetEnemiesAction : NPCAction
{
    [Inject] private INPCManager npcManager = null!;

    public override void DoAction(NPCBehaviourController runner)
    {
        if (runner.IsFirstTick) npcManager.ForgetEnemies(runner.ID);
    }
}

/// <summary>Strikes, until he is sent anywhere.</summary>
internal sealed class MeleeFight : NPCAction
{
    public override void DoAction(NPCBehaviourController runner) => runner.Controller.MeleeFight();
}

/// <summary>Warns a hero who is near as the state begins that he is about to burst, whoever it is meant for.</summary>
internal sealed class ThreatenAction : NPCAction
{
    /// <summary>Metres from which on a runner would not get into the burst any more.</summary>
    private const float Far = 12;

    [Inject] private FightTurns fightTurns = null!;

    /// <summary>Seconds until he does.</summary>
    public float Seconds { get; init; }

    public override void DoAction(NPCBehaviourController runner)
    {
        if (!runner.IsFirstTick) return;
        var hero = runner.Find(NPCTargetType.Player);
        if (Vector3.Distance(hero.Transform!.Position, runner.Position) < Far) fightTurns.Threaten(runner.ID, runner.Position, hero.ID, Seconds);
    }
}

/// <summary>Sets off an explosion at his waist, once each time that the state is entered.</summary>
internal sealed class ExplodeAction : NPCAction
{
    [Inject] private IExplosionManager explosionManager = null!;

    public ExplosionType ExplosionType { get; init; } = ExplosionType.ZombieExplosion;

    /// <summary>Metres by which it may lie beside him.</summary>
    public float RandomRange { get; init; } = 0.5f;

    public override void DoAction(NPCBehaviourController runner)
    {
        if (!runner.IsFirstTick) return;
        var random = runner.World.Random;
        var offset = new Vector3(random.Range(-RandomRange, RandomRange), 1, random.Range(-RandomRange, RandomRange));
        explosionManager.InitExplosion(runner.ID, ExplosionType, runner.Position + offset);
    }
}

/// <summary>Starts a robot's transformation into a car.</summary>
internal sealed class TransformationAction : NPCAction
{
    [Inject] private ITransformerManager transformerManager = null!;

    public override void DoAction(NPCBehaviourController runner) => transformerManager.BeginTransformationToVehicle(runner.ID);
}
