namespace Halyard.Game.Common.Input;

/// <summary>
/// The input channels of a mission. Content keeps the numbers. "Press" channels are 1 while the control is held and 0 when it is released; axes lie
/// between -1 and 1.
/// </summary>
public enum InputType
{
    None = -1,
    Jump = 0,

    /// <summary>Yaw of the view; to the right is negative.</summary>
    Horizontal = 1,

    /// <summary>Pitch of the view; up is negative.</summary>
    Vertical = 2,

    HorizontalMove = 3, VerticalMove = 4, Shoot = 5, Sprint = 6, Aim = 7, Interact = 8,

    /// <summary>Selects the next weapon (1) or the previous one (-1).</summary>
    ChangeWeapon = 9,

    HorizontalScrollMap = 10, VerticalScrollMap = 11, MapZoom = 12, UseRepairKit = 13, UseArmor = 14, UseMedKit = 15, Dive = 16,
    AerostatBind = 17, AerostatUnbind = 18, VerticalHelicopter = 19, Fire2 = 20, TouchPadPress = 21, Lean = 23, Parachute = 25,
    Ability1 = 26, Ability2 = 27, Ability3 = 28, VehicleJump = 29, MiniGameEnd = 30, SelfieStick = 31, DoSelfie = 32, WrapUpParachute = 33,
    UseStaminaKit = 34, VehicleBeaconLights = 36, Throw = 37, MiniGameTap = 38,
    Reload = 39, HandBrake = 50, NextStation = 51,

    /// <summary>Accepts what the HUD offers: a notice, a call, a bribe.</summary>
    Notice = 60,

    Map = 61,

    /// <summary>Selects the next weapon when tapped; held, it opens the weapon selector.</summary>
    Weapons = 62,
}
