using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Looks;

namespace Halyard.Game.Mission.NPC;

public enum NpcEjectFromCarType { None = 0, GoOut = 1, JumpOut = 2 }

/// <summary>The state of one person. It goes with him from the crowd into a fight, a seat or a quest.</summary>
public sealed class NPCStatus(int id, NPCBehaviourType defaultBehaviour, NPCInfo npcInfo)
{
    private const float ActualDamagePeriod = 1;

    /// <summary>Seconds for which a fall is still the fault of whoever caused it.</summary>
    private const double FallSeconds = 4;

    // PERF: most people walk past unharmed, and the streets draw three for each who comes.
    private Dictionary<int, int>? timesAttackedById;
    private List<DamageAtTime>? damages;

    /// <summary>Copies a person with another behaviour. He has forgotten who attacked him.</summary>
    public NPCStatus(NPCStatus status, NPCBehaviourType defaultBehaviour) : this(status.NPCID, defaultBehaviour, status.NPCInfo)
    {
        (MaxHP, CurrentHP, CurrentEquilibriumPoints) = (status.MaxHP, status.CurrentHP, status.CurrentEquilibriumPoints);
        (IsDead, NPCDieTime, EjectProgress, EjectType) = (status.IsDead, status.NPCDieTime, status.EjectProgress, status.EjectType);
        (VisualConfig, FreezeAmount, PaysNothing) = (status.VisualConfig, status.FreezeAmount, status.PaysNothing);
    }

    public int NPCID { get; } = id;
    public NPCInfo NPCInfo { get; } = npcInfo;

    /// <summary>The graph that he runs when he begins to think for himself.</summary>
    public NPCBehaviourType DefaultBehaviour { get; set; } = defaultBehaviour;

    public bool IsGuard { get; set; }

    /// <summary>Whether he belongs to the story and is needed at his place, so that nothing carries him off.</summary>
    public bool IsActor { get; set; }

    /// <summary>Whether his fall brings neither loot nor experience.</summary>
    public bool PaysNothing { get; set; }

    /// <summary>His own full health, which grows with the hero's level or with a wave.</summary>
    public float MaxHP { get; set; } = npcInfo.MaxHealth;

    /// <summary>Current health; it may fall below 0.</summary>
    public float CurrentHP { get; set; }

    public float CurrentEquilibriumPoints { get; set; }
    public bool IsDead { get; set; }
    public LastHit LastHit => field ??= new();

    /// <summary>Game time when the hero last struck or pulled him.</summary>
    public double StruckByHeroAt { get; private set; } = double.NegativeInfinity;

    /// <summary>Whether he was in a fight before the hero first struck him.</summary>
    public bool WasInFight { get; private set; }

    /// <summary>Game time from which the body's time to disappear counts.</summary>
    public double NPCDieTime { get; set; }

    /// <summary>Seconds since he began to leave a vehicle; -1 before that.</summary>
    public float EjectProgress { get; set; } = -1;

    public NpcEjectFromCarType EjectType { get; set; }
    public NPCVisualConfig? VisualConfig { get; set; }
    public float OutCameraFrustumTimeInSeconds { get; set; }
    public float SqrDistanceToPlayer { get; set; }
    public float FreezeAmount { get; set => field = Math.Clamp(value, 0, 1); }
    public float HeatAmount { get; set => field = Math.Clamp(value, 0, 1); }

    /// <summary>Frozen so hard that he breaks where others would fall.</summary>
    public bool IsBrittle => FreezeAmount > NpcMaintainer.FrozenNpcDieThreshold;

    /// <summary>Frozen so hard that he neither thinks nor turns.</summary>
    public bool IsNumb => FreezeAmount >= 0.1f;

    public bool IsTeammate() => DefaultBehaviour is NPCBehaviourType.Teammate or NPCBehaviourType.CowardlyTeammate;

    /// <summary>Whether a fall, or deep water, is the hero's doing.</summary>
    public bool IsFelledByHero(double now) => now - StruckByHeroAt < FallSeconds;

    public void AttackedByID(int id)
    {
        if (id == RuntimeIDUtils.UndefinedID) return;
        timesAttackedById ??= [];
        timesAttackedById[id] = timesAttackedById.GetValueOrDefault(id) + 1;
    }

    /// <summary>Notes that the hero strikes or pulls him.</summary>
    /// <param name="now">Game time.</param>
    /// <param name="isInFight">Whether he is in a fight as it happens.</param>
    public void StrikeByHero(double now, bool isInFight)
    {
        if (double.IsNegativeInfinity(StruckByHeroAt)) WasInFight = isInFight;
        StruckByHeroAt = now;
    }

    public void ForgetAttackers() => timesAttackedById?.Clear();

    public bool IsWasAttackedByID(int id, out int timesAttacked)
    {
        timesAttacked = 0;
        return timesAttackedById?.TryGetValue(id, out timesAttacked) == true;
    }

    public void DamageNPC(float damage, double now)
    {
        CurrentHP -= damage;
        Forget(now);
        (damages ??= []).Add(new(now, damage));
    }

    public float GetDamagePerLastSecond(double now)
    {
        if (damages == null) return 0;
        Forget(now);
        float sum = 0;
        foreach (var each in damages) sum += each.Damage;
        return sum;
    }

    private void Forget(double now)
    {
        while (damages is { Count: > 0 } && now - damages[0].Time > ActualDamagePeriod) damages.RemoveAt(0);
    }

    private readonly record struct DamageAtTime(double Time, float Damage);
}
