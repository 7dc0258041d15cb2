using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Mission.Equipment;

/// <summary>Uses up what the hero carries, and tells when he wears something else.</summary>
public interface IInventoryManager : IBean, IEventController<InventoryEvent, InventoryEventParametrs>
{
    /// <summary>False if there is none, or if the player wants to decide for himself.</summary>
    bool UseExtraUsable(string usableId);
}
