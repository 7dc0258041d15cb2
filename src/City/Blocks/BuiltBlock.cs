using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>The buildings, yards and things of one block, or of all of them.</summary>
public sealed class BuiltBlock
{
    public List<Area> Lots { get; } = [];
    public List<Building> Buildings { get; } = [];

    /// <summary>Things that the yards ask for; not all of them find room.</summary>
    public List<Thing> Things { get; } = [];

    public List<Yard> Yards { get; } = [];
    public List<Passage> Passages { get; } = [];

    /// <summary>Ground in yards that is marked out for a stack of goods.</summary>
    public List<Area> Bays { get; } = [];

    public void Add(BuiltBlock other)
    {
        Lots.AddRange(other.Lots);
        Buildings.AddRange(other.Buildings);
        Things.AddRange(other.Things);
        Yards.AddRange(other.Yards);
        Passages.AddRange(other.Passages);
        Bays.AddRange(other.Bays);
    }
}
