using Halyard.Engine.Input;
using Halyard.Engine.Interface;

namespace Halyard.Game.Common.Input;

/// <summary>The actions that code reads, by the situation in which it does. An action without a key could never be done.</summary>
internal static class NamedActions
{
    private static readonly (string Situation, string Actions)[] All =
    [
        ("", """
            Back Map Notice Horizontal Vertical HorizontalMove Interact Sprint SelfieStick DoSelfie MiniGameTap MiniGameEnd AerostatBind AerostatUnbind
            Weapons ChangeWeapon UseMedKit UseArmor UseStaminaKit UseRepairKit
            """),
        (KeySituations.Foot, "VerticalMove Jump Dive Kick Shoot Aim Fire2 Throw Reload Ability1 Ability2 Ability3 Parachute WrapUpParachute"),
        (KeySituations.Vehicle, "VerticalMove Lean HandBrake NextStation VehicleJump VehicleBeaconLights Shoot Fire2"),
        (KeySituations.Tank, "VerticalMove VehicleJump NextStation Shoot Fire2"),
        (KeySituations.Aircraft, "VerticalMove VerticalHelicopter Shoot Fire2"),
        (KeySituations.Plane, "VerticalMove VerticalHelicopter Shoot Fire2"),
        (KeySituations.Map, "HorizontalScrollMap VerticalScrollMap MapZoom Map"),
        (KeySituations.CashMachine, "HorizontalMove VerticalMove MiniGameEnd"),
        (KeySituations.Menu, string.Join(' ', Enum.GetNames<InterfaceKey>())),
    ];

    /// <summary>Names those that no key, button or stick is bound to, such as "Back" or "foot: Jump".</summary>
    public static IEnumerable<string> FindUnbound(IReadOnlyList<Binding> bindings)
        => from part in All
           from action in part.Actions.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)
           where !bindings.Any(binding => (binding.Situation, binding.Action) == (part.Situation, action) && binding.IsBound)
           select part.Situation == "" ? action : $"{part.Situation}: {action}";
}
