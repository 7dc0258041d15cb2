/*
 * Names the behaviour graph that a kind of person prefers and that NPCManager fetches from its
 * behaviour library, both when it takes somebody over and when SetBehaviour changes his mind
 * later.
 */
namespace Halyard.Game.Mission.NPC;

/// <summary>The behaviour graphs of people; each is the file of its name in content/behaviour/people.</summary>
public enum NPCBehaviourType
{
    /// <summary>
    /// Zero is Running, not None, so a kind whose record leaves PreferredBehaviour out runs. The
    /// numbers have gaps, such as 2 and 6, hence each is written out.
    /// </summary>
    None = -1, Running = 0, ChaseAndAttackPlayer = 1, QuestNPC1 = 3, ChaseAndAttackClosestEnemy = 4, QuestActor1 = 5,
    ChaseAndAttackWithLauncher = 7, ChaseAndDistanceAttack = 8, ChaseAndAttackWithoutRunaway = 9, Frozen = 10, ZombieChaseAndAttack = 11,
    ZombieChaseAndExplode = 12, Dance = 13, Teammate = 14, ChaseAndAttackPlayerAndTeammate = 15, ChaseAndDistanceAttackPlayerAndTeammate = 16,
    CowardlyTeammate = 17, TransformerChaseAndAttackPlayer = 20, TransformerChaseAndAttackClosestEnemy = 21, RunningNonStop = 22, Cower = 23,
    CommonNPCBehavior = 24, WanderAroundForQuestNpc = 30, ChaseAndAttackPlayerWithShield = 31, ChaseAndAttackPlayerWithJetpack = 35,
    ZombieChaseAndAttackAntiAir = 36, BartenderBehavior = 37, TakeCover = 38,
}
