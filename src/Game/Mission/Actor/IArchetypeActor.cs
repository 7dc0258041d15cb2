namespace Halyard.Game.Mission.Actor;

/// <summary>A control mode that continues when the hero takes on another form.</summary>
public interface IArchetypeActor : IPlayerActor
{
    void TakeForm();
}
