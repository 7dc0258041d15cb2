using Halyard.Engine.Maths;
using Halyard.Game.Common.Values;

namespace Halyard.Game.Content;

/// <summary>An entry of a loot table: an amount of a resource, if a roll from 0 to 1 lands in the range.</summary>
public readonly record struct ResourcesToDrop(Key<CraftResourceInfo> CraftResource, RangedInt Amount, RangedFloat ChanceArea);

/// <summary>A dropped resource.</summary>
public readonly record struct Drop(string ResourceType, int Amount);

/// <summary>The loot table of a kind of prop or vehicle.</summary>
[Database("drop-presets", "CraftDropPresets")]
public sealed class CraftResourcesDropPreset : ContentInfo
{
    public ResourcesToDrop[] LootsVariants { get; init; } = [];

    /// <summary>Rolls every entry by itself, so several may drop, or none.</summary>
    public List<Drop> GetDropLoot(RandomSource random)
    {
        var drops = new List<Drop>();
        foreach (var (resource, amount, chance) in LootsVariants)
            if (chance.InRange(random.Next())) drops.Add(new(resource.Name, random.Range(amount.MinValue, amount.MaxValue + 1)));
        return drops;
    }
}
