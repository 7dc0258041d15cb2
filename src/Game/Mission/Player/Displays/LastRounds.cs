/*
 * Works out in each frame how many strokes to show, and paints one for each round left, in a
 * centred row below the middle of its area. Without a weapon, or with one whose ammunition is not
 * displayed, the number is 0 and nothing is drawn.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Shows the last rounds of a magazine as strokes below the crosshair, where the player looks.</summary>
public sealed class LastRounds : Visual, IBean
{
    private const int Most = 10;
    private const float LowShare = 0.3f, Pitch = 9, Below = 44;

    private static readonly Vector2 Stroke = new(4, 13);

    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;

    private int rounds;

    public override void Paint(IPaper paper, Vector2 size)
    {
        // The last stroke has no gap after it: three rounds take 2 * 9 + 4 = 22.
        var start = new Vector2((size.X - rounds * Pitch + Pitch - Stroke.X) / 2, size.Y / 2 + Below);
        for (int i = 0; i < rounds; i++) paper.Plate(start + new Vector2(i * Pitch, 0), Stroke, Palette.Amber, cut: 1, hem: 2);
    }

    protected override void OnFrame()
    {
        var weapon = playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot);
        var ammo = weapon != null && ShotUtils.NeedToDisplayAmmoForWeapon(weapon) ? playerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot)?.GetAmmo() : null;
        int loaded = ammo?.GetLoadedAmmo() ?? 0;
        // A clip of 12 gives a limit of 3.6, so strokes appear from 3 rounds down; a clip of 100
        // is held to 10.
        Set(ref rounds, ammo != null && loaded <= Math.Min(Most, LowShare * ammo.GetCartridgeClipSize()) ? loaded : 0);
    }
}
