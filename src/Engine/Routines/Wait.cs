namespace Halyard.Engine.Routines;

internal enum WaitKind { Frame, Seconds, RealSeconds, EndOfFrame }

/// <summary>The value that a coroutine yields to say when it continues.</summary>
public readonly struct Wait
{
    internal readonly WaitKind Kind;
    internal readonly double Length;

    private Wait(WaitKind kind, double length = 0) => (Kind, Length) = (kind, length);

    public static Wait NextFrame => new(WaitKind.Frame);

    /// <summary>Continues when this frame has been prepared for drawing.</summary>
    public static Wait EndOfFrame => new(WaitKind.EndOfFrame);

    /// <summary>Continues after some seconds of game time, which stands still in a pause.</summary>
    public static Wait Seconds(double seconds) => new(WaitKind.Seconds, seconds);

    /// <summary>Continues after some seconds of unscaled time, which runs on in a pause.</summary>
    public static Wait RealSeconds(double seconds) => new(WaitKind.RealSeconds, seconds);
}
