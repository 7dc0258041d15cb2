namespace Halyard.City.Plan;

public enum Solidity
{
    /// <summary>Ground cover such as grass, which takes no room from anything.</summary>
    Cover,

    /// <summary>No collider: one walks over it, under it or through it.</summary>
    None,

    /// <summary>Solid for bodies but not for the camera: posts and trunks.</summary>
    Thin,

    Firm,
}
