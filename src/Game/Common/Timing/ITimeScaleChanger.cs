namespace Halyard.Game.Common.Timing;

/// <summary>Marks whoever pauses or slows the game.</summary>
public interface ITimeScaleChanger;
