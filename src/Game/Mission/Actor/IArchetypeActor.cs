namespace Halyard.Game.Mission.Actor;

/// <summary>Can hand the hero over to the control mode of another of his forms.</summary>
public interface IArchetypeActor : IPlayerActor
{
    void ChangeArchetypeActor(Type type);
}
