using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Facts;

/// <summary>Where a mission tells what happens in it. When <see cref="SendEvent{T}"/> returns, everybody has heard of it.</summary>
public interface IFactManager : IBean
{
    void SendEvent<T>(T data) where T : struct, IFact;
}
