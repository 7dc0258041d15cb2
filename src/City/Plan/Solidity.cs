namespace Halyard.City.Plan;

public enum Solidity
{
    /// <summary>Grass and the like, which takes no room from anything.</summary>
    Cover,

    /// <summary>One walks over it, under it or through it.</summary>
    None,

    /// <summary>Stops a body, but hides nobody: the camera passes it.</summary>
    Thin,

    Firm,
}
