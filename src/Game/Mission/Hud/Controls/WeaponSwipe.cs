/*
 * Turns a horizontal drag on the weapon display into weapon changes, and a tap into opening the
 * selector. Pressed remembers the finger and the weapon in the hand; OnFrame follows that finger,
 * asks the controller for a switch at each step and moves the strip that Paint draws. Released
 * reports a changed weapon and calls Reset, which ends the drag and gives the shoot button back.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Equipment.Selector;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Hud.Controls;

/// <summary>Handles touches on the weapon display: a swipe changes the weapon, a tap opens the weapon selector.</summary>
public sealed class WeaponSwipe : Visual, IPointerTarget, IBean
{
    public const int Cells = 5;

    private const float Step = 96, IconSize = 76;

    private readonly string[] selectorImages = ["", "", "", "", ""];

    [Inject] private ICommonGameUIController controller = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IWeaponSelectorView weaponSelectorView = null!;
    [Inject] private IAnalyticsManager analyticsManager = null!;

    private Pointer? finger;
    private WeaponInfo? playerWeapon;
    private bool wasDrag;
    /// <summary>
    /// Steps already passed on to the controller, positive to the right and negative to the left.
    /// </summary>
    private int switchCount;
    private float scroll;

    public PointerUse Uses => PointerUse.Press;

    public static WeaponSwipe AddTo(SceneObject screen)
        => screen.AddArea("WeaponSwipe").Place(Spot.LowerRight, Metrics.Margin, 24, Cells * Step, 112).Object.Add(new WeaponSwipe());

    public void SetSprites(IReadOnlyList<string> sprites)
    {
        // Needs at least Cells sprites, or the index runs out of range; further ones are ignored.
        for (int i = 0; i < Cells; i++) Set(ref selectorImages[i], sprites[i]);
    }

    public void Pressed(Pointer pointer)
    {
        // A second finger is ignored while the first is down. Where selectors are blocked, finger
        // stays null, so OnFrame and Released do nothing.
        if (finger != null || !controller.CanOpenWeaponSelectors()) return;
        (finger, playerWeapon) = (pointer, playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot));
    }

    public void Released(Pointer pointer)
    {
        if (pointer != finger) return;

        // Compares with the weapon at the press, so swiping away and back again reports nothing.
        if (playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot) != playerWeapon)
        {
            analyticsManager.SendEvent(AnalyticsEventType.WeaponChange);
            analyticsManager.SendEvent(AnalyticsEventType.WeaponChangeSwipe);
        }
        Reset();
    }

    /// <summary>Handles a click, also where swiping is blocked.</summary>
    public void Clicked(Pointer pointer)
    {
        if (Vector2.Distance(pointer.Position, pointer.Start) <= Pointer.Threshold) weaponSelectorView.Open();
    }

    public void Reset()
    {
        // Only a drag has switched the shoot button off, so only a drag may switch it on.
        if (wasDrag) controller.SetShootButtonState(true);
        (finger, playerWeapon, wasDrag, switchCount) = (null, null, false, 0);
        Repaint();
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (!wasDrag) return;

        paper.Plate(Vector2.Zero, size, Palette.Ink);
        for (int i = 0; i < Cells; i++)
        {
            // The middle cell, i = 2, lies at scroll. With scroll 0 the cells stand at -192, -96,
            // 0, 96 and 192, with opacities 0, 0.5, 1, 0.5 and 0.
            float x = (i - Cells / 2) * Step + scroll;
            paper.Icon(selectorImages[i], size / 2 + new Vector2(x, 0), IconSize, Palette.Cloth.Faded(1 - MathF.Abs(x) / (Cells / 2 * Step)));
        }
    }

    protected override void OnFrame()
    {
        // Once wasDrag is set the threshold no longer counts, so a finger that returns to its
        // start still drags.
        if (finger == null || !wasDrag && Vector2.Distance(finger.Position, finger.Start) <= Pointer.Threshold) return;

        if (!wasDrag)
        {
            wasDrag = true;
            controller.SetShootButtonState(false);
            controller.RepaintScrollableSelector();
        }
        float way = finger.Position.X - finger.Start.X;
        // A step counts from half its width: at way = 60 the count becomes 1 and scroll 60 - 96 =
        // -36. Each frame makes one step at most, so a jump to 300 takes three frames.
        if (way - Step * switchCount is var beyond && MathF.Abs(beyond) > Step / 2)
        {
            switchCount += Math.Sign(beyond);
            controller.ScrollableSelectorSwitch(toRight: beyond > 0);
        }
        Set(ref scroll, way - Step * switchCount);
    }
}
