namespace Halyard.Game.Common.Facts;

/// <summary>Marks records that report something that happened in a mission.</summary>
public interface IFact;
