using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.NPC.Generators;

public abstract class NpcGeneratorEvent : BaseEvent;

public abstract class NpcDied : NpcGeneratorEvent;

/// <summary>Raised when none of the spawned people is alive. More may still come, unless <see cref="NpcGeneratorIsCompleted"/> was raised.</summary>
public abstract class AllNpcAreOver : NpcGeneratorEvent;

/// <summary>Raised when the last one was spawned.</summary>
public abstract class NpcGeneratorIsCompleted : NpcGeneratorEvent;

/// <param name="CurrentCountNpcs">How many are still to be beaten.</param>
/// <param name="MaxNpcs">How many there are in all.</param>
public readonly record struct NpcGeneratorEventParameters(int CurrentCountNpcs, int MaxNpcs);

/// <summary>Spawns waves of enemies, one by one at the spawn points.</summary>
public interface INpcGeneratorManager : IBean, IEventController<NpcGeneratorEvent, NpcGeneratorEventParameters>
{
    /// <summary>How many may be alive at once. A negative number is ignored.</summary>
    int MaxNpcCount { get; set; }

    Wave Wave { get; }

    void Activate();

    /// <summary>Drops the generator. Those who have come stay.</summary>
    void Deactivate();

    void SetGenerator(IGeneratableData data);

    void SetSpawnPosition(IReadOnlyList<Standpoint> positions);

    /// <summary>Removes all who have come and still live, without any event.</summary>
    void ClearAllGeneratedNpc();

    int GetMaxNPCsInGenerator();
}
