using System.Collections;
using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Mission.Boss;

/// <summary>
/// The script action that fights a boss like a careful player: it keeps moving around him, shoots whenever possible, and opens a Plaster Tin in time.
/// </summary>
internal sealed class BoutAction(BossScripting bosses)
    : FightingAction("bout", "SECONDS: fights the nearest boss until none is left, or until a film or a talk comes between")
{
    /// <summary>Metres between which he keeps with a gun, and within which he strikes without one.</summary>
    private const float Near = 12, Far = 24, Reach = 2.2f;

    /// <summary>Degrees by which the crosshair may be off.</summary>
    private const float Aimed = 2;

    /// <summary>Degrees by which he may be off when he walks on.</summary>
    private const float Ahead = 45;

    /// <summary>Seconds for which he runs to one side.</summary>
    private const double SideSeconds = 1.8;

    /// <summary>Share of his health below which he heals himself.</summary>
    private const float Hurt = 0.5f;

    protected override IEnumerable Fight(CommandWords words)
    {
        double seconds = words.Number(0), end = bosses.Clock.UnscaledNow + seconds;
        while (bosses.Find("boss") is { } boss)
        {
            if (Hands.HasLost) throw new CommandException("The hero has lost the bout.");
            if (bosses.Clock.Scale == 0) yield break;
            if (bosses.Clock.UnscaledNow > end) throw new CommandException($"After {seconds} seconds the boss still stands.");
            Attack(boss);
            yield return null;
        }
    }

    private void Attack(Vector3 boss)
    {
        Hands.Heal(Hurt);
        bool hasGun = Hands.HasGun;
        if (hasGun && !Hands.HasClearShot(boss) && Hands.WayRound(boss) is { } way)
        {
            // Neither can hurt the other round a pillar. He sways on the way, or the pillar would hold him.
            Hands.Move(Hands.Turn(way) < Ahead ? 1 : 0, SideSeconds);
            Hands.Attack(aims: false, strikes: false);
            return;
        }
        float distance = (boss - Hands.Place).Flat().Length();
        bool isOnTarget = Hands.Turn(boss - Hands.Eye) < Aimed;
        Hands.Move(ahead: distance > (hasGun ? Far : Reach) ? 1 : hasGun && distance < Near && Hands.HasRoomBehind(boss) ? -1 : 0, hasGun ? SideSeconds : 0);
        Hands.Attack(aims: false, strikes: isOnTarget);
    }
}
