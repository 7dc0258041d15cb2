namespace Halyard.Game.Content;

/// <summary>One thing of a set. Abilities also say into which slot they go.</summary>
public readonly record struct ComplexItemPart(Key<IInfo> Name, int AbilitySlot = -1)
{
    public bool IsAbility => AbilitySlot >= 0;
}
