/*
 * Holds four margins and the sums of opposite ones, which layouts subtract from their room or add
 * to a measured size.
 */
namespace Halyard.Engine.Interface;

/// <summary>Margins on four sides, in reference pixels.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Edges(float all) : this(all, all, all, all) { }

    public Edges(float sides, float ends) : this(sides, ends, sides, ends) { }

    public float Across => Left + Right;
    public float Down => Top + Bottom;
}
