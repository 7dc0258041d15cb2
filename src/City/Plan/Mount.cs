namespace Halyard.City.Plan;

/// <summary>What a thing is attached to. One that is on Walls hangs across the street from one to the other, and one on the Bed has
/// sunk into the bottom of the sea.</summary>
public enum Mount { Ground, Road, Wall, Walls, Roof, Bed }
