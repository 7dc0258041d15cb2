using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>What of the city changes in a mission. The city itself is built with its location.</summary>
internal sealed class CityscapeSubject : Subject
{
    public override void AddTo(ContentAudit audit) => CityPlanCheck.Run(audit);

    public override void AddTo(MissionSetup mission)
    {
        mission.Scene.AddObject("Hill").Add(new MissingHillManager());
        mission.Scene.AddObject("Newsstands").Add(new NewsstandManager());
    }
}
