using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Facts;

/// <summary>Dispatches every fact. Receivers of the global context, such as the statistics, get those of all missions.</summary>
[Singleton]
public sealed class GlobalFactManager : Component, IGlobalFactManager, IPostResolved
{
    [Inject] private readonly IFactReceiver[] globalReceivers = null!;

    private readonly FactReceiverCollection receivers = new();

    public int ReceiversCount => receivers.Count;

    public void PostResolved() => AddReceivers(globalReceivers, null);

    public void AddReceivers(IReadOnlyList<IFactReceiver> newReceivers, Lifetime? lifetime)
    {
        foreach (var receiver in newReceivers) receivers.Add(receiver, lifetime);
    }

    public void SendEvent<T>(T data) where T : struct, IFact => receivers.ReceiveEvent(data);
}
