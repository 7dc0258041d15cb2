using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;

namespace Halyard.Game.Mission.Hud.Look;

/// <summary>
/// Places a panel to the right of the hero, with its card at the hero's side. In a language that mirrors the screen both stay there, since the hero does.
/// At the wheel it stands between the map and the vehicle, which would lie under it, unless the camera looks past a tall one; for fingers there are buttons.
/// One at the foot of the screen goes farther aside while the view is raised, as before a throw of the Line: his legs and his footing are there then.
/// </summary>
public sealed class BesideHero : Component, IBean
{
    /// <summary>Place of a panel beside the map, above the kits and a companion's health, and the width from there to a car.</summary>
    private const float BesideMap = Metrics.Margin + MiniMap.Side + 28, AboveKits = 176, WidthAtWheel = 476;

    /// <summary>Slope of the view from which on it is raised, and below which it no longer is; how far aside a panel goes then, and above the weapon.</summary>
    private const float Raised = 0.25f, Level = 0.1f, Aside = 190, AboveWeapon = 130;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private (bool IsMirrored, bool IsAtWheel, bool IsRaised)? placed;

    /// <summary>Width of the panel where it stands now.</summary>
    public float Room => placed?.IsAtWheel == true ? Math.Min(Width, WidthAtWheel) : Width;

    /// <summary>Whether the vehicle stands left of the middle, as the hero does on foot.</summary>
    private bool IsVehicleAside => databaseManager.FindInfo<VehicleInfo>(cameraManager.GetCurrentMode().GetCurrentConfig()) is { CameraOffset.X: > 0 };

    private float Above { get; init; }

    private float Width { get; init; }

    /// <summary>Adds a panel, whose first child is its card.</summary>
    public static SceneObject AddTo(SceneObject screen, string name, float above, float width)
    {
        var panel = screen.AddArea(name).Object;
        panel.Add(new BesideHero { Above = above, Width = width });
        return panel;
    }

    /// <summary>Also places what is shown for the first time after this frame's callbacks, before it is laid out.</summary>
    protected override void OnEnable() => OnFrame();

    protected override void OnFrame()
    {
        bool isMirrored = World.Interface.ReadsRightToLeft;
        bool isAtWheel = currentActorProcessor.IsPlayerCarDrive() && World.Input.LastDevice != Device.Touch && !IsVehicleAside;
        bool isRaised = Above < AboveWeapon && cameraManager.GetGameCameraForward().Y > (placed?.IsRaised == true ? Level : Raised);
        if (placed == (isMirrored, isAtWheel, isRaised)) return;
        placed = (isMirrored, isAtWheel, isRaised);
        var area = Sewing.AreaOf(this);
        if (isAtWheel) area.Place(Spot.LowerLeft, BesideMap, AboveKits, Room, 0);
        else area.PlaceBesideHero(isRaised ? AboveWeapon : Above, Width, 0, isRaised ? Aside : 0);
        Object.Children[0].Get<Rectangle>().Place(isMirrored && !isAtWheel ? Spot.LowerRight : Spot.LowerLeft, 0, 0, 0, 0);
    }
}
