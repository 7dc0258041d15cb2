using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Equipment;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player.Displays;

namespace Halyard.Game.Mission.Hud.Controls;

/// <summary>The health bar of the hero's companion. It offers a kit when he is hurt, and gets a red flag before he falls.</summary>
public sealed class TeamMateHPBarController : Component, IBean
{
    private const float PercentHpForHeal = 0.6f, PercentHpForLowHpPanel = 0.3f;

    [Inject] private INPCManager npcManager = null!;
    [Inject] private INoticeKey noticeKey = null!;
    [Inject] private IInventoryManager inventoryManager = null!;

    private (float, float)? shown;
    private float share = 1;

    public required VitalGauge HpSlider { get; init; }

    public required SceneObject MedKitButton { get; init; }

    public required SceneObject LowHPPanel { get; init; }

    private NoticeOffer Kit => field ??= new()
    {
        Icon = "medkit",
        TitleKey = InventoryManager.MedKit,
        AnswerKey = "Patch up your friend",
        IsStanding = true,
        Accept = inventoryManager.UseMedKitForTeamMate,
    };

    /// <summary>Adds the companion's bar beside the map, above the hero's kits.</summary>
    public static void AddTo(SceneObject screen)
    {
        const float length = 150, height = PlayerDisplays.VitalHeight;
        var mate = screen.AddArea("TeamMate").Place(Spot.LowerLeft, Metrics.Margin + PlayerDisplays.VitalsWidth + 28, 140, length, height).Object;
        var kit = mate.AddArea("Kit").Place(Spot.Left, length + 12, 0, height, height).Object;
        kit.Add(new SignLook { Icon = "medkit" });
        var warning = mate.AddArea("Warning").Place(Spot.Left, length + 52, 0, 42, height).Object;
        warning.Add(new SignLook { Icon = "warning", Flag = Palette.Red });
        var bar = mate.Add(new VitalBar { Icon = "friend", ShowsLoss = true, Colour = Palette.Teal });
        // On the screen itself, since the bar sleeps while he has no companion.
        screen.Add(new TeamMateHPBarController { HpSlider = bar, MedKitButton = kit, LowHPPanel = warning });
        Visitor.AddTo(mate);
    }

    /// <summary>Brings the bar, too.</summary>
    public void SetSliderValue(float value, float maxValue)
    {
        HpSlider.Share = share = maxValue > 0 ? value / maxValue : 0;
        UpdateMedkitButtonState();
        HpSlider.Object.Get<Visitor>().Stay();
    }

    /// <summary>Hides the bar when the companion has gone.</summary>
    public void Hide()
    {
        HpSlider.Object.Get<Visitor>().Leave();
        noticeKey.Withdraw(Kit);
    }

    /// <summary>Offers or withdraws the kit whatever the companion's health is, until that changes.</summary>
    public void SetMedKitButtonState(bool state) => OfferKit(LowHPPanel.IsActive = state);

    public void UpdateMedkitButtonState()
    {
        OfferKit(share <= PercentHpForHeal);
        LowHPPanel.IsActive = share <= PercentHpForLowHpPanel;
    }

    /// <summary>Watches over whoever goes with the hero now.</summary>
    protected override void OnFrame()
    {
        var health = npcManager.GetTeammateHealth();
        if (health == shown) return;
        shown = health;
        if (health is var (current, most)) SetSliderValue(current, most);
        else Hide();
    }

    private void OfferKit(bool isOffered)
    {
        MedKitButton.IsActive = isOffered;
        if (isOffered) noticeKey.Offer(Kit);
        else noticeKey.Withdraw(Kit);
    }
}
