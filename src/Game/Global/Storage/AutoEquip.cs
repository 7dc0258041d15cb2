namespace Halyard.Game.Global.Storage;

/// <summary>Flags for the kinds of rewards that are equipped at once. Forms and masks never are.</summary>
[Flags]
public enum AutoEquip
{
    Nothing = 0,
    Weapons = 1,
    Clothes = 2,

    /// <summary>Parachutes and other support items.</summary>
    Support = 4,

    /// <summary>Sets of clothes, weapons and abilities.</summary>
    Sets = 8,
    Usual = Weapons | Clothes | Support,
}
