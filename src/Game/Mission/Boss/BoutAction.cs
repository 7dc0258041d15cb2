using System.Collections;
using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Boss;

/// <summary>
/// The script action that fights a boss like a careful player: it keeps moving around him, shoots whenever possible, and opens a Plaster Tin in time.
/// </summary>
internal sealed class BoutAction(BossScripting bosses)
    : ScriptAction("bout", "SECONDS: fights the nearest boss until none is left, or until a film or a talk comes between"), ISubBean
{
    /// <summary>Metres between which he keeps with a gun, and within which he strikes without one.</summary>
    private const float Near = 12, Far = 24, Reach = 2.2f;

    /// <summary>Degrees by which the crosshair may be off.</summary>
    private const float Aimed = 2;

    /// <summary>Seconds for which he runs to one side, and of a whole click.</summary>
    private const double SideSeconds = 1.8, PressSeconds = 0.5, ClickSeconds = 0.56;

    /// <summary>Share of his health below which he heals himself.</summary>
    private const float Hurt = 0.5f;

    [Inject] private ScriptHands hands = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPlayerWeaponManager weaponManager = null!;

    public override IEnumerable Play(CommandWords words)
    {
        double seconds = words.Number(0), end = bosses.Clock.UnscaledNow + seconds;
        try
        {
            while (bosses.Find("boss") is { } boss)
            {
                if (playerManager.GetPlayerHP() <= 0) throw new CommandException("The hero has lost the bout.");
                if (bosses.Clock.Scale == 0) yield break;
                if (bosses.Clock.UnscaledNow > end) throw new CommandException($"After {seconds} seconds the boss still stands.");
                Attack(boss);
                yield return null;
            }
        }
        finally
        {
            foreach (var key in (Button[])[Button.W, Button.S, Button.A, Button.D, Button.MouseLeft, Button.Digit4]) hands.Press(key, false);
        }
    }

    private void Attack(Vector3 boss)
    {
        var ray = cameraManager.GetShootRay();
        double now = bosses.Clock.UnscaledNow;
        float distance = (boss - hands.HeroPlace).Flat().Length(), miss = hands.TurnView(ray.Direction, boss - ray.Origin).Length();
        bool hasGun = weaponManager.GetEquippedWeapon(ShotSlot.Shoot)?.HasRange() == true, goesLeft = now % (2 * SideSeconds) < SideSeconds;
        hands.Press(Button.W, distance > (hasGun ? Far : Reach));
        hands.Press(Button.S, hasGun && distance < Near);
        hands.Press(Button.A, hasGun && goesLeft);
        hands.Press(Button.D, hasGun && !goesLeft);
        hands.Press(Button.MouseLeft, miss < Aimed && now % ClickSeconds < PressSeconds);
        hands.Press(Button.Digit4, playerManager.GetPlayerHP() < Hurt * playerManager.GetPlayerMaxHP() && now % 1 < 0.1);
    }
}
