using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.NPC.Generators;

/// <summary>A sequence of people to spawn.</summary>
public interface IGenerator
{
    NpcSpawnSlot? CurrentSpawnSlot { get; }

    bool HasCurrent => CurrentSpawnSlot != null;

    void Next();

    void Reset();

    /// <summary>How many there are in all, however far it has got.</summary>
    int GetAllNPCs();
}

/// <summary>Goes through complex blocks in order. A random one draws among its remaining blocks for each person anew.</summary>
public sealed class BlockGenerator : IGenerator
{
    private readonly ComplexBlock[] blocks;
    private readonly RandomSource random;
    private readonly Queue<NpcSpawnSlot> slots = new();

    public BlockGenerator(ComplexBlock[] blocks, RandomSource random)
    {
        (this.blocks, this.random) = (blocks, random);
        Reset();
    }

    public NpcSpawnSlot? CurrentSpawnSlot => slots.TryPeek(out var slot) ? slot : null;

    public void Next() => slots.TryDequeue(out _);

    public void Reset()
    {
        slots.Clear();
        foreach (var (isRandom, simpleBlocks, modifier) in blocks)
        {
            for (var left = simpleBlocks.Where(block => block.Count > 0).ToList(); left.Count > 0;)
            {
                int index = isRandom ? random.Range(0, left.Count) : 0;
                slots.Enqueue(new(left[index].NpcName.Name, left[index].BehaviourType, modifier));
                left[index] = left[index] with { Count = left[index].Count - 1 };
                if (left[index].Count == 0) left.RemoveAt(index);
            }
        }
    }

    public int GetAllNPCs() => blocks.Sum(complex => complex.Blocks.Sum(block => Math.Max(block.Count, 0)));
}
