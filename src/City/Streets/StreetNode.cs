using System.Numerics;

namespace Halyard.City.Streets;

/// <summary>A node of the street graph: a junction, a bend into another street, or an end.</summary>
public sealed class StreetNode(int id, Vector2 at)
{
    public int Id => id;
    public Vector2 At => at;
    public float Height { get; set; }

    /// <summary>The streets at the node, counter-clockwise.</summary>
    public List<StreetArm> Arms { get; } = [];

    public bool IsDeadEnd => Arms.Count == 1;

    /// <summary>The street at whose end cars turn round here, though a path may go on.</summary>
    public StreetArm? Turning => Arms.Count(arm => arm.Edge.Kind.ForCars) == 1 ? Arms.First(arm => arm.Edge.Kind.ForCars) : null;

    public bool IsJunction => Arms.Count(arm => arm.Edge.Kind.ForCars) > 2;

    /// <summary>Whether no two streets may have green together, because cars turn left across oncoming ones here.</summary>
    public bool GivesGreenAlone { get; set; }

    /// <summary>Whether the junction has traffic lights: mostly where two main roads meet; elsewhere the lesser road gives way.</summary>
    public bool HasSignals => GivesGreenAlone || Arms.Count(arm => arm.Edge.Kind.Signals) > 2;
}
