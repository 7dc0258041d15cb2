namespace Halyard.Game.Mission.Boss;

/// <summary>The state of a boss apart from his body. Times are game time.</summary>
public sealed class BossStatus(int id, BossInfo info)
{
    public int BossID => id;
    public BossInfo BossInfo => info;
    public float CurrentHP { get; set; } = info.MaxHealth;

    /// <summary>Share of his health at which he gives up. His bar shows how far it is until then.</summary>
    public float GivesUpAt { get; set; }

    /// <summary>What his bar shows, from 1 to 0.</summary>
    public float ShownHealth => Math.Clamp((CurrentHP / info.MaxHealth - GivesUpAt) / (1 - GivesUpAt), 0, 1);

    public bool IsDead { get; set; }

    /// <summary>Whether he still fights. Whoever has given up before his end, for a talk or a film, can no longer be hurt.</summary>
    public bool Fights => !IsDead && !HasGivenUp;

    public bool HasGivenUp => GivesUpAt > 0 && CurrentHP <= GivesUpAt * info.MaxHealth;

    /// <summary>Takes health from him. However hard he is hit, he lives to give up.</summary>
    public void Lose(float damage) => CurrentHP = MathF.Max(CurrentHP - damage, GivesUpAt > 0 ? GivesUpAt * info.MaxHealth : float.NegativeInfinity);

    public double DieTime { get; set; }

    /// <summary>Damage of the last hit, after his resistances.</summary>
    public float LastDamage { get; set; }

    public double LastDamageTime { get; set; } = double.NegativeInfinity;

    public double LastKickTime { get; set; } = double.NegativeInfinity;

    /// <summary>How hot he is, from 0 to 1.</summary>
    public float HeatAmount { get; set => field = Math.Clamp(value, 0, 1); }

    /// <summary>Time until which he can't be heated.</summary>
    public double CoolUntil { get; set; } = double.NegativeInfinity;
}
