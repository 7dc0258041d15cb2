/*
 * Values number the cells of the shadow picture, three to a row: Tank, 8, is column 2, row 2.
 */
namespace Halyard.Game.Mission.Location.Shadows;

public enum ShadowPrototype { Debug = 0, Air = 1, Bike0 = 2, Bike1 = 3, Car0 = 4, Car1 = 5, Npc = 6, Player = 7, Tank = 8 }
