using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.NPC.Generators;

/// <summary>Sets the health of a spawned person.</summary>
public interface INpcModifier
{
    int GetHp(Wave wave);
}

public sealed class NpcModifierAsset(int defaultHp) : INpcModifier
{
    public int GetHp(Wave wave) => defaultHp;
}

public sealed class WaveNpcModifier(int defaultHp, Curve multiplierByWave) : INpcModifier
{
    public int GetHp(Wave wave) => (int)MathF.Ceiling(multiplierByWave[wave.Value] * defaultHp);
}

/// <summary>Counts the waves; quests and the arena move it on.</summary>
public sealed class Wave
{
    /// <summary>Current value; -1 before the first.</summary>
    public int Value { get; private set; } = -1;

    public void Next() => Value++;

    public void Reset() => Value = -1;
}
