using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Facts;

public interface IGlobalFactManager : IBean
{
    /// <summary>Registers receivers. Known ones keep their place and their lifetime.</summary>
    void AddReceivers(IReadOnlyList<IFactReceiver> newReceivers, Lifetime? lifetime);

    void SendEvent<T>(T data) where T : struct, IFact;
}
