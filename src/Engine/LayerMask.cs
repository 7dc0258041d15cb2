/*
 * Packs a set of layers into 32 bits, bit n for layer n, so union, intersection and complement
 * each take one bitwise operation.
 */
namespace Halyard.Engine;

/// <summary>A set of layers.</summary>
public readonly record struct LayerMask(uint Bits)
{
    public static LayerMask Everything => new(uint.MaxValue);
    public static LayerMask Nothing => default;

    /// <summary>
    /// The index wraps at 32: 33 asks for layer 1.
    /// </summary>
    public bool Has(int layer) => (Bits >> (layer & 31) & 1) != 0;

    public static LayerMask Of(int layer) => new(1u << (layer & 31));

    public static LayerMask operator |(LayerMask a, LayerMask b) => new(a.Bits | b.Bits);
    public static LayerMask operator &(LayerMask a, LayerMask b) => new(a.Bits & b.Bits);
    public static LayerMask operator ~(LayerMask mask) => new(~mask.Bits);
}
