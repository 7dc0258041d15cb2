using Halyard.Engine.Input;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Localization;

/// <summary>Resolves names of controls in texts, such as "Key/Jump", to the keys that the player has to press.</summary>
public static class ControlNames
{
    private const string Prefix = "Key/";

    /// <summary>Maps the names to actions and situations.</summary>
    private static readonly Dictionary<string, (string Action, string Situation)> Actions = new()
    {
        ["Sprint"] = ("Sprint", ""), ["Jump"] = ("Jump", "foot"), ["Down"] = ("Dive", "foot"), ["Attack"] = ("Shoot", "foot"), ["Aim"] = ("Aim", "foot"),
        ["Reload"] = ("Reload", "foot"), ["Interact"] = ("Interact", ""), ["Kick"] = ("Kick", "foot"), ["Weapons"] = ("Weapons", ""),
        ["Ability1"] = ("Ability1", "foot"), ["Ability2"] = ("Ability2", "foot"), ["Ability3"] = ("Ability3", "foot"), ["Heal"] = ("UseMedKit", ""),
        ["Map"] = ("Map", ""), ["Pause"] = ("Back", ""), ["Notice"] = ("Notice", ""), ["Phone"] = ("Notice", ""),
        ["BuyAmmo"] = ("Notice", ""), ["Skills"] = ("Notice", ""),
        ["HandBrake"] = ("HandBrake", "vehicle"), ["Ahead"] = ("VerticalMove", "vehicle"),
        ["Climb"] = ("VerticalHelicopter", "aircraft"), ["Throttle"] = ("VerticalHelicopter", "plane"),
        ["Gun"] = ("Shoot", "tank"), ["Hop"] = ("VehicleJump", "tank"),
    };

    /// <summary>Names for the negative end of an axis.</summary>
    private static readonly Dictionary<string, (string Action, string Situation)> Opposites = new()
    {
        ["Astern"] = ("VerticalMove", "vehicle"), ["Sink"] = ("VerticalHelicopter", "aircraft"), ["NoseUp"] = ("VerticalMove", "plane"),
        ["Slower"] = ("VerticalHelicopter", "plane"),
    };

    /// <summary>Maps the names to the words on the button for those controls that a tip explains on a touch screen.</summary>
    private static readonly Dictionary<string, string> ButtonWords = new()
    {
        ["Heal"] = "Item/SmallMedkit", ["BuyAmmo"] = "Buy ammo", ["Skills"] = "Skills",
    };

    /// <param name="texts">Name what has nothing printed on it, under keys such as "Control/MouseLeft".</param>
    public static string? Find(string key, InputState input, IReadOnlyDictionary<string, string> texts)
    {
        if (!key.StartsWith(Prefix, StringComparison.Ordinal)) return null;
        bool isPad = input.LastDevice == Device.Gamepad;
        string name = key[Prefix.Length..];
        if (input.LastDevice == Device.Touch && ButtonWords.TryGetValue(name, out string? words)) return texts.GetValueOrDefault(words);
        string? leftStick = texts.GetValueOrDefault("Control/LeftStick"), rightStick = texts.GetValueOrDefault("Control/RightStick");
        if (name == "Move" && !isPad)
            return string.Concat(input.NameOf(Button.W), input.NameOf(Button.A), input.NameOf(Button.S), input.NameOf(Button.D));
        if (name == "Move") return leftStick;
        if (name == "Steer") return isPad ? leftStick : $"{input.NameOf(Button.A)}, {input.NameOf(Button.D)}";
        if (name == "Lean") return isPad ? leftStick : $"{NameOf(Button.Shift)}, {NameOf(Button.Ctrl)}";
        if (name == "Look") return isPad ? rightStick : texts.GetValueOrDefault("Control/Mouse");
        bool isOpposite = Opposites.TryGetValue(name, out var action);
        if ((!isOpposite && !Actions.TryGetValue(name, out action)) || input.Bindings.Find(action.Action, action.Situation) is not { } binding) return null;
        if (KeyCaps.For(binding, input.LastDevice, isOpposite) is not { } chord) return null;
        if (KeyCaps.IsStick(chord)) return (chord.Last == Button.PadLeftStick ? leftStick : rightStick) + (isOpposite ? " ↓" : " ↑");
        // PERF: a query over buttons would only be compiled when he gets into his first car, even in a published build.
        string keys = "";
        for (int i = 0; i < chord.Held.Count; i++) keys += NameOf(chord.Held[i]) + " + ";
        return keys + NameOf(chord.Last);

        string NameOf(Button button) => texts.GetValueOrDefault($"Control/{button}") ?? (button.IsPad() ? KeyCaps.NameOf(button, input) : input.NameOf(button));
    }
}
