namespace Halyard.Game.Mission.Dialing;

/// <summary>Names the kind of entities that a manager owns, for capabilities that treat them differently.</summary>
public interface IEntityProcessor
{
    EntityType GetTargetType();
}

internal sealed partial class DialerNullWrapper : IEntityProcessor
{
    public EntityType GetTargetType() => EntityType.Vehicle;
}
