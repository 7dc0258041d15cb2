namespace Halyard.Game.Content;

/// <summary>Decides which quests are played in a location.</summary>
public enum QuestLocationType { Undefined = -1, Main = 0, External = 1, Tutorial = 2 }
