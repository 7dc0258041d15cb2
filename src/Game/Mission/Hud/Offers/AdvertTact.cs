/*
 * Decides when an advert may be offered without disturbing play. OnFrame pushes the start of calm
 * ahead while there is action, IsCalm compares the clock with it, and TryTakeTurn keeps a separate
 * rest between turns.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Hud.Offers;

public sealed class AdvertTact : Component, IAdvertTact
{
    /// <summary>Seconds of play between two offers, and those without any action before one.</summary>
    private const double Rest = 600, Calm = 8;

    [Inject] private INoticeKey noticeKey = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPoliceManager policeManager = null!;
    private double restEnd, calmBegins;
    private int stars;

    public bool IsCalm => Clock.Now >= calmBegins;

    public bool IsInAction => policeManager.CurrentCriminalStars() > 0 || noticeKey.IsInFight;

    public bool TryTakeTurn()
    {
        // A granted turn is used up at once: one taken at 100 blocks the next until 700, so ask
        // only when ready to offer.
        if (Clock.Now < restEnd) return false;
        restEnd = Clock.Now + Rest;
        return true;
    }

    protected override void OnFrame()
    {
        int before = stars;
        stars = policeManager.CurrentCriminalStars();
        // Only a rise in stars breaks the calm; stars that merely remain let the 8 seconds run
        // out.
        if (stars > before || noticeKey.IsInFight || !currentActorProcessor.GetCurrentActor().IsOnGround()) calmBegins = Clock.Now + Calm;
    }
}
