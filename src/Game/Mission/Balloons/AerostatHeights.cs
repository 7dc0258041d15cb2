namespace Halyard.Game.Mission.Balloons;

/// <summary>Lifting heights in metres by kind of object, above the point at which it was attached.</summary>
public static class AerostatHeights
{
    public const float CarHeight = 10, PDOHeight = 7, NPCHeight = 7;
}
