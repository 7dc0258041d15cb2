namespace Halyard.Desktop.Rendering.Things;

/// <summary>
/// The instance buffer: for each drawn thing, view after view, the index of its data in the frame's stream. One bit marks things that need the
/// richest shader. The upper bits are the opacity of a cross-fade: 0 for all pixels, else 1 to 125 of 128; the last bit selects exactly the other
/// pixels, for what replaces the thing. The last bit alone marks what becomes see-through in front of the camera's subject, all of them what
/// stays faintly around him, all but the last a house in which the camera stands, and one less than that cloth that hangs over the street.
/// </summary>
internal sealed class Entries
{
    private const uint Special = 1u << 23;
    private const int FadeShift = 24;
    private const uint Inside = 127u << FadeShift, Cloth = 126u << FadeShift;
    private const uint OtherParts = 1u << 31;

    private uint[] all = new uint[4096];

    public int Count { get; private set; }

    public ReadOnlySpan<uint> All => all.AsSpan(0, Count);

    /// <summary>Whether an instance fades or needs the richest shader: not all of its pixels may be drawn.</summary>
    public static bool IsOdd(uint entry) => entry >= Special;

    public static bool IsSpecial(uint entry) => (entry & Special) != 0;

    public static uint MarkSpecial(uint entry) => entry | Special;

    public static uint Faded(uint entry, float share, bool takesOtherParts)
        => entry | (uint)Math.Clamp((int)(share * 128), 1, 125) << FadeShift | (takesOtherParts ? OtherParts : 0);

    public static uint GivingWay(uint entry) => entry | OtherParts;

    public static uint ClothGivingWay(uint entry) => entry | Cloth;

    public static uint Faint(uint entry) => entry | OtherParts | Inside;

    public static uint SeenFromInside(uint entry) => entry | Inside;

    public void Clear() => Count = 0;

    public Span<uint> Add(int count)
    {
        int first = Count;
        Count += count;
        if (Count > all.Length) Array.Resize(ref all, Math.Max(all.Length * 2, Count));
        return all.AsSpan(first, count);
    }
}
