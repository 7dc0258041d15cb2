namespace Halyard.Game.Common.Timing;

/// <summary>Marks objects that pause or slow the game.</summary>
public interface ITimeScaleChanger;
