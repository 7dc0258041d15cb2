using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Boss;

/// <summary>
/// Explosions in a grid round the hero, each marked some seconds before. They leave free the way that leads straight away from the boss. Those around him
/// come before the one at his feet: whoever runs at once would else get from one into the next.
/// </summary>
public sealed class GroundHitResult : SpecialMoveConfig
{
    private const string CastEffect = "Other/BossCast";

    /// <summary>Metres between two places, which leaves room between their blasts.</summary>
    private const float AdditionalHitRange = 10;

    /// <summary>Metres above and below the hero between which the ground is looked for.</summary>
    private const float Headroom = 3, Depth = 15;

    /// <summary>Share of the time after which those around him explode.</summary>
    private const float Early = 0.5f;

    public ExplosionType ExplosionType { get; init; } = ExplosionType.GroundSmashHeavy;
    public float TimeBeforeExplode { get; init; } = 2;

    /// <summary>Number of objects that it hits; with fewer than two it only shows the effect.</summary>
    public int HitObjectsCount { get; init; } = 1;

    internal override bool IsStrike => true;

    internal override void Perform(BindoraContext context, BaseBossController boss)
    {
        var hero = context.GetBean<IPlayerManager>().GetPlayerTransform();
        context.GetBean<IBossManager>().PlayEffect(CastEffect, boss.Presenter.Transform);
        var toward = (boss.Position - hero.Position).Flat().Unit();
        var aside = Vector3.Cross(Vector3.UnitY, toward);
        int rows = HitObjectsCount / 2;
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < HitObjectsCount - rows; column++)
            {
                var place = hero.Position + (1 - row) * AdditionalHitRange * toward + (1 - column) * AdditionalHitRange * aside;
                if (FindGround(boss.Presenter, place) is { } ground) Plant(context, boss, ground, TimeBeforeExplode * (row == 1 && column == 1 ? 1 : Early));
            }
    }

    /// <summary>Finds the ground to mark below a position; null in the air and under water.</summary>
    private static Vector3? FindGround(BossPresenter boss, Vector3 place)
    {
        var solids = new QueryFilter(MissionLayers.Ground(boss.World.Layers), Except: boss.Object);
        var ground = boss.World.Physics.Ray(place + Vector3.UnitY * Headroom, -Vector3.UnitY, Headroom + Depth, solids);
        return ground.Found ? ground.Point : null;
    }

    private void Plant(BindoraContext context, BaseBossController boss, Vector3 ground, float seconds)
    {
        var strike = boss.Presenter.Object.Scene.AddObject(nameof(RangeGroundHitObject));
        strike.Transform.Position = ground;
        strike.Add(new StrikeMark(context.GetBean<IVFXManager>(), StrikeMark.Large) { Seconds = seconds });
        strike.Add(new RangeGroundHitObject(context.GetBean<IExplosionManager>(), context.GetBean<IPlayerManager>())
        {
            BossID = boss.Status.BossID, ExplosionType = ExplosionType, TimeBeforeExplode = seconds, BossColliders = boss.Presenter.Model.Colliders,
        });
        boss.Marks.Add(strike);
    }
}

/// <summary>A marked position on the ground that explodes when its time is up. It is gone as soon as the hero lies, who could not get away from it.</summary>
internal sealed class RangeGroundHitObject(IExplosionManager explosionManager, IPlayerManager playerManager) : Component
{
    /// <summary>Metres above the ground, which would else shelter everybody.</summary>
    private const float Height = 0.2f;

    private float timer;

    public required int BossID { get; init; }
    public required ExplosionType ExplosionType { get; init; }
    public required float TimeBeforeExplode { get; init; }

    /// <summary>Colliders of the boss, which the blast spares.</summary>
    public required Collider[] BossColliders { get; init; }

    protected override void OnStep()
    {
        timer += Clock.Delta;
        bool isSpared = playerManager.isPlayerRagDoll();
        if (timer <= TimeBeforeExplode && !isSpared) return;
        if (!isSpared) explosionManager.InitExplosion(BossID, ExplosionType, Transform.Position + Vector3.UnitY * Height, ignoredColliders: BossColliders);
        Object.Destroy();
    }
}
