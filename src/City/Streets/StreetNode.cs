using System.Numerics;

namespace Halyard.City.Streets;

/// <summary>A place where streets meet, bend into each other or end.</summary>
public sealed class StreetNode(int id, Vector2 at)
{
    public int Id => id;
    public Vector2 At => at;
    public float Height { get; set; }

    /// <summary>Counter-clockwise.</summary>
    public List<StreetArm> Arms { get; } = [];

    public bool IsDeadEnd => Arms.Count == 1;

    /// <summary>The street at whose end cars turn round here, though a path may go on.</summary>
    public StreetArm? Turning => Arms.Count(arm => arm.Edge.Kind.ForCars) == 1 ? Arms.First(arm => arm.Edge.Kind.ForCars) : null;

    public bool IsJunction => Arms.Count(arm => arm.Edge.Kind.ForCars) > 2;

    /// <summary>Cars turn left across oncoming ones here, so no two streets may have green together.</summary>
    public bool GivesGreenAlone { get; set; }

    /// <summary>Mostly where two main roads meet; elsewhere the lesser road gives way.</summary>
    public bool HasSignals => GivesGreenAlone || Arms.Count(arm => arm.Edge.Kind.Signals) > 2;
}
