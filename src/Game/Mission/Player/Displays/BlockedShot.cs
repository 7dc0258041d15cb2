/*
 * Asks in each frame whether the gun in the shooting slot is blocked, and paints a diagonal cross
 * over the middle of its area as long as it is.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Controls;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Crosses the crosshair out while the hero's own cover stops his shots, so that he steps aside.</summary>
public sealed class BlockedShot : Visual, IBean
{
    private const float Reach = 9;

    private static readonly Vector2[] Ways = [new(1, 1), new(1, -1)];

    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;

    private bool isBlocked;

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (!isBlocked) return;
        // Both ink strokes come before the red ones: this leaves a rim of 2.5 on each side of the
        // red, and no ink covers it where the strokes cross.
        foreach (var (colour, width) in ((Colour, float)[])[(Palette.Ink, 10), (Palette.Red, 5)])
            foreach (var way in Ways) paper.Line(size / 2 - way * Reach, size / 2 + way * Reach, colour, width);
    }

    protected override void OnFrame()
        => Set(ref isBlocked, playerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot) is RangeWeaponTypeControl gun && gun.IsBlocked());
}
