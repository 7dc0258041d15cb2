/*
 * Puts the weapon analytics component on a holder of its own when a mission is set up.
 */
using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Analytics;

/// <summary>Analytics that need a mission.</summary>
internal sealed class WeaponAnalyticsSubject : Subject
{
    public override void AddTo(MissionSetup mission) => mission.AddHolder("WeaponAnalytics").Add(new WeaponAnalyticsManager());
}
