using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player;

/// <summary>Lights up the armour where it was hit: brightly while much is left, and red before it ends.</summary>
[Singleton]
public sealed class PlayerShieldVisualManager : Component, IPostResolved
{
    /// <summary>Losing this much armour at once gives the brightest light.</summary>
    private const float ArmorVisualEffectMaxModifier = 3;

    private const float ShieldVisualEffectModifier = 0.5f;

    /// <summary>Share of the shield below which its light turns red.</summary>
    private const float LowShare = 0.33f;

    [Inject] private IPlayerManager playerManager = null!;
    private Renderer[] renderers = [];
    private float lastArmor;
    private float flare;

    public Vector3 FullArmorColor { get; init; } = new(0.24f, 0.48f, 0.95f);
    public Vector3 LastArmorColor { get; init; } = new(0.94f, 0.26f, 0.23f);

    public void PostResolved()
    {
        lastArmor = playerManager.GetPlayerArmor();
        playerManager.AddListener<PlayerArmorChangeEvent>(news => ShowLoss(news.ArmorParameters.CurrentArmor), EventContextType.Scene);
        playerManager.AddListener<PlayerPresenterChangeEvent>(_ => End(), EventContextType.Scene);
    }

    protected override void OnFrame()
    {
        if (flare == 0) return;
        flare = Math.Max(0, flare - Clock.Delta);
        foreach (var renderer in renderers) renderer.Values.Set(LookNames.Shield, flare);
    }

    private void ShowLoss(float armor)
    {
        float lost = lastArmor - armor;
        lastArmor = armor;
        if (lost <= 0) return;
        float before = flare;
        End();
        flare = Math.Min(before + lost / ArmorVisualEffectMaxModifier, 1) * ShieldVisualEffectModifier;
        renderers = playerManager.GetCurrentPlayerPresenter().GetModelHelper().Renderers;
        var colour = Vector3.Lerp(LastArmorColor, FullArmorColor, Math.Min(armor / playerManager.GetPlayerMaxArmor() / LowShare, 1));
        foreach (var renderer in renderers) renderer.Values.Set(LookNames.ShieldColour, new Vector4(colour, 1));
    }

    private void End()
    {
        flare = 0;
        foreach (var renderer in renderers) renderer.Values.Set(LookNames.Shield, flare);
        renderers = [];
    }
}
