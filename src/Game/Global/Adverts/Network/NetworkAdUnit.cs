/*
 * Holds a single advert and the outcome of its loading. LoadNew discards the old advert and
 * requests the next; Hear records whether it arrived and passes later events to the subclass
 * through OnEvent. A failed load stays flagged until LoadNew is called again.
 */
namespace Halyard.Game.Global.Adverts.Network;

/// <summary>Keeps one advert of a format loaded.</summary>
internal abstract class NetworkAdUnit(IAdService service, AdFormat format, string id)
{
    private IAdvert? advert;
    private bool isLoaded, isFailedToLoad;

    public bool IsReady() => isLoaded;

    public bool IsFailedToLoad() => isFailedToLoad;

    public void LoadNew()
    {
        Destroy();
        advert = service.Load(format, id, Hear);
    }

    protected void Destroy()
    {
        advert?.Destroy();
        (advert, isLoaded, isFailedToLoad) = (null, false, false);
    }

    protected void ShowAdvert()
    {
        // Cleared first, so IsReady stays false until a LoadNew has delivered the next advert.
        isLoaded = false;
        advert?.Show();
    }

    /// <summary>Handles all events but the outcome of loading.</summary>
    protected virtual void OnEvent(AdEvent news) { }

    private void Hear(AdEvent news)
    {
        if (news == AdEvent.Loaded) isLoaded = true;
        else if (news == AdEvent.FailedToLoad) isFailedToLoad = true;
        else OnEvent(news);
    }
}
