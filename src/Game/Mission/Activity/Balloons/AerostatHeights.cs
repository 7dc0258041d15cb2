namespace Halyard.Game.Mission.Activity.Balloons;

/// <summary>Metres by which a balloon lifts each kind of thing above the point that it was tied to.</summary>
public static class AerostatHeights
{
    public const float CarHeight = 10, PDOHeight = 7, NPCHeight = 7;
}
