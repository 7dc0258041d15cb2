using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Hud.Notices;

public sealed class NoticeKey : Component, INoticeKey, IPostResolved, IFocusHandler
{
    private const double HoldSeconds = 0.4;

    /// <summary>
    /// Real seconds for which whatever takes the key from something else gets no press, which was meant for that; longer for an advert, which nobody
    /// wants to start by mistake.
    /// </summary>
    private const double DeafSeconds = 0.4, DeafToAdvertsSeconds = 1;

    /// <summary>Metres within which an attacker counts for the offers that help in a fight.</summary>
    private const float FightDistance = 60;

    /// <summary>Seconds without attackers, stars, speed and an offer of the place where he stands, after which the hero is at peace.</summary>
    private const float CalmSeconds = 5;

    /// <summary>Seconds without a tip after which it is the turn of the offers, also once the HUD is back.</summary>
    private const float OpeningSeconds = 1.5f;

    /// <summary>Seconds for which an offer must have been before the player so that nothing hides it again.</summary>
    private const float SeenSeconds = 0.5f;

    /// <summary>Seconds after a tip until an offer takes its place.</summary>
    private const float AsideSeconds = 0.5f;

    /// <summary>Calm seconds that belong to the story after it has said where it goes on.</summary>
    private const float StorySeconds = 60;

    /// <summary>Speed in metres a second from which on nobody reads what can wait.</summary>
    private const float Rush = 10;

    /// <summary>Seconds after them for which presents wait, so that an offer can be read first, with a rest after it.</summary>
    private const float PresentSeconds = 12;

    /// <summary>Seconds at most for which an offer keeps back the one to skip a lesson, which has the same key.</summary>
    private const float MostSkipDelay = 8;

    /// <summary>Highest rank first; within a rank, the newest.</summary>
    private readonly List<(NoticeOffer Offer, double End)> offers = [];

    [Inject] private IInputManager inputManager = null!;
    [Inject] private IGameNotificationsUIController strip = null!;
    [Inject] private IGameNotificationsView stripView = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IAttackers[] attackers = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IActivityOfferPanel activityOfferPanel = null!;
    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private ITutorialView tutorialView = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;

    /// <summary>Whether the strip has the key, and whether only because the offer had collapsed.</summary>
    private bool isOnStrip, isLent;

    /// <summary>Whether the player has selected the offer himself, since the last news.</summary>
    private bool isChosen;

    private bool hasFocus, isFighting;
    private double? heldSince;

    /// <summary>The last known entry. It may get its button later, as that of a quest does when a companion is badly hurt.</summary>
    private (int Id, bool HasButton) lastEntry = (GameNotification.NoId, false);

    /// <summary>Owner of the key when it was pressed. If it has another one at the release, the press is ignored.</summary>
    private (NoticeOffer? Offer, int? Entry) pressedOn;

    /// <summary>What the key did in the last frame, and before it last changed; empty for nothing.</summary>
    private (NoticeOffer? Offer, int? Entry) lastUse, useBefore;

    private double deafUntil, peaceBegins, presentsBegin;
    private float storySecondsLeft;

    /// <summary>Time until which the offers leave the first word to a tip, and until which one is shown.</summary>
    private double tipEnds, standsAsideUntil;

    /// <summary>Time at which the first tips of this place are read; null until one has come.</summary>
    private double? openingEnds;

    public required OfferCard Card { get; init; }

    /// <summary>Whether for a while nobody has been after the hero, no place has offered him anything, and he was not at speed.</summary>
    public bool IsAtPeace => Clock.Now >= peaceBegins;

    /// <summary>The offer on the card.</summary>
    public NoticeOffer? Shown { get; private set; }

    private (int Id, bool HasButton) Entry => strip.Shown is { } shown ? (shown.Id, shown.ViewParams.HasButton) : (GameNotification.NoId, false);

    private bool HasMajorNews => strip.Shown is { Priority: GameNotificationPriority.Major, ViewParams.HasButton: true };

    private bool CanPage => offers.Count + strip.Count > 1;

    public NoticeOffer? Holder => SkipsLesson || isOnStrip || IsWaiting || IsBehindNews ? null : Shown;

    public bool IsInFight => IAttackers.HasAttacker(attackers, playerManager.GetPlayerID(), playerManager.GetPlayerTransform().Position, FightDistance);

    public bool IsStoryFresh => storySecondsLeft > 0;

    public bool IsQuiet => !isFighting && !IsRushing && !IsNoticeSpeaking
        && (Shown is not { IsDiscreet: false, SecondsShown: < OfferCard.UnfoldedSeconds } || IsWaiting || IsUnseen);

    /// <summary>Whether the strip asks for an answer and has not folded yet.</summary>
    private bool IsNoticeSpeaking => strip.Shown is { ViewParams: { HasButton: true } shown } && !(Clock.Now > shown.FoldsAt);

    private bool IsRushing => playerManager.GetPlayerVelocity().Length() > Rush;

    /// <summary>Whether the key skips a lesson, and nothing else.</summary>
    private bool SkipsLesson => tutorialView.OffersSkip;

    /// <summary>Whether the first tips of a place are still being read, one after another.</summary>
    private bool IsOpening => Clock.Now < openingEnds;

    /// <summary>Whether the offer is hidden beside a tip, and at speed, where it would cover the road. Who knows the key gets it all the same.</summary>
    private bool IsUnseen => Shown is { Rank: <= OfferRank.Idle } offer
        && (IsOpening || IsRushing || Clock.Now < standsAsideUntil || (offer.SecondsShown < SeenSeconds && Clock.Now < tipEnds));

    /// <summary>
    /// Whether offers such as a discount wait until a quest is over, and until the strip no longer asks for an answer to something that he was just told,
    /// such as the way back to a lost quest, or belongs to the story.
    /// </summary>
    private bool IsOccupied => !isChosen && (gameConditionManager.IsQuestActive() || HasMajorNews || IsStoryFresh);

    /// <summary>Whether somebody attacks the hero, or the police are after him: nobody goes shopping then.</summary>
    private bool IsInTrouble => isFighting || policeManager.CurrentCriminalStars() > 0;

    /// <summary>Whether the offer waits for the end of a fight or chase, since it is of no use in one, or is not seen while a notice is.</summary>
    private bool IsWaiting => Shown?.Rank <= OfferRank.Idle && (IsInTrouble || !Shown.IsStanding && IsOccupied) || IsUnseen && Entry.HasButton;

    /// <summary>Whether the offer leads to an advert, and the strip to something that he was just told, such as the way back to a lost quest.</summary>
    private bool IsBehindNews => Shown is { IsAdvert: true } && HasMajorNews && !isChosen;

    private (NoticeOffer? Offer, int? Entry) Target => Holder is { } offer ? (offer, null) : (null, strip.Shown?.Id);

    private bool LeadsToAdvert => Target.Offer is { } offer ? offer.IsAdvert : strip.Shown?.ViewParams.IsAdvert == true;

    private (NoticeOffer? Offer, int? Entry) Use => Target.Offer != null || Entry.HasButton ? Target : default;

    public void PostResolved() => inputManager.SubscribeToInputEvent(InputType.Notice, KeyChanged, callWithLastInput: false);

    public void Offer(NoticeOffer offer)
    {
        double end = Clock.Now + offer.Seconds;
        if (!offer.IsStanding && tutorialManager.CurrentElement != null) tutorialManager.SetOffsetToSkipButton(MathF.Min(offer.Seconds, MostSkipDelay));
        if (IndexOf(offer) is var known and >= 0)
        {
            offers[known] = (offer, end);
            return;
        }

        int place = 0;
        while (place < offers.Count && offers[place].Offer.Rank > offer.Rank) place++;
        offers.Insert(place, (offer, end));
        offer.FoldsAt = offer.IsDiscreet ? double.NegativeInfinity : null;
        if (Shown != null && Shown.Rank > offer.Rank) return;
        isChosen = false;
        (Shown, isOnStrip) = (offer, isOnStrip && !isLent && HasMajorNews && offer.Rank < OfferRank.Urgent);
    }

    public void Withdraw(NoticeOffer offer)
    {
        int index = IndexOf(offer);
        if (index < 0) return;

        offers.RemoveAt(index);
        if (Shown == offer) Shown = offers.Count > 0 ? offers[0].Offer : null;
    }

    public bool IsOffered(NoticeOffer offer) => IndexOf(offer) >= 0;

    public void LetRead()
    {
        bool isFirst = openingEnds == null || IsOpening;
        tipEnds = Clock.Now + OpeningSeconds;
        if (isFirst) openingEnds = tipEnds;
        bool isOfferNext = isFirst || IsUnseen;
        if (isOfferNext || !strip.IsAtPeace) presentsBegin = Math.Max(presentsBegin, Clock.Now + (isOfferNext ? PresentSeconds : OpeningSeconds));
    }

    public void StandAside() => standsAsideUntil = Clock.Now + AsideSeconds;

    public void LetStorySettle() => storySecondsLeft = StorySeconds;

    public void OnFocus()
    {
        hasFocus = true;
        // After a quest's reward or a talk, a tip on what comes next goes before all that can wait.
        tipEnds = Math.Max(tipEnds, Clock.Now + OpeningSeconds);
        presentsBegin = Math.Max(presentsBegin, tipEnds);
    }

    public void OnFocusLost() => (hasFocus, heldSince, strip.IsAtPeace) = (false, null, false);

    public void AcceptOffer()
    {
        if (Shown is not { } offer) return;

        if (!offer.IsStanding) Withdraw(offer);
        soundManager.PlayOneShotUI(SoundType.ButtonClick);
        offer.Accept();
    }

    /// <summary>Declines the offer if possible; else selects the next of the offers and then of the strip's notices, and wraps around.</summary>
    public void Page()
    {
        soundManager.PlayOneShotUI(SoundType.SliderTick);
        isLent = false;
        if (Target.Offer is not { } offer)
        {
            isOnStrip = !strip.IsAtEnd;
            isChosen = !isOnStrip;
            if (isOnStrip) strip.ChangeNotificationClicked(toNext: true);
            else strip.ShowFirst();
        }
        else if (offer.Decline != null)
        {
            Withdraw(offer);
            offer.Decline();
        }
        else
        {
            int next = (IndexOf(offer) + 1) % offers.Count;
            (Shown, isOnStrip) = (offers[next].Offer, next == 0 && strip.Count > 0);
            isChosen = !isOnStrip;
        }
        Target.Offer?.FoldsAt = null;
        (lastEntry, lastUse) = (Entry, Use);
    }

    protected override void OnFrame()
    {
        for (int i = offers.Count - 1; i >= 0; i--)
        {
            var (offer, end) = offers[i];
            // What is hidden does not lapse meanwhile.
            if (offer.Rank <= OfferRank.Idle && (IsInTrouble || IsUnseen || !offer.IsStanding && IsOccupied)) offers[i] = (offer, end + Clock.Delta);
            else if (Clock.Now >= end) Withdraw(offer);
        }
        FollowStrip();
        if (Clock.UnscaledNow - heldSince >= HoldSeconds && (CanPage || Target.Offer?.Decline != null))
        {
            heldSince = null;
            if (pressedOn == Target) Page();
        }

        HeedChange();
        stripView.HasKey = Target.Offer == null && !SkipsLesson;
        bool hasOthers = offers.Count > 1 || strip.Count > 1 || strip.Shown?.ViewParams.HasButton == true;
        bool isHidden = IsWaiting || IsUnseen;
        // It has still to say what it is.
        if (isHidden) Shown?.FoldsAt += Clock.Delta;
        Card.Show(isHidden ? null : Shown, hasKey: Holder != null, hasOthers);
    }

    /// <summary>Ignores presses for a moment once the key does something else, unless that is what it did before something flashed up.</summary>
    private void HeedChange()
    {
        if (Use == useBefore && Clock.UnscaledNow < deafUntil) deafUntil = 0;
        else if (Use != lastUse && lastUse != default && Use != default && Use.Offer?.IsAnswer != true)
            (deafUntil, useBefore) = (Clock.UnscaledNow + (LeadsToAdvert ? DeafToAdvertsSeconds : DeafSeconds), lastUse);
        lastUse = Use;
    }

    /// <summary>
    /// Gives the key to major news with a button, instead of to an offer that stands there all the time, and to any notice with a button once the
    /// offer has collapsed, unless that is urgent. In a fight the offers keep the key, and an urgent one stays open.
    /// </summary>
    private void FollowStrip()
    {
        isFighting = IsInFight;
        if (!isFighting && !IsRushing) storySecondsLeft -= Clock.Delta;
        if (tutorialManager.CurrentElement != null && (isFighting || playerManager.IsPlayerCarDrive()) && World.Input.IsUsed
            && !World.Input.IsDown(nameof(InputType.Notice), World.Input.Situation)) tutorialManager.PutOffSkip();
        if (IsInTrouble || IsRushing || activityOfferPanel.Shown != null) peaceBegins = Clock.Now + CalmSeconds;
        if (isFighting || IsRushing) tipEnds = Clock.Now + OpeningSeconds;
        // A tip on where to go, for which peace is enough, comes first.
        strip.IsAtPeace = Clock.Now >= Math.Max(peaceBegins + SeenSeconds, presentsBegin);
        if (isFighting)
        {
            if (isLent) isOnStrip = isLent = false;
            if (Holder is { Rank: OfferRank.Urgent } urgent) urgent.FoldsAt = null;
        }
        else if (Holder is { IsStanding: true, Rank: < OfferRank.Urgent } offer && Clock.Now > offer.FoldsAt && Entry.HasButton) isOnStrip = isLent = true;
        var entry = Entry;
        if (entry != lastEntry)
        {
            isOnStrip = HasMajorNews && Shown?.IsStanding != false;
            isLent = isChosen = false;
        }
        lastEntry = entry;
    }

    private void KeyChanged(float value)
    {
        if (value > 0)
        {
            if (hasFocus && IsRunning && !SkipsLesson && Clock.UnscaledNow >= deafUntil) (heldSince, pressedOn) = (Clock.UnscaledNow, Target);
            return;
        }

        bool isMeant = heldSince != null && pressedOn == Target && Clock.Scale > 0;
        heldSince = null;
        if (!isMeant) return;
        // What waited behind it takes the next press at once.
        lastUse = default;
        if (pressedOn.Offer != null) AcceptOffer();
        else if (strip.Shown?.ViewParams.HasButton == true)
        {
            soundManager.PlayOneShotUI(SoundType.ButtonClick);
            strip.NotificationButtonClicked();
        }
    }

    private int IndexOf(NoticeOffer offer)
    {
        for (int i = 0; i < offers.Count; i++)
            if (offers[i].Offer == offer) return i;
        return -1;
    }
}
