/*
 * Plays an advertising network out of local posters. Load hands back an Advert and passes its
 * outcome through LocalServices to Arrive, which raises Loaded or FailedToLoad; Show then runs the
 * poster screen and turns its ending into events. A banner is drawn in Arrive itself. The adverts
 * share the banner visual, the screen and the list of unseen posters.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts.Network;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Services;

namespace Halyard.Game.Global.Adverts.Posters;

/// <summary>
/// The local advertising network: shuffled posters of the city's own makers. It has none for a newcomer, who is to like the game first.
/// </summary>
public sealed class LocalAdService : Component, IAdService, IPostResolved
{
    /// <summary>Seconds of play in all from which on nobody is a newcomer, once he has won the first chapter of the story.</summary>
    public const int NewcomerSeconds = 1800;

    /// <summary>
    /// Posters left in the current round. NextPoster refills the list when it is empty, so a poster
    /// comes up once per round, though the last of one round can be the first of the next.
    /// </summary>
    private readonly List<PosterInfo> unseen = [];

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private PosterScreen screen = null!;

    public required PosterVisual Banner { get; init; }

    /// <summary>Whether there are adverts also for a newcomer.</summary>
    public bool ServesNewcomers { get; set; }

    public bool HasUnaskedAdverts => Services.IsTrial;

    private LocalServices Services => World.Companion<LocalServices>();

    /// <summary>
    /// Either condition is enough: with 2000 seconds played but the first quest of the first
    /// non-tutorial line unfinished, the player is still a newcomer. If there is no such line, or
    /// it has no quests, play time alone decides.
    /// </summary>
    private bool IsNewcomer => gameplayTrackingManager.GetTotalPlayTime() < NewcomerSeconds
        || (globalQuestManager.Book.QuestLines.FirstOrDefault(line => !line.IsTutorial)?.QuestList is [var first, ..]
            && !globalQuestManager.IsQuestFinished(first.QuestId));

    /// <summary>
    /// Translate, unlike Show, keeps the poster and its start time, so a change of language swaps
    /// the words without starting the poster over.
    /// </summary>
    public void PostResolved() => localizationManager.AddListener<LanguageChangedEvent>(_ => Banner.Translate(localizationManager), EventContextType.Global);

    public void Initialize(IReadOnlyList<string> consentedPartners, Action started)
    {
        World.Log.Info($"Partners with consent: [{string.Join(", ", consentedPartners)}]");
        Services.Answer(this, started);
    }

    public IAdvert Load(AdFormat format, string unitId, Action<AdEvent> listener)
    {
        var advert = new Advert(this, format, listener);
        // The conditions stand inside the lambda, so they are judged when the answer comes and not
        // at the request. A rewarded advert depends on the newcomer rule, the other formats on
        // HasUnaskedAdverts.
        Services.Answer(this, () => advert.Arrive(Services.IsWorking && (format == AdFormat.Rewarded ? ServesNewcomers || !IsNewcomer : HasUnaskedAdverts)));
        return advert;
    }

    private PosterInfo NextPoster()
    {
        if (unseen.Count == 0) unseen.AddRange(databaseManager.GetAllInfoByType<PosterInfo>());
        var poster = World.RandomFor("Adverts").Pick(unseen);
        unseen.Remove(poster);
        return poster;
    }

    private sealed class Advert(LocalAdService service, AdFormat format, Action<AdEvent> listener) : IAdvert
    {
        private bool isDestroyed;

        public void Arrive(bool isLoaded)
        {
            // The unit may have dropped the advert before its answer came. Without this check, a
            // banner toggled off in the meantime would appear after all.
            if (isDestroyed) return;
            if (isLoaded && format == AdFormat.Banner)
            {
                service.Banner.Object.IsActive = true;
                service.Banner.Show(service.NextPoster(), service.localizationManager);
            }
            Tell(isLoaded ? AdEvent.Loaded : AdEvent.FailedToLoad);
        }

        public void Show()
        {
            // Tested before NextPoster is called, so a failed showing uses up no poster.
            if (service.Services.Condition == ServiceCondition.Failing)
            {
                service.Services.Answer(service, () => Tell(AdEvent.FailedToShow));
                return;
            }
            // The events are raised after the screen has ended, and their order matters: Opening
            // sets NetworkRewardedAd to Started, so coming after RewardEarned it would undo
            // Completed and bring back the wait for a reward.
            service.screen.Show(service.NextPoster(), format == AdFormat.Rewarded, watched => service.Services.Answer(service, () =>
            {
                Tell(AdEvent.Opening);
                if (watched && format == AdFormat.Rewarded) Tell(AdEvent.RewardEarned);
                Tell(AdEvent.Closed);
            }));
        }

        public void Destroy()
        {
            isDestroyed = true;
            // Banner adverts share one visual, so destroying an old one after its successor
            // arrived would hide the new one. NetworkAdUnit.LoadNew therefore has to destroy
            // before it loads.
            if (format == AdFormat.Banner) service.Banner.Object.IsActive = false;
        }

        private void Tell(AdEvent news)
        {
            if (!isDestroyed) listener(news);
        }
    }
}
