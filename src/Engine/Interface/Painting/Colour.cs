namespace Halyard.Engine.Interface;

/// <summary>An sRGB colour with opacity.</summary>
public readonly record struct Colour(byte Red, byte Green, byte Blue, byte Opacity = 255)
{
    public static readonly Colour White = new(255, 255, 255);

    /// <summary>The colour with its opacity multiplied by a factor.</summary>
    public Colour Faded(float share) => this with { Opacity = (byte)(Opacity * Math.Clamp(share, 0, 1)) };

    public Colour Toward(Colour other, float share)
    {
        float t = Math.Clamp(share, 0, 1);
        return new(Mix(Red, other.Red), Mix(Green, other.Green), Mix(Blue, other.Blue), Mix(Opacity, other.Opacity));

        byte Mix(byte from, byte to) => (byte)(from + (to - from) * t);
    }
}
