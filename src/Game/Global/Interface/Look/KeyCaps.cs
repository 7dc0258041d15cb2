using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws keys with the labels of the player's keyboard, and the buttons of any maker's gamepad.</summary>
public static class KeyCaps
{
    /// <summary>Size of a gamepad's round button from which on nobody mistakes it.</summary>
    private const float LargestRound = 54;

    /// <summary>Chords that stand for a stick that is moved. Pressed, it is the button L3 or R3.</summary>
    private static readonly Chord LeftStick = Chord.Parse(nameof(Button.PadLeftStick))!, RightStick = Chord.Parse(nameof(Button.PadRightStick))!;

    private static readonly Chord LeftTrigger = Chord.Parse(nameof(Button.PadLeftTrigger))!, RightTrigger = Chord.Parse(nameof(Button.PadRightTrigger))!;

    /// <summary>The chord that a hint shows for a binding: the buttons of the device in use, else its stick or trigger.</summary>
    public static Chord? For(Binding? binding, Device device, bool isMinus = false)
    {
        foreach (var chord in isMinus ? binding?.Minus ?? [] : binding?.Plus ?? [])
            if (chord.Last.IsPad() == (device == Device.Gamepad)) return chord;
        if (device != Device.Gamepad || binding == null) return null;
        return (isMinus && binding.MinusAxes.Length > 0 ? binding.MinusAxes : binding.Axes) switch
        {
            [Axis.PadLeftX or Axis.PadLeftY, ..] => LeftStick,
            [Axis.PadRightX or Axis.PadRightY, ..] => RightStick,
            [Axis.PadLeftTrigger, ..] => LeftTrigger,
            [Axis.PadRightTrigger, ..] => RightTrigger,
            _ => null,
        };
    }

    /// <summary>
    /// Height of a key where letters get so much. A gamepad's round buttons differ only in the place of a dot, so they are half as large again.
    /// </summary>
    public static float HeightOf(Button button, float size) => IsRound(button) ? MathF.Min(size * 1.5f, LargestRound) : size;

    /// <summary>Width of the last key of a chord.</summary>
    public static float Width(Chord chord, float size, InputState input, ITextMeasure letters)
        => StickOf(chord) != null ? size : Width(chord.Last, size, input, letters);

    public static float Width(Button button, float size, InputState input, ITextMeasure letters)
        => IconOf(button) != null ? HeightOf(button, size) : Math.Max(size, letters.Width(NameOf(button, input), StyleOf(size)) + size * 0.56f);

    /// <summary>Draws the last key of a chord, or the stick that it stands for.</summary>
    public static float PaintKey(this IPaper paper, Chord chord, Vector2 start, float size, InputState input, ITextMeasure letters, bool isOnCloth = false,
        float hem = 0)
    {
        if (StickOf(chord) is not { } stick) return paper.PaintKey(chord.Last, start, size, input, letters, isOnCloth, hem);
        paper.Icon(stick, start + new Vector2(size / 2, 0), size, isOnCloth ? Palette.Ink : Palette.Cloth, hem);
        return size;
    }

    /// <returns>How wide the cap is.</returns>
    public static float PaintKey(this IPaper paper, Button button, Vector2 start, float size, InputState input, ITextMeasure letters, bool isOnCloth = false,
        float hem = 0)
    {
        var (cap, word) = isOnCloth ? (Palette.Ink, Palette.Cloth) : (Palette.Cloth, Palette.Ink);
        float width = Width(button, size, input, letters);
        if (IconOf(button) is { } icon)
        {
            var middle = start + new Vector2(width / 2, 0);
            paper.Icon(icon, middle, width, cap, hem);
            if (MeantPartOf(button) is { } part) paper.Icon(part, middle, width, Palette.Amber, hem);
            return width;
        }
        paper.Plate(start - new Vector2(0, size / 2), new(width, size), cap, size * 0.2f, hem);
        paper.Text(NameOf(button, input), StyleOf(size), start + new Vector2(width / 2, 0), word, TextAlign.Centre);
        return width;
    }

    private static TextStyle StyleOf(float size) => new("Signal", MathF.Round(size * 0.58f));

    public static string NameOf(Button button, InputState input) => button switch
    {
        Button.Escape => "Esc",
        Button.Up => "↑",
        Button.Down => "↓",
        Button.Left => "←",
        Button.Right => "→",
        Button.Minus => "–",
        Button.Equals => "+",
        Button.PageUp => "Pg↑",
        Button.PageDown => "Pg↓",
        Button.PadLeftShoulder => "L1",
        Button.PadRightShoulder => "R1",
        Button.PadLeftTrigger => "L2",
        Button.PadRightTrigger => "R2",
        // The letters on them differ from maker to maker. These signs of the display face show their place.
        Button.PadA => "\uE0A0",
        Button.PadB => "\uE0A1",
        Button.PadX => "\uE0A2",
        Button.PadY => "\uE0A3",
        Button.PadLeftStick => "L3",
        Button.PadRightStick => "R3",
        Button.PadStart => "Start",
        Button.PadBack => "Select",
        _ => input.NameOf(button),
    };

    /// <summary>Whether the chord stands for a stick that is moved.</summary>
    public static bool IsStick(Chord chord) => StickOf(chord) != null;

    private static string? StickOf(Chord chord) => chord == LeftStick ? "stickleft" : chord == RightStick ? "stickright" : null;

    private static bool IsRound(Button button) => button is Button.PadA or Button.PadB or Button.PadX or Button.PadY;

    /// <summary>The part of the icon that stands out in colour: which of a mouse's two buttons is meant.</summary>
    private static string? MeantPartOf(Button button)
        => button switch { Button.MouseLeft => "mouseleftkey", Button.MouseRight => "mouserightkey", _ => null };

    private static string? IconOf(Button button) => button switch
    {
        Button.MouseLeft => "mouseleft",
        Button.MouseRight => "mouseright",
        Button.MouseMiddle or Button.WheelUp or Button.WheelDown => "mouse",
        Button.PadA => "padsouth",
        Button.PadB => "padeast",
        Button.PadX => "padwest",
        Button.PadY => "padnorth",
        Button.PadUp => "padup",
        Button.PadDown => "paddown",
        Button.PadLeft => "padleft",
        Button.PadRight => "padright",
        _ => null,
    };
}
