namespace Halyard.Game.Content;

/// <summary>A part of a set. Abilities also name their slot.</summary>
public readonly record struct ComplexItemPart(Key<IInfo> Name, int AbilitySlot = -1)
{
    public bool IsAbility => AbilitySlot >= 0;
}
