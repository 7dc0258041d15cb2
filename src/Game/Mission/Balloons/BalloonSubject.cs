using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Balloons;

/// <summary>Balloons that lift cars, people and props, and the rope that tows them.</summary>
internal sealed class BalloonSubject : Subject
{
    public override void AddTo(MissionSetup mission)
    {
        mission.World.Preload.Models([Balloon.Model]);
        var balloons = mission.AddHolder("Balloons");
        TowRope.AddTo(balloons);
        balloons.Add(new AerostatManager());
    }
}
