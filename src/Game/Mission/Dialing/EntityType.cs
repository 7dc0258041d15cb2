namespace Halyard.Game.Mission.Dialing;

/// <summary>The kinds of things that managers own. PDO is a prop that turns physical when it is hit.</summary>
public enum EntityType { NPC = 0, Vehicle = 1, PDO = 2, Boss = 3 }
