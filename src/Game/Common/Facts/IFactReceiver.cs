using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Facts;

/// <summary>Marks whoever is interested in facts; all such beans are found and told without asking.</summary>
public interface IFactReceiver : IBean;

/// <summary>Wants to hear of one kind of fact. Implement it once for each kind.</summary>
public interface IFactReceiver<in T> : IFactReceiver where T : struct, IFact
{
    void ReceiveEvent(T data);
}
