/*
 * Picks one boss to display and passes him to BossHealth only when something has changed. In each
 * frame OnFrame compares the result of Find with the bar in shown, and then the bar's share of
 * health with shownHealth. The bar reads the living NPC whenever it is asked, so it needs no
 * refresh of its own.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.Boss;

/// <summary>Shows the name and health of a boss among the people for as long as he fights the hero. In a quest only that of its own.</summary>
internal sealed class LeaderHealth : Component, IBean
{
    private const float Farthest = 50;

    [Inject] private BossHealth health = null!;
    [Inject] private NPCRegistry people = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;

    private PersonalBar? shown;
    private float shownHealth;

    protected override void OnFrame()
    {
        var boss = Find();
        if (boss != shown?.Npc)
        {
            if (shown != null) health.Hide(shown);
            (shown, shownHealth) = (boss == null ? null : new(boss), float.NaN);
        }

        // A change of boss sets shownHealth to NaN, which matches no share from 0 to 1, so the new
        // bar appears in the same frame.
        if (shown == null || shown.ShownHealth.Equals(shownHealth)) return;
        shownHealth = shown.ShownHealth;
        health.Show(shown);
    }

    private NPCContainer? Find()
    {
        foreach (var npc in people)
        {
            if (!npc.Info.IsBoss || npc.Status.IsDead || npc.Status.SqrDistanceToPlayer > Farthest * Farthest) continue;
            // Enmity only decides who gets a bar. One who has it already keeps it, even if he is
            // no enemy any more.
            if (npc != shown?.Npc && !people.IsEnemyOf(playerManager.GetPlayerID(), npc)) continue;
            if (questDataAdapter.GetQuestInfo().QuestId == "" || questDataAdapter.IsIDQuestNPC(npc.Id)) return npc;
        }
        return null;
    }

    private sealed class PersonalBar(NPCContainer npc) : IShownFoe
    {
        public NPCContainer Npc => npc;
        public string Name => npc.Info.GetName();
        public Vector3 Position => npc.GetInstancePosition();
        public float MaxHealth => npc.Status.MaxHP;
        public float ShownHealth => Math.Clamp(npc.Status.CurrentHP / npc.Status.MaxHP, 0, 1);
    }
}
