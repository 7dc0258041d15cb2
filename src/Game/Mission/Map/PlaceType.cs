/*
 * Tells kinds of place apart; an unset value reads as None.
 */
namespace Halyard.Game.Mission.Map;

public enum PlaceType { None = 0, Home = 1, Hospital = 2, Police = 3, TutorialStart = 4, Port = 5, Prison = 6 }
