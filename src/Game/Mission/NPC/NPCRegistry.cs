using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC;

/// <summary>
/// The manager's people in the order in which they were added. During an enumeration people may be released and added: it skips the released, and
/// does not include the new.
/// </summary>
[Singleton]
public sealed class NPCRegistry : Component, IBean
{
    /// <summary>Metres within which two of the same kind belong together.</summary>
    private const float GroupRadius = 25;

    private readonly Dictionary<int, NPCContainer> containers = [];
    private readonly List<NPCContainer?> inOrder = [];

    public int Count => containers.Count;

    public NPCContainer? Find(int id) => containers.GetValueOrDefault(id);

    /// <summary>The first living companion of the hero.</summary>
    public NPCContainer? FindTeammate()
    {
        foreach (var npc in this)
            if (npc.Status.IsTeammate() && !npc.Status.IsDead) return npc;
        return null;
    }

    /// <summary>Whether an attacker has hurt anybody of a side.</summary>
    public bool HasHurt(int attacker, FractionType side)
    {
        foreach (var npc in this)
            if (npc.Info.Fraction == side && npc.Status.IsWasAttackedByID(attacker, out _)) return true;
        return false;
    }

    /// <summary>Whether somebody, or a mate near him, is after a target: of those who come at the hero together he may strike any first.</summary>
    public bool IsWithAttackers(NPCContainer npc, int target)
    {
        if (npc.IsAfter(target)) return true;
        foreach (var other in this)
        {
            if (other.Info.Fraction == npc.Info.Fraction && other.IsFighting && other.LastFoundTarget.Target.ID == target
                && Vector3.Distance(other.GetInstancePosition(), npc.GetInstancePosition()) < GroupRadius) return true;
        }

        return false;
    }

    /// <summary>Whether it is no assault if the hero strikes somebody: he fights already, he or a mate is after the hero, or the police are after him.</summary>
    public bool IsInFight(NPCContainer npc, int hero)
    {
        if (npc.IsFighting || IsWithAttackers(npc, hero)) return true;
        foreach (var other in this)
            if (other.Info.Fraction == FractionType.Police && other.IsFighting && other.LastFoundTarget.Target.ID == npc.Id) return true;
        return false;
    }

    /// <summary>Whether somebody of the police fights a gang within a distance.</summary>
    public bool IsGangFought(Vector3 place, float distance)
    {
        foreach (var npc in this)
        {
            if (npc.Info.Fraction == FractionType.Police && npc.IsFighting && npc.LastFoundTarget.Target is { Transform: not null, Fraction: FractionType.Gangster }
                && Vector3.Distance(npc.GetInstancePosition(), place) < distance) return true;
        }

        return false;
    }

    /// <summary>Whether somebody fights on the side of those who are after a target, even if he fires at another one at the moment.</summary>
    public bool IsEnemyOf(int target, NPCContainer npc) => npc.IsFighting && IsWithAttackers(npc, target);

    public Enumerator GetEnumerator() => new(inOrder);

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
        => RuntimeIDUtils.GetIDsInSphereNonAlloc(containers, center, radius, withIDs);

    internal void Add(NPCContainer container)
    {
        containers.Add(container.Id, container);
        inOrder.Add(container);
    }

    internal void Remove(NPCContainer container)
    {
        containers.Remove(container.Id);
        inOrder[inOrder.IndexOf(container)] = null;
    }

    /// <summary>Compacts the list, since nobody enumerates it at this moment.</summary>
    protected override void OnStep()
    {
        if (inOrder.Count > containers.Count) inOrder.RemoveAll(static container => container == null);
    }

    public struct Enumerator(List<NPCContainer?> list)
    {
        private readonly int end = list.Count;
        private int index = -1;

        public readonly NPCContainer Current => list[index]!;

        public bool MoveNext()
        {
            while (++index < end)
                if (list[index] != null) return true;
            return false;
        }
    }
}
