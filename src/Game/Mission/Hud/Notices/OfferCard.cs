/*
 * Builds and drives the card for the offer of the notice key. AddTo makes the card, its NoticeKey
 * and the parts of the panel, and ties taps on them to the key. Show takes the current offer,
 * decides whether the card is gone, folded or open, and calls Write only when the offer, its name
 * or its price differs from what was last written. A change of language calls Write too.
 */
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Hud.Look;
using Halyard.Game.Mission.Input.OnScreen;
using Halyard.Game.Mission.Player.Displays;

namespace Halyard.Game.Mission.Hud.Notices;

/// <summary>Shows the offer of the notice key. One that waits for long is collapsed to its flag, its key and what that does.</summary>
public sealed class OfferCard : Component, IPostResolved
{
    /// <summary>Seconds for which an offer or a notice speaks before it folds.</summary>
    public const double UnfoldedSeconds = 8;

    [Inject] private ILocalizationManager localizationManager = null!;

    private Visitor visitor = null!;
    private Motions motions = null!;
    private NoticeFlag flag = null!;
    private Label title = null!;
    private KeyPrompt answer = null!, holdPrompt = null!, foldedKey = null!;
    private SceneObject keys = null!;
    /// <summary>
    /// What was last written to the labels; Show compares the offer with it to know when to write
    /// again.
    /// </summary>
    private NoticeOffer? shown;
    private Func<string>? shownName;
    private int shownPrice;

    /// <summary>Name of the offer as the player reads it; null while none is shown.</summary>
    public string? Title => shown == null ? null : title.Plain;

    /// <summary>Adds the card to a column, and the key that it belongs to.</summary>
    public static NoticeKey AddTo(SceneObject screen, SceneObject column)
    {
        // Show and Write use the parts that are built below, so a card works only when it is made
        // here.
        var card = screen.Add(new OfferCard());
        var key = screen.Add(new NoticeKey { Card = card });
        var panel = column.AddColumn("Offer", spacing: 10, padding: new(14, 10), align: 1).Fit().Object;
        panel.Add(new Backdrop(BackdropKind.Dark));
        card.visitor = Visitor.AddTo(panel);
        card.motions = panel.Add(new Motions()).With("Hoist", HudCloth.Hoisted);

        var head = panel.AddCardLine("Head", 56);
        head.Add(new TapButton(key.AcceptOffer));
        card.foldedKey = KeyPrompt.AddTo(head, InputType.Notice, null);
        card.flag = NoticeFlag.AddTo(head);
        card.title = head.AddLabel("Title", "", Letters.Lead, Palette.Cloth);
        Sewing.AreaOf(card.title).Fit();

        card.keys = panel.AddCardLine("Keys", 40);
        card.answer = KeyPrompt.AddTo(card.keys, InputType.Notice, key.AcceptOffer, Letters.Body);
        card.holdPrompt = KeyPrompt.AddTo(card.keys, null, key.Page, Letters.Body);
        return key;
    }

    /// <summary>
    /// Words are translated only when they are written, so those on display would otherwise stay in
    /// the old language.
    /// </summary>
    public void PostResolved() => localizationManager.AddListener<LanguageChangedEvent>(_ =>
    {
        if (shown != null) Write(shown);
    }, EventContextType.Scene);

    public void Show(NoticeOffer? offer, bool hasKey, bool hasOthers)
    {
        // Set at the first showing and kept until it is cleared: an offer first shown at 100 is
        // due to fold after 108, even if another took its place meanwhile.
        if (offer != null) offer.FoldsAt ??= Clock.Now + UnfoldedSeconds;
        // For fingers the words are the button.
        bool isTouched = World.Input.LastDevice == Device.Touch, isFolded = offer?.IsStanding == true && Clock.Now > offer.FoldsAt && !isTouched;
        // A flag alone says nothing, and has nothing to press.
        if (offer == null || isFolded && !hasKey)
        {
            // Once forgotten, the same offer counts as new on its return, so it is written and
            // hoisted again.
            shown = null;
            visitor.Leave();
            return;
        }

        // Adds one frame's time per call, so the count is right only if Show runs once a frame.
        offer.SecondsShown += Clock.Delta;
        // Name is compared as a delegate, without asking it; a new text from the same delegate is
        // not noticed here.
        if (offer != shown || shownName != offer.Name || shownPrice != offer.Price)
        {
            if (offer != shown) motions.Play("Hoist");
            (shown, shownName, shownPrice) = (offer, offer.Name, offer.Price);
            Write(offer);
            visitor.Stay();
        }

        // Icon, time and device can change while the offer stays the same, so these are set at
        // every call.
        flag.Show(offer.Icon, offer.Flag);
        title.Object.IsActive = !isFolded;
        keys.IsActive = !isFolded && (hasKey || isTouched);
        foldedKey.Object.IsActive = isFolded;
        holdPrompt.Object.IsActive = offer.Decline != null || hasOthers;
    }

    private void Write(NoticeOffer offer)
    {
        // The title also stands in when Name gives null.
        title.Text = offer.Name?.Invoke() ?? localizationManager.Translate(offer.TitleKey);
        string words = localizationManager.Translate(offer.AnswerKey);
        answer.Words = offer.Price > 0 ? localizationManager.SayNamed(words, VelmorUtils.FormatNumber(offer.Price)) : words;
        foldedKey.Words = offer.IsDiscreet ? "" : words;
        holdPrompt.Words = localizationManager.Translate(offer.Decline != null ? "HoldToDecline" : "HoldForNext");
    }
}
