using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Facts;

/// <summary>Marks beans that receive facts; all of them are registered automatically.</summary>
public interface IFactReceiver : IBean;

/// <summary>Receives one kind of fact. Implement it once for each kind.</summary>
public interface IFactReceiver<in T> : IFactReceiver where T : struct, IFact
{
    void ReceiveEvent(T data);
}
