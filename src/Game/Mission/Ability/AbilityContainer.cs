using Halyard.Game.Content;

namespace Halyard.Game.Mission.Ability;

/// <summary>An equipped ability.</summary>
internal sealed class AbilityContainer(AbilityInfo abilityInfo, IAbility abilityController)
{
    /// <summary>The slot of abilities that a weapon fires.</summary>
    public const int NoSlot = -1;

    public AbilityInfo AbilityInfo => abilityInfo;

    public IAbility AbilityController => abilityController;

    public int SlotIndex { get; set; } = NoSlot;

    /// <summary>Whether the running control mode allows it, and the hero has what it needs.</summary>
    public bool IsAvailable { get; set; }
}
