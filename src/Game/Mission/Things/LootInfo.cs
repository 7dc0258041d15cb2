using Halyard.Engine.Maths;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Things;

/// <summary>A loot table of a person or a chest.</summary>
[Database("loot", "Loot")]
public sealed class LootInfo : ContentInfo
{
    public LootDrop[] Drops { get; init; } = [];

    /// <summary>Whether what lands near a pickup of its kind is added to that one.</summary>
    public bool JoinSameLoot { get; init; } = true;

    /// <summary>Rolls once for the whole table, so rows whose chance areas overlap drop together.</summary>
    public List<Drop> GetDropLoot(RandomSource random)
    {
        float roll = random.Next();
        List<Drop> dropped = [];
        foreach (var (type, amount, chanceArea) in Drops)
            if (chanceArea.InRange(roll)) dropped.Add(new(type.Name, random.Range(amount.MinValue, amount.MaxValue + 1)));
        return dropped;
    }
}
