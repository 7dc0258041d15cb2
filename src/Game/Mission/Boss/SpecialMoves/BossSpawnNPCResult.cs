/*
 * Lets a boss call a helper in two stages. Perform picks a place near the hero and puts a marker
 * object there; the marker plays an effect, counts the time in OnStep, then removes itself and
 * spawns the person. The boss keeps the marker in Marks and the id of the helper in Called.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Boss;

/// <summary>Spawns somebody beside the hero after a short warning.</summary>
public sealed class BossSpawnNPCResult : SpecialMoveConfig
{
    /// <summary>Share of the way from the hero to the boss at which he rises.</summary>
    private const float TowardBoss = 0.2f;

    public required Key<NPCInfo> NpcName { get; init; }
    public float TimeBeforeSpawn { get; init; } = 1.2f;

    internal override void Perform(BindoraContext context, BaseBossController boss)
    {
        var hero = context.GetBean<IPlayerManager>().GetPlayerPosition();
        // With the boss 10 metres away, the wanted point lies 2 metres from the hero, and
        // SummoningPlace settles the final place from there.
        var place = SummoningPlace.Near(boss.Presenter, Vector3.Lerp(hero, boss.Position, TowardBoss), (boss.Position - hero).Flat().Unit(), distance: 0);
        var summoning = boss.Presenter.Object.Scene.AddObject(nameof(BossSpawnNpcObject));
        summoning.Transform.Position = place;
        summoning.Add(new BossSpawnNpcObject(context.GetBean<INPCManager>(), context.GetBean<IBossManager>())
            { Boss = boss, NpcName = NpcName, TimeBeforeSpawn = TimeBeforeSpawn });
        boss.Marks.Add(summoning);
    }
}

/// <summary>The marked position of that person.</summary>
internal sealed class BossSpawnNpcObject(INPCManager npcManager, IBossManager bossManager) : Component
{
    private const string RisingEffect = "Other/BossCast";

    private float timer;

    public required BaseBossController Boss { get; init; }
    public required Key<NPCInfo> NpcName { get; init; }
    public required float TimeBeforeSpawn { get; init; }

    protected override void OnCreate() => bossManager.PlayEffect(RisingEffect, Transform);

    protected override void OnStep()
    {
        timer += Clock.Delta;
        if (timer <= TimeBeforeSpawn) return;
        // Destroyed at the first step past the time, so that it spawns only once; the rest of this
        // step still runs and uses its transform.
        Object.Destroy();
        int id = npcManager.SpawnSmartNPC(NpcName.ToString(), NPCBehaviourType.ChaseAndAttackPlayer, Transform.Position, Transform.Rotation);
        Boss.Called.Add(id);
        // The icon is set only if the NPC manager confirms the new id.
        if (npcManager.IsNPCAllRight(id)) npcManager.SetMapIconForNPC(id, MapIconType.RedDot);
    }
}
