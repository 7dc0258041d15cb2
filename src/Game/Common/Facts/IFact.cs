namespace Halyard.Game.Common.Facts;

/// <summary>Marks the records that say that something happened in a mission.</summary>
public interface IFact;
