using Halyard.Engine.Maths;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC.Generators;

/// <summary>Creates a sequence of people to spawn.</summary>
public interface IGeneratableData
{
    /// <param name="random">Shuffles the blocks that ask for it.</param>
    IGenerator GetGenerator(RandomSource random);
}

/// <summary>A wave of people, as a row of waves.csv.</summary>
[Database("waves", "SpawnData")]
public sealed class SpawnData : ContentInfo, IGeneratableData
{
    public required SimpleBlock[] Blocks { get; init; }

    /// <summary>Mixes each with those of the same <see cref="SimpleBlock.Group"/>.</summary>
    public bool IsRandom { get; init; }

    /// <summary>The health of each; 0 leaves that of his kind.</summary>
    public int DefaultHp { get; init; }

    /// <summary>Scales that health by the number of the wave.</summary>
    public Curve? MultiplierByWave { get; init; }

    /// <summary>Rating that the wave brings in the arena.</summary>
    public int BaseRating { get; init; }

    /// <summary>Share added to the rating, by the seconds that the wave took.</summary>
    public Curve TimeBonusCurve { get; init; } = Curve.Constant(0);

    public IGenerator GetGenerator(RandomSource random)
    {
        INpcModifier? modifier = DefaultHp <= 0 ? null
            : MultiplierByWave == null ? new NpcModifierAsset(DefaultHp) : new WaveNpcModifier(DefaultHp, MultiplierByWave);
        return new BlockGenerator([.. Blocks.GroupBy(block => block.Group).Select(group => new ComplexBlock(IsRandom, [.. group], modifier))],
            random);
    }
}

/// <summary>A number of people of one kind.</summary>
/// <param name="Count">How many.</param>
/// <param name="NpcName">Their kind.</param>
/// <param name="BehaviourType">None leaves it to the kind.</param>
/// <param name="Group">Blocks with the same number form a <see cref="ComplexBlock"/>.</param>
public readonly record struct SimpleBlock(int Count, Key<NPCInfo> NpcName, NPCBehaviourType BehaviourType = NPCBehaviourType.None, int Group = 0);

/// <summary>Blocks that are spawned one after the other, or mixed.</summary>
public sealed record ComplexBlock(bool IsRandom, SimpleBlock[] Blocks, INpcModifier? Modifier = null);

/// <summary>A person to spawn.</summary>
public readonly record struct NpcSpawnSlot(string NPCName, NPCBehaviourType BehaviourType, INpcModifier? Modifier);
