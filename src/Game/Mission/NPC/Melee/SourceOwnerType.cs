namespace Halyard.Game.Mission.NPC.Melee;

/// <summary>What a blow can meet. PDO is a prop that turns physical when it is hit.</summary>
public enum SourceOwnerType { NPC = 0, Vehicle = 1, PDO = 2, Boss = 3 }
