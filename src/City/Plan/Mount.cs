namespace Halyard.City.Plan;

/// <summary>What holds a thing. One that is on Walls hangs across the street from one to the other.</summary>
public enum Mount { Ground, Road, Wall, Walls, Roof }
