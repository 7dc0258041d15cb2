using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Equipment;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Player.Displays;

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

    /// <summary>Whatever his health is, until that changes.</summary>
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
