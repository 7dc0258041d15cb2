using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Common.Facts;

/// <summary>Registers the fact receivers of its scene with the global dispatcher, for as long as the scene lives.</summary>
[Singleton]
public sealed class FactManager : Component, IFactManager, IPostResolved
{
    [Inject] private readonly IGlobalFactManager globalFactManager = null!;
    [Inject] private readonly IFactReceiver[] receivers = null!;

    public void PostResolved() => globalFactManager.AddReceivers(receivers, Lifetime.Of(EventContextType.Scene));

    public void SendEvent<T>(T data) where T : struct, IFact => globalFactManager.SendEvent(data);
}
