namespace Halyard.Game.Mission.Dialing;

/// <summary>Says what kind of things a manager owns; part of the capabilities that treat them differently.</summary>
public interface IEntityProcessor
{
    EntityType GetTargetType();
}

internal sealed partial class DialerNullWrapper : IEntityProcessor
{
    public EntityType GetTargetType() => EntityType.Vehicle;
}
