namespace Halyard.Engine.Input;

/// <summary>The buttons and axes that trigger one action of the game.</summary>
public sealed class Binding
{
    /// <summary>Dead zone of a stick: at rest it is never quite at 0.</summary>
    private const float DeadZone = 0.15f;

    public required string Action { get; init; }

    /// <summary>
    /// The situation in which the binding counts, such as "vehicle"; every one if empty. So one gamepad button can do one thing on foot and another
    /// at the wheel.
    /// </summary>
    public string Situation { get; init; } = "";

    public Chord[] Plus { get; init; } = [];
    public Chord[] Minus { get; init; } = [];
    public Axis[] Axes { get; init; } = [];
    public Axis[] MinusAxes { get; init; } = [];

    /// <summary>Whether anything can trigger the action.</summary>
    public bool IsBound => Plus.Length + Minus.Length + Axes.Length + MinusAxes.Length > 0;

    /// <summary>Whether it has a value other than 0 now.</summary>
    public bool IsDown(InputState input) => Read(input) != 0;

    /// <summary>The binding's value, from -1 to 1. A button gives exactly 1, and 0 when it is released.</summary>
    public float Read(InputState input)
    {
        float value = 0;
        foreach (var chord in Plus)
        {
            if (!chord.IsDown(input)) continue;
            value += 1;
            break;
        }
        foreach (var chord in Minus)
        {
            if (!chord.IsDown(input)) continue;
            value -= 1;
            break;
        }
        foreach (var axis in Axes) value += WithoutDeadZone(input[axis]);
        foreach (var axis in MinusAxes) value -= WithoutDeadZone(input[axis]);
        return Math.Clamp(value, -1, 1);
    }

    /// <summary>Whether one of its buttons was pressed in this frame.</summary>
    public bool WasPressed(InputState input) => WasPressed(Plus, input) || WasPressed(Minus, input);

    internal Binding Copy() => new()
    {
        Action = Action,
        Situation = Situation,
        Plus = Array.ConvertAll(Plus, chord => chord.Copy()),
        Minus = Array.ConvertAll(Minus, chord => chord.Copy()),
        Axes = Axes,
        MinusAxes = MinusAxes,
    };

    internal void YieldTo(Binding other)
    {
        foreach (var own in Plus.Concat(Minus))
            foreach (var chord in other.Plus.Concat(other.Minus)) own.YieldTo(chord);
    }

    private static bool WasPressed(Chord[] chords, InputState input)
    {
        foreach (var chord in chords)
            if (input.WasPressed(chord.Last) && chord.IsDown(input)) return true;
        return false;
    }

    private static float WithoutDeadZone(float value)
    {
        float beyond = MathF.Abs(value) - DeadZone;
        return beyond <= 0 ? 0 : MathF.CopySign(beyond / (1 - DeadZone), value);
    }
}
