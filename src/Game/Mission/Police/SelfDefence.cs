using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Police;

/// <summary>
/// Excuses a hero for whom nobody is looking yet, and whom a gang attacks first: as long as it does, it is no crime that he shoots, or hurts any of those
/// who attack him, or that a shot or blow of his strikes a vehicle instead. He may also shoot while a boss fights him, or the police fight a gang near him.
/// If a blow meets somebody who only stands by, or has come to help him, that is forgiven once in a while.
/// </summary>
internal sealed class SelfDefence(Clock clock) : ISubBean
{
    /// <summary>Seconds for which he is excused after the last attack, and metres within which an attacker counts.</summary>
    private const float Patience = 5, Reach = 45;

    /// <summary>Seconds without an attacker after which the next one begins a new fight, and within which a crime of his may have provoked them.</summary>
    private const float Lull = 6, Grudge = 10;

    /// <summary>Seconds for which those who have gone may still count as attackers.</summary>
    private const float Echo = 2.5f;

    /// <summary>Seconds from one forgiven blow at a bystander to the next.</summary>
    private const float StrayPause = 8;

    [Inject] private IAttackers[] attackers = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private FightTurns fightTurns = null!;
    [Inject] private IBossManager bossManager = null!;
    [Inject] private NPCRegistry registry = null!;

    private double attackedAt = double.NegativeInfinity, excusedUntil = double.NegativeInfinity, forgetsUntil = double.NegativeInfinity;
    private double strayedAt = double.NegativeInfinity;

    /// <summary>Whether he is in a fight, whoever has begun it.</summary>
    public bool IsUnderAttack => clock.Now < attackedAt + Lull;

    /// <summary>Called once a physics step.</summary>
    /// <param name="provokedAt">The time at which he last hurt somebody or damaged something. A shot that meets nobody provokes no gang.</param>
    public void Step(double provokedAt)
    {
        if (clock.Now < forgetsUntil || !IAttackers.HasAttacker(attackers, playerManager.GetPlayerID(), playerManager.GetPlayerPosition(), Reach)) return;
        bool isExcused = clock.Now > attackedAt + Lull ? clock.Now > provokedAt + Grudge : clock.Now < excusedUntil;
        (attackedAt, excusedUntil) = (clock.Now, isExcused ? clock.Now + Patience : double.NegativeInfinity);
    }

    /// <summary>Ends the excuse, since his attackers have been taken away.</summary>
    public void Forget() => (attackedAt, excusedUntil, forgetsUntil) = (double.NegativeInfinity, double.NegativeInfinity, clock.Now + Echo);

    public bool Excuses(Criminal crime, int victim) => victim == RuntimeIDUtils.UndefinedID
        ? crime == Criminal.RangeHitEmpty && (clock.Now < excusedUntil || FightsBoss() || registry.IsGangFought(playerManager.GetPlayerPosition(), Reach))
        : clock.Now < excusedUntil && (crime is Criminal.RangeHitCar or Criminal.MeleeHitCar
            || (fightTurns.IsAttacking(victim, playerManager.GetPlayerID()) && IsGang(victim)));

    /// <summary>Forgives a blow at somebody who has no part in the fight, unless the last one was only just forgiven.</summary>
    public bool ForgivesStray(Criminal crime, int victim)
    {
        if (clock.Now > excusedUntil || crime != Criminal.MeleeHitNPC || IsGang(victim) || clock.Now < strayedAt + StrayPause) return false;
        strayedAt = clock.Now;
        return true;
    }

    private bool FightsBoss() => bossManager.FindTarget(playerManager.GetPlayerPosition(), Reach).TargetState == NPCTargetState.Active;

    private bool IsGang(int id) => npcManager.GetFraction(id) is FractionType.Gangster or FractionType.Undead;
}
