using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>
/// A weapon modification: it raises one stat of a gun, by more at each of its levels. Levels above the highest count as the highest.
/// </summary>
[Database("weapon-mods", "Mods")]
public abstract class BaseMod : ContentInfo, ITitled
{
    /// <summary>Icons by level; the last serves for all above it.</summary>
    [SelectiveString(KeyLists.Icons)]
    public required string[] ModIcons { get; init; }

    /// <summary>Text key for the highest level, which promises no next one.</summary>
    public required string MaxLevelDescriptionFormatKey { get; init; }

    string ITitled.TitleKey => NameKey();

    string ITitled.DescriptionKey => GetDescriptionFormatKey(0);

    /// <summary>The value of each level, from 0 up.</summary>
    protected abstract float[] LevelValues { get; }

    public string NameKey() => GetName();

    public int MaxLevel() => LevelValues.Length - 1;

    public string Icon(int level) => ModIcons[Math.Min(level, ModIcons.Length - 1)];

    public string GetDescriptionFormatKey(int level) => level < MaxLevel() ? "About " + GetName() : MaxLevelDescriptionFormatKey;

    /// <summary>What the gun has with the level and, below the highest, with the next.</summary>
    public object[] DescriptionArguments(RangeWeaponInfo gun, int level)
        => level < MaxLevel() ? [ValueOn(gun, LevelValues[level]), ValueOn(gun, LevelValues[level + 1])] : [ValueOn(gun, LevelValues[^1])];

    public bool IsValid(IModable record) => record is IRangedModable;

    /// <summary>Applies the modification to the record's present values: applied twice, a percentage counts twice.</summary>
    public void Setup(IModable record, int level)
    {
        if (IsValid(record)) Apply((IRangedModable)record, LevelValues[Math.Min(level, MaxLevel())]);
    }

    protected abstract void Apply(IRangedModable weapon, float value);

    /// <summary>The value that the player gets, together with what the gun has by itself.</summary>
    protected virtual float ValueOn(RangeWeaponInfo gun, float value) => value;
}
