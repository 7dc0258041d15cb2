/*
 * Names the groups by which PseudoActivityManager enables street scenes; Default and FastFood are
 * enabled from the start.
 */
namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>Groups of street scenes.</summary>
public enum PseudoActivityGroup
{
    Default = 0, FastFood = 1,
    MiniBoss = 10, MiniBoss1 = 11, MiniBoss2 = 12, MiniBoss3 = 13, MiniBoss4 = 14,
    ZombiePolice_1 = 21, ZombiePolice_2 = 22, ZombiePolice_3 = 23, ZombiePolice_4 = 24, ZombiePolice_5 = 25,
}
