using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Moves;

/// <summary>Swimming, falling, gliding, flying and skating.</summary>
internal sealed class MovesSubject : Subject
{
    public override void AddTo(MissionSetup mission)
    {
        mission.Actors.Add(new FishedOutOfWater());
        mission.Actors.Add(new AbsentMoves());
    }
}
