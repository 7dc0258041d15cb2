using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player;

/// <summary>
/// Shows a bubble round the hero when he puts armour on or loses some, though not in talks and films, where it would lie over the faces. Its colour tells
/// how much is left. Soon after it has faded: what is left stands on the HUD.
/// </summary>
[Singleton]
public sealed class PlayerShieldVisualManager : Component, IPostResolved
{
    /// <summary>Losing this much armour at once gives the brightest flare, whose strength is the second.</summary>
    private const float ArmorVisualEffectMaxModifier = 3, ShieldVisualEffectModifier = 0.8f;

    /// <summary>Diameter in heights of his body.</summary>
    private const float ShieldSizeModifier = 1.5f;

    /// <summary>Share of the way to another size or height that the bubble goes in a second.</summary>
    private const float Pace = 6;

    /// <summary>Opacity of its rim after a change, and what a full flare adds.</summary>
    private const float Rest = 0.16f, Flash = 0.5f;

    /// <summary>Seconds for which it stays after a change, and those in which it then fades.</summary>
    private const float Stay = 4, Fade = 2;

    /// <summary>Distance in metres toward the eye at which it is drawn at the wheel, or the vehicle would hide it.</summary>
    private const float BeforeVehicle = 2.5f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private IPanelManager panelManager = null!;
    private SpriteRenderer? bubble;
    private Vector3 colour;
    private float lastArmor, flare, size, offset, ahead;
    private double changedAt;

    public Vector3 FullArmorColor { get; init; } = new(0.01f, 0.14f, 0.85f);
    public Vector3 LastArmorColor { get; init; } = new(0.85f, 0.015f, 0.01f);

    /// <summary>The bubble while he has armour.</summary>
    public SpriteRenderer? Shown => bubble is { IsEnabled: true } ? bubble : null;

    public void PostResolved()
    {
        playerManager.AddListener<PlayerArmorChangeEvent>(news => Follow(news.ArmorParameters.CurrentArmor), EventContextType.Scene);
        Follow(playerManager.GetPlayerArmor());
    }

    protected override void OnLateFrame()
    {
        if (Shown is not { } shown) return;
        var body = playerManager.GetCurrentPlayerPresenter().GetTransform();
        float height = playerManager.GetModelHeight(), step = MathF.Min(1, Pace * Clock.Delta);
        size += (height * ShieldSizeModifier - size) * step;
        bool drives = currentActorProcessor.GetCurrentActor().IsPlayerVehicleDrive();
        offset += ((drives ? 0 : height / 2) - offset) * step;
        ahead += ((drives ? BeforeVehicle : 0) - ahead) * step;
        flare = MathF.Max(0, flare - Clock.Delta);
        var place = body.ShownPosition + Vector3.UnitY * offset;
        shown.Transform.Position = place + (cameraManager.GetGameCameraPosition() - place).ClampLength(ahead);
        bool isPlay = commonGameView.IsActive() && !panelManager.IsUIHidden();
        shown.Size = new(isPlay && body.Object.IsActiveInTree ? size : 0);
        float presence = Math.Clamp(1 - (float)(Clock.Now - changedAt - Stay) / Fade, 0, 1);
        shown.Colour = new(colour, Rest * presence + Flash * flare);
        shown.Glow = 1 + flare;
    }

    private void Follow(float armor)
    {
        if (armor > 0 && Shown == null) Show();
        flare = armor > 0 ? Math.Clamp(Math.Clamp((lastArmor - armor) / ArmorVisualEffectMaxModifier, 0, 1) + flare, 0, 1) * ShieldVisualEffectModifier : 0;
        colour = Vector3.Lerp(LastArmorColor, FullArmorColor, Math.Clamp(armor / MathF.Max(1, playerManager.GetPlayerMaxArmor()), 0, 1));
        (lastArmor, changedAt) = (armor, Clock.Now);
        if (armor <= 0) bubble?.IsEnabled = false;
    }

    private void Show()
    {
        bubble ??= Object.AddChild("Armour").Add(new SpriteRenderer { Image = Paint(), CastsShadow = false, Softness = 0.4f });
        (bubble.IsEnabled, size) = (true, 0);
    }

    /// <summary>A ball of thin glass from afar: a thin rim with a gleam at the upper left. Nothing veils what he fights, also by night.</summary>
    private static Image Paint()
    {
        const int side = 256;
        byte[] pixels = new byte[side * side * 4];
        for (int i = 0; i < side * side; i++)
        {
            var place = (new Vector2(i % side, i / side) + new Vector2(0.5f)) / (side / 2) - Vector2.One;
            float away = place.Length(), edge = 1 - Numbers.SmoothStep(0, 1, (away - 0.96f) / 0.04f);
            float rim = MathF.Pow(MathF.Min(away, 1), 30);
            float gleam = 0.3f * MathF.Exp(-60 * Vector2.DistanceSquared(place, new(-0.52f, -0.56f)));
            pixels.AsSpan(i * 4, 3).Fill(255);
            pixels[i * 4 + 3] = (byte)(255 * MathF.Min(1, rim + gleam) * edge);
        }
        return new() { Name = "Armour", Width = side, Height = side, Pixels = pixels };
    }
}
