namespace Halyard.Game.Global.Storage;

/// <summary>Which kinds of reward the hero puts on as soon as he gets them. Forms and masks he never does.</summary>
[Flags]
public enum AutoEquip
{
    Nothing = 0,
    Weapons = 1,
    Clothes = 2,

    /// <summary>Parachutes and other things worn on the back.</summary>
    Support = 4,

    /// <summary>Complex items, which bring clothes, weapons and abilities together.</summary>
    Sets = 8,
    Usual = Weapons | Clothes | Support,
}
