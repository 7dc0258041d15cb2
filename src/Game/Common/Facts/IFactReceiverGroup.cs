namespace Halyard.Game.Common.Facts;

/// <summary>A receiver that forwards all facts to others.</summary>
public interface IFactReceiverGroup : IFactReceiver
{
    FactReceiverCollection Receivers { get; }
}
