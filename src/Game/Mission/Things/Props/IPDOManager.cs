using System.Numerics;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Things.Props;

/// <summary>Owns all props, and implements the dialer's capabilities for them.</summary>
public interface IPDOManager : ICollisionEnterManager, IDynamicObjectHolder
{
    /// <summary>Whether all props of the active sectors are solid.</summary>
    bool ActivateQueryIsEmpty();

    /// <summary>Whether a place is at a chest. A shot there is meant for its lock.</summary>
    bool IsAtChest(Vector3 place);

    /// <summary>Whether a closed chest lies before the hero, a few steps away at most.</summary>
    bool IsChestNear();

    /// <summary>Finds the chest for which a blow or kick of the hero is meant: the one at which he stands and which he faces.</summary>
    (int Id, Vector3 Middle)? FindChestAtHand();

    /// <summary>Gives a quest's prop an id. It stays hidden until the caller shows it with <see cref="PseudoDynamicObject.TogglePDO"/>.</summary>
    void SetUpQuestPDO(QuestPseudoDynamicObject questPdo);

    /// <summary>Takes a quest's prop out of the world, in whatever state it is.</summary>
    void RemoveQuestPDO(QuestPseudoDynamicObject questPdo);
}
