namespace Halyard.Game.Content;

/// <summary>A melee weapon.</summary>
public class MeleeWeaponInfo : WeaponInfo
{
    public Key<MeleeFightMoveInfo>[] MeleeFightMoveInfos { get; init; } = [];

    public override bool HasRange() => false;
}

/// <summary>Bare hands, of a man, a monster or a robot.</summary>
public sealed class FistWeaponInfo : MeleeWeaponInfo;
