using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Common.Facts;

/// <summary>Dispatches each fact to the receivers of its type, in the order of registration. It allocates nothing: facts come by the dozen.</summary>
public sealed class FactReceiverCollection
{
    private readonly Roster<IFactReceiver> receivers = new();

    public int Count => receivers.Count;

    public void Add(IFactReceiver receiver, Lifetime? lifetime = null) => receivers.Add(receiver, lifetime);

    public void Remove(IFactReceiver receiver) => receivers.Remove(receiver);

    public void ReceiveEvent<T>(T data) where T : struct, IFact
    {
        foreach (var receiver in receivers.FirstToLast())
        {
            (receiver as IFactReceiver<T>)?.ReceiveEvent(data);
            (receiver as IFactReceiverGroup)?.Receivers.ReceiveEvent(data);
        }
    }
}
