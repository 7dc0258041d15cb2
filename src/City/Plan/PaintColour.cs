/*
 * Holds a colour as it is shown, reads it from hexadecimal text and converts it to and from linear
 * light and to bytes. Nothing clamps the components except the conversion to bytes.
 */
using System.Globalization;
using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>An sRGB colour with components from 0 to 1.</summary>
public readonly record struct PaintColour(float Red, float Green, float Blue)
{
    public static PaintColour White => new(1, 1, 1);

    /// <summary>The colour in linear light, which can be added and multiplied.</summary>
    public Vector4 Light => new(ToLight(Red), ToLight(Green), ToLight(Blue), 1);

    /// <summary>The colour as bytes for an image.</summary>
    public (byte Red, byte Green, byte Blue) Bytes => (ToByte(Red), ToByte(Green), ToByte(Blue));

    /// <summary>The colour of linear light.</summary>
    public static PaintColour OfLight(Vector4 light) => new(ToShown(light.X), ToShown(light.Y), ToShown(light.Z));

    public static PaintColour Parse(string text)
    {
        if (text.Length != 7 || text[0] != '#') throw new FormatException($"\"{text}\" is no colour such as \"#c8694a\".");
        // Each part is two hexadecimal digits: "#c8694a" gives 200, 105 and 74, each divided by
        // 255. Other characters make int.Parse throw a FormatException too.
        return new(Part(text, 1), Part(text, 3), Part(text, 5));
    }

    /// <summary>
    /// Blends the sRGB components, not linear light; a share of 0 gives this colour, 1 the other.
    /// </summary>
    public PaintColour Towards(PaintColour other, float share)
        => new(float.Lerp(Red, other.Red, share), float.Lerp(Green, other.Green, share), float.Lerp(Blue, other.Blue, share));

    public PaintColour Darker(float by) => new(Red * by, Green * by, Blue * by);

    /// <summary>
    /// The cast cuts off decimals, so adding a half rounds: 0.5 becomes 128.
    /// </summary>
    private static byte ToByte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);

    private static float Part(string text, int at) => int.Parse(text.AsSpan(at, 2), NumberStyles.HexNumber, CultureInfo.InvariantCulture) / 255f;

    /// <summary>
    /// Inverse of ToLight; both switch from the straight piece to the curve at the same point, as
    /// 0.0031308 * 12.92 is about 0.04045.
    /// </summary>
    private static float ToShown(float light) => light <= 0.0031308f ? light * 12.92f : 1.055f * MathF.Pow(light, 1 / 2.4f) - 0.055f;

    private static float ToLight(float shown) => shown <= 0.04045f ? shown / 12.92f : MathF.Pow((shown + 0.055f) / 1.055f, 2.4f);
}
