using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;

namespace Halyard.Game.Mission.Player;

/// <summary>Reduces damage to the hero.</summary>
public sealed class PlayerDefence(IStatsManager statsManager)
{
    private const float DefaultArmorDamageAbsorb = 0.3f;

    /// <summary>
    /// Factor on damage to armour, which so lasts three times as long as health; where it ends within a hit, the rest counts three times.
    /// </summary>
    private const float DamageToArmorReducer = 3;

    private const float MaxPlayerStatMultiplier = 2000;

    private readonly List<(DamageReducer Reducer, float Value)> reducers = [];
    private float armorPercentDamageAbsorb;

    public PlayerDamageReduceConfig Config
    {
        get;
        set
        {
            field = value;
            Recalculate();
        }
    } = new();

    /// <summary>Looks at the hero's stats again.</summary>
    public void Recalculate()
    {
        armorPercentDamageAbsorb = statsManager.GetStatValue(StatTypes.ArmorPower) + DefaultArmorDamageAbsorb;
        reducers.Clear();
        foreach (var reducer in Config.DamageReducers)
        {
            float help = Config.SumWithStats && !reducer.Stat.IsNone ? statsManager.GetStatValue(reducer.Stat.Name) : 0;
            reducers.Add((reducer, Math.Clamp(reducer.DefaultValue + help, 0, 1)));
        }
    }

    /// <summary>The fraction of the damage that is left.</summary>
    public float FactorFor(DamageType damageType)
    {
        foreach (var (reducer, value) in reducers)
            if (reducer.DamageType == damageType) return 1 - value;
        return 1;
    }

    /// <summary>The difficulty's damage factor: it grows with the hero's level, and people get stronger with it.</summary>
    public float GetStatsMultiplier(int level)
        => Config.StatsMultiplier + 1 + Math.Clamp((statsManager.GetStatValue(StatTypes.MaxHP) + 1) * level / MaxPlayerStatMultiplier, 0, 1);

    /// <summary>Splits damage between health and armour. Water and collisions ignore armour.</summary>
    public (float Health, float Armor) Split(float damage, DamageType damageType, float armor)
    {
        if (armor <= 0 || damageType is DamageType.Water or DamageType.Collision) return (damage, 0);
        float absorbed = armorPercentDamageAbsorb * damage, worn = absorbed / DamageToArmorReducer;
        float missing = Math.Max(worn - armor, 0) * DamageToArmorReducer;
        return (damage - absorbed + missing, worn);
    }
}
