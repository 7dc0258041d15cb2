using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Hud.Offers;

/// <summary>Keeps the adverts that the HUD offers by itself out of all action, and far apart from each other.</summary>
internal sealed class AdvertTact(Clock clock) : ISubBean
{
    /// <summary>Seconds of play between two offers, and those without any action before one.</summary>
    private const double Rest = 600, Calm = 8;

    [Inject] private INoticeKey noticeKey = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPoliceManager policeManager = null!;
    private double restEnd, calmBegins;
    private int stars;

    /// <summary>Whether for a while nobody has attacked him or found him out, and he has neither swum, fallen nor flown.</summary>
    public bool IsCalm => clock.Now >= calmBegins;

    /// <summary>Called once a frame.</summary>
    public void Process()
    {
        int before = stars;
        stars = policeManager.CurrentCriminalStars();
        if (stars > before || noticeKey.IsInFight || !currentActorProcessor.GetCurrentActor().IsOnGround()) calmBegins = clock.Now + Calm;
    }

    /// <summary>Whether an offer may be made now. If so, the next one waits.</summary>
    public bool TryOffer()
    {
        if (!IsCalm || clock.Now < restEnd) return false;
        restEnd = clock.Now + Rest;
        return true;
    }
}
