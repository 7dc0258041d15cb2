using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>What happens in the streets without the hero's doing.</summary>
internal sealed class StreetsSubject : Subject
{
    public override void AddTo(MissionSetup mission)
    {
        var streets = mission.AddHolder("Streets");
        streets.Add(new PseudoActivityManager());
        streets.Add(new StreetScripting());
    }

    public override void AddTo(ContentAudit audit)
        => StreetScenePlan.Read(audit.Content, audit.FaultsOf(StreetScenePlan.File), new(audit.Content, audit.Catalogue));
}
