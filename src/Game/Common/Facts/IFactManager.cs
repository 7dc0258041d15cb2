using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Facts;

/// <summary>Sends the facts of a mission. When <see cref="SendEvent{T}"/> returns, all receivers were called.</summary>
public interface IFactManager : IBean
{
    void SendEvent<T>(T data) where T : struct, IFact;
}
