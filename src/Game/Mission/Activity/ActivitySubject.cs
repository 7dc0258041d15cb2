/*
 * Adds a holder with the activity components to the mission, then hangs the offer panel on the
 * common canvas, which is looked up by name and is expected to exist when AddTo runs.
 */
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Hud;

namespace Halyard.Game.Mission.Activity;

/// <summary>Mini-games, the jail and what else happens beside the quests.</summary>
internal sealed class ActivitySubject : Subject
{
    public override void AddTo(MissionSetup mission)
    {
        var activity = mission.AddHolder("Activity");
        activity.Add(new PlayerInAreaTracker());
        activity.Add(new PlayerActivityManager());
        activity.Add(new ActivityContainerController());
        activity.Add(new VenueProcessor());
        ActivityOfferPanel.AddTo(mission.Screens.FindNamed(MissionCanvas.Common)!);
    }
}
