using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Hud.Look;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Activity.Places;

/// <param name="UseLocalization">False shows the description as it is.</param>
/// <param name="CountsTo">Time to which the text counts down.</param>
/// <param name="IsOpen">False for a card that only says when there will be something to accept.</param>
/// <param name="ComesFirst">Whether it has the key also beside a vehicle.</param>
public sealed record ActivityOffer(
    string Icon, string DescriptionKey, bool UseLocalization = true, double? CountsTo = null, bool IsOpen = true, bool ComesFirst = false);

public abstract class AcceptOfferEvent : BaseEvent;

public readonly record struct AcceptOfferData(int AcceptedOfferId);

/// <summary>
/// The card that offers an activity where the hero stands: a quest, a mini-game. The interact key accepts it. A card stays until its owner removes
/// it, and newer ones wait.
/// </summary>
public interface IActivityOfferPanel : IBean, IEventController<AcceptOfferEvent, AcceptOfferData>
{
    /// <summary>The card that has the interact key now.</summary>
    ActivityOffer? Shown { get; }

    /// <summary>
    /// The vehicle that the interact key would open. It takes precedence over most cards while he touches it, or its side is nearer than the card's place.
    /// </summary>
    Transform? Rival { get; set; }

    /// <param name="activityOffer">What is on the card.</param>
    /// <param name="place">Where it is.</param>
    /// <returns>The card's id.</returns>
    int Add(ActivityOffer activityOffer, Vector3 place);

    void Remove(int id);
}

public sealed class ActivityOfferPanel : Component, IActivityOfferPanel
{
    private const float AboveFoot = 250;

    /// <summary>Metres from a vehicle's side at which he touches it.</summary>
    private const float Touch = 0.6f;

    /// <summary>Speed in metres a second below which a driver stops at a place.</summary>
    private const float Stopping = 3;

    private readonly EventController<AcceptOfferEvent, AcceptOfferData> eventController = new();
    private readonly List<(int Id, ActivityOffer Offer, Vector3 Place)> containers = [];

    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IInputManager inputManager = null!;

    private SceneObject card = null!;
    private NoticeFlag icon = null!;
    private Label description = null!;
    private KeyPrompt button = null!;
    private (int Id, ActivityOffer Offer, Vector3 Place)? currentContainer;
    private (ActivityOffer? Offer, int SecondsLeft, bool IsAtWheel) written;

    /// <summary>Offer that is shown; none at the wheel, where the key opens the door.</summary>
    public ActivityOffer? Shown => currentContainer is var (_, offer, place) && !playerManager.IsPlayerCarDrive() && (offer.ComesFirst || !IsRivalNearer(place))
        ? offer : null;

    /// <summary>What the card is about: at the wheel a quest, for which he has to get out, once he is slow enough to mean it.</summary>
    private ActivityOffer? OnCard => currentContainer is var (_, offer, _) && offer.ComesFirst && IsStoppedAtWheel ? offer : Shown;

    private bool IsStoppedAtWheel => playerManager.IsPlayerCarDrive() && playerManager.GetPlayerVelocity().Length() < Stopping;

    public Transform? Rival { get; set; }

    EventController<AcceptOfferEvent, AcceptOfferData> IEventController<AcceptOfferEvent, AcceptOfferData>.Events => eventController;

    public static void AddTo(SceneObject hud)
    {
        var panel = hud.Add(new ActivityOfferPanel());
        var card = panel.card = BesideHero.AddTo(hud, "PlaceOffer", AboveFoot, 660).AddColumn("Card", spacing: 10, padding: new(14, 10)).Fit().Object;
        card.IsActive = false;
        card.Add(new Backdrop(BackdropKind.Dark));
        card.Add(new Motions()).With(nameof(Moves), Global.Interface.Look.Moves.Hoisted);
        var head = card.AddCardLine("Head", 56);
        panel.icon = NoticeFlag.AddTo(head);
        panel.description = head.AddLabel("Title", "", Letters.Figure, Palette.Cloth);
        Sewing.AreaOf(panel.description).Fit();
        panel.button = KeyPrompt.AddTo(card.AddCardLine("Key", 44), InputType.Interact, panel.OnTap);
    }

    public int Add(ActivityOffer activityOffer, Vector3 place)
    {
        containers.Add((generatorID.GetUniqueID(), activityOffer, place));
        currentContainer ??= containers[^1];
        return containers[^1].Id;
    }

    public void Remove(int id)
    {
        containers.RemoveAll(container => container.Id == id);
        if (currentContainer?.Id == id) currentContainer = containers.Count > 0 ? containers[^1] : null;
    }

    /// <summary>Rewrites the card when it is shown again, since the language may have changed while the HUD was away.</summary>
    protected override void OnEnable() => written = default;

    protected override void OnFrame()
    {
        // The key is read here, because the command that it raises is held back while a card shows.
        bool isPressed = Clock.Scale > 0 && !World.Input.IsPointerFree && World.Input.Bindings.Find(nameof(InputType.Interact))?.WasPressed(World.Input) == true;
        if (isPressed && card.IsActive && !written.IsAtWheel) AcceptOffer();
        var offer = OnCard;
        card.IsActive = offer != null;
        int secondsLeft = (int)Math.Ceiling(Math.Max(0, (offer?.CountsTo ?? 0) - Clock.Now));
        bool isAtWheel = playerManager.IsPlayerCarDrive();
        if (written == (offer, secondsLeft, isAtWheel)) return;
        bool isNew = written.Offer != offer || written.IsAtWheel != isAtWheel;
        written = (offer, secondsLeft, isAtWheel);
        if (offer == null) return;
        icon.Show(offer.Icon, Palette.Amber);
        string left = secondsLeft < 3600 ? Durations.Short(secondsLeft) : Durations.Hours(secondsLeft);
        var text = new LocalizationManager.String(offer.DescriptionKey, offer.CountsTo == null ? [] : [left]);
        description.Text = offer.UseLocalization ? localizationManager.Translate(text) : offer.DescriptionKey;
        if (!isNew) return;
        button.Words = localizationManager.Translate(isAtWheel ? "Get out" : "Start game");
        button.Object.Parent!.IsActive = offer.IsOpen;
        card.Get<Motions>().Play(nameof(Moves));
    }

    private bool IsRivalNearer(Vector3 place)
    {
        if (Rival is not { Object.IsAlive: true } vehicle) return false;
        var hero = playerManager.GetPlayerPosition();
        var side = vehicle.Object.Find<Collider>()?.ClosestPoint(hero) ?? vehicle.Position;
        return Vector3.Distance(side.Flat(), hero.Flat()) - Touch < Vector3.Distance(place.Flat(), hero.Flat());
    }

    private void AcceptOffer()
    {
        if (currentContainer is ({ } id, { IsOpen: true }, _)) eventController.RaiseEvent<AcceptOfferEvent>(new(id));
    }

    /// <summary>Does for a finger what the key does: at the wheel that opens the door.</summary>
    private void OnTap()
    {
        if (!written.IsAtWheel)
        {
            AcceptOffer();
            return;
        }
        inputManager.RaiseLogicalInputEvent(InputType.Interact, true);
        inputManager.RaiseLogicalInputEvent(InputType.Interact, false);
    }
}
