using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Traffic.Roads;

namespace Halyard.Game.Mission.Traffic;

/// <summary>The roads and what drives on them.</summary>
internal sealed class TrafficSubject : Subject
{
    public override void AddTo(MissionSetup mission) => mission.AddHolder("Traffic").Add(new RoadManager());
}
