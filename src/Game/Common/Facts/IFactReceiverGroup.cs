namespace Halyard.Game.Common.Facts;

/// <summary>A receiver that passes all facts on to others.</summary>
public interface IFactReceiverGroup : IFactReceiver
{
    FactReceiverCollection Receivers { get; }
}
