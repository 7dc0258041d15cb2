namespace Halyard.Desktop.Rendering.Things;

/// <summary>
/// For each thing that is drawn, view after view: where its data lies in the frame's stream. One bit marks what has looks of its own
/// that need the richest shader. The upper bits say how much of it is there while it fades: 0 all of it, else 1 to 127 of 128 parts;
/// the last bit takes exactly the other parts, for what replaces it.
/// </summary>
internal sealed class Entries
{
    private const uint Special = 1u << 23;
    private const int FadeShift = 24;
    private const uint OtherParts = 1u << 31;

    private uint[] all = new uint[4096];

    public int Count { get; private set; }

    public ReadOnlySpan<uint> All => all.AsSpan(0, Count);

    /// <summary>Fading or special: not all of its pixels may be there.</summary>
    public static bool IsOdd(uint entry) => entry >= Special;

    public static bool IsSpecial(uint entry) => (entry & Special) != 0;

    public static uint MarkSpecial(uint entry) => entry | Special;

    public static uint Faded(uint entry, float share, bool takesOtherParts)
        => entry | (uint)Math.Clamp((int)(share * 128), 1, 127) << FadeShift | (takesOtherParts ? OtherParts : 0);

    public void Clear() => Count = 0;

    public Span<uint> Add(int count)
    {
        int first = Count;
        Count += count;
        if (Count > all.Length) Array.Resize(ref all, Math.Max(all.Length * 2, Count));
        return all.AsSpan(first, count);
    }
}
