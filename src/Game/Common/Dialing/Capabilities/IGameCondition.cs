namespace Halyard.Game.Common.Dialing;

/// <summary>Marks whoever answers questions about the state of the game.</summary>
public interface IGameCondition;

internal sealed partial class DialerNullWrapper : IGameCondition;
