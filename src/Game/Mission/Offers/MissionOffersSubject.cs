using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Offers;

/// <summary>Offers that stop a mission: a cheaper weapon after a quest, and the store's timed offer.</summary>
internal sealed class MissionOffersSubject : Subject
{
    public override void AddTo(MissionSetup mission)
    {
        OfferPanelView.AddTo(mission.Canvas);
        LimitedOfferView.AddTo(mission.Canvas);
    }
}
