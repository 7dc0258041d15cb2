/*
 * Picks whom a person fights. GetBestTarget answers from the result cached on that person, and
 * calls Choose once it has run out. Choose rebuilds the shared candidate list when that is due,
 * renews the hero in slot 0, scores the candidates with GetTargetPriority and keeps the highest
 * score above zero. The list and the cached results both hold transforms of bodies, so Forget has
 * to be called when a body changes or goes away.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.NPC.Fractions;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.NPC;

/// <summary>Selects the target of each person by a weighted score over one shared list of candidates.</summary>
[Singleton]
internal sealed class NPCTargetSelection : Component, IBean
{
    /// <summary>Metres over the ground; walls and height do not count.</summary>
    private const float SelectTargetRange = 60;

    /// <summary>
    /// In seconds. The two add up: a target chosen from a list 1.4 s old and then kept for 1 s
    /// rests on a state noted 2.4 s ago, unless Forget steps in.
    /// </summary>
    private const float FoundTargetLifeTime = 1, RefreshTargetsListPeriod = 1.5f;
    /// <summary>
    /// These weights are summed, and a sum of 0 or less rules a candidate out. A hostile, active
    /// one who has not attacked gets 1.1 - 0.5 + 0.5 = 1.1; a neutral one gets 0 - 0.5 + 0.5 = 0
    /// and is left alone until he attacks or shares a battlefield.
    /// </summary>
    private const float PriorityForHostileTarget = 1.1f, PriorityForAttackerTarget = 5, PriorityForNonAttackers = -0.5f;
    private const float PriorityForBattlefieldMember = 0.5f, PriorityForTransformerVsPlayer = 1, PriorityForCriminalStar = 1;
    private const float PriorityForActiveTarget = 0.5f, PriorityForTargetInVehicle = 0.5f, PriorityForPassiveTarget = -0.5f;
    private const float PriorityForTargetInFrontVision = 0.5f, PriorityForTargetOutFrontVision = -0.5f, PriorityForPlayerTarget = 0.1f;

    /// <summary>Seconds after which somebody who has found nobody looks again.</summary>
    private const float NoTargetLifeTime = 0.2f;

    [Inject] private NPCRegistry registry = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private IFractionManager fractionManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IBossManager bossManager = null!;

    /// <summary>
    /// Shared by all who choose, so it can contain the one who asks; Choose skips him by id. Slot 0
    /// belongs to the hero.
    /// </summary>
    private readonly List<NPCTarget> npcTargets = new(20);
    private double refreshAt;

    /// <summary>The hero as he is now, since he changes bodies.</summary>
    public NPCTarget Player => new(playerManager.GetPlayerID(), playerManager.GetCurrentPlayerPresenter() is var body && body is IRagdoll lying
            ? lying.GetBoneTransform(HumanBone.Spine) : body.GetTransform(),
        body is IRagdoll ? Vector3.Zero : currentActorProcessor.GetNPCTargetOffset(), FractionType.Player,
        currentActorProcessor.IsCurrentActorHasVehicle() ? NPCTargetState.InVehicle : NPCTargetState.Active);

    /// <summary>
    /// Anybody not in the Smart state counts as passive, which scores 1 less than active, and is
    /// aimed at without an offset.
    /// </summary>
    public static NPCTarget TargetOf(NPCContainer npc) => npc.CurrentState == NPCState.Smart
        ? new(npc.Id, npc.GetTargetTransform(), npc.Info.NPCShootOffset, npc.Info.Fraction, NPCTargetState.Active)
        : new(npc.Id, npc.GetTargetTransform(), Vector3.Zero, npc.Info.Fraction, NPCTargetState.Passive);

    /// <summary>
    /// The result has a null Transform when nobody qualifies, so callers must test that before they
    /// use it.
    /// </summary>
    public NPCTarget GetBestTarget(NPCContainer npc)
    {
        if (Clock.Now >= npc.LastFoundTarget.Until)
        {
            var best = Choose(npc);
            // An empty result is kept for a shorter time, so that somebody idle notices a newcomer
            // within 0.2 s and not after a whole second.
            npc.LastFoundTarget = (best, Clock.Now + (best.Transform != null ? FoundTargetLifeTime : NoTargetLifeTime));
        }

        var target = npc.LastFoundTarget.Target;
        // The hero is built anew on every call, because his body or vehicle can change while the
        // cached choice still holds.
        return target.Transform != null && target.ID == playerManager.GetPlayerID() ? Player : target;
    }

    /// <summary>
    /// Clears cached targets when somebody was added, removed, killed or got another body. His old one is pooled, and may soon be another's.
    /// </summary>
    public void Forget(int id)
    {
        // The list may still hold the old body, so the next choice has to rebuild it.
        refreshAt = 0;
        foreach (var npc in registry)
            if (npc.LastFoundTarget.Target.ID == id) npc.LastFoundTarget = default;
    }

    private NPCTarget Choose(NPCContainer npc)
    {
        // This has to come before slot 0 is written: the list is empty until the first refresh,
        // and the index would throw.
        if (Clock.Now >= refreshAt) RefreshTargets();
        npcTargets[0] = Player;
        // Starting from 0 demands a positive score. The comparison is strict, so on a tie the
        // earlier entry wins, and the hero comes first.
        var (best, highest) = (default(NPCTarget), 0f);
        foreach (var candidate in npcTargets)
            if (candidate.ID != npc.Id && GetTargetPriority(npc, candidate) is var priority && priority > highest)
                (best, highest) = (candidate, priority);
        // A boss has no side, so nobody but the hero's companion and the police helps against him.
        bool helps = npc.Status.IsTeammate() || npc.Info.Fraction == FractionType.Police;
        return best.Transform == null && helps ? bossManager.FindTarget(npc.GetInstancePosition(), SelectTargetRange) : best;
    }

    private void RefreshTargets()
    {
        refreshAt = Clock.Now + RefreshTargetsListPeriod;
        npcTargets.Clear();
        // The hero goes in first because Choose overwrites slot 0.
        npcTargets.Add(Player);
        foreach (var npc in registry)
            if (!npc.Status.IsDead && npc.CurrentState != NPCState.None) npcTargets.Add(TargetOf(npc));
        pedestrianManager.FillNPCTargetsList(npcTargets);
    }

    /// <summary>
    /// Returns -1 where a rule forbids the target, whatever his score would be; otherwise the
    /// weighted sum, which may also be 0 or less.
    /// </summary>
    private float GetTargetPriority(NPCContainer npc, in NPCTarget candidate)
    {
        var relation = fractionManager.GetRelation(npc.Info.Fraction, candidate.Fraction);
        var way = candidate.Transform!.Position - npc.GetInstancePosition();
        float distance = way.Flat().Length();
        bool isPlayer = candidate.ID == playerManager.GetPlayerID();
        bool isAttacker = npc.Status.IsWasAttackedByID(candidate.ID, out int attacks);
        // A stray bullet parts no friends. Only the hero's hit back.
        if ((relation == Relation.Friendly && !(isPlayer && isAttacker)) || distance > SelectTargetRange || (isPlayer && npc.Status.IsTeammate())) return -1;
        // Without a star this holds both ways, even if one of them has attacked the other.
        if (policeManager.CurrentCriminalStars() < 1 && IsPoliceAndHerosSide(npc, candidate)) return -1;
        if (isPlayer && npc.Info.Fraction == FractionType.Police && !policeManager.IsPlayerSpotted()) return -1;

        float priority = (relation == Relation.Hostile ? PriorityForHostileTarget : 0)
            + (isAttacker ? attacks * PriorityForAttackerTarget : PriorityForNonAttackers)
            + (npc.IsIDWasInBattlefield(candidate.ID) ? PriorityForBattlefieldMember : 0)
            + (npc.Info.IsTransformer && isPlayer ? PriorityForTransformerVsPlayer : 0)
            + candidate.TargetState switch
            {
                NPCTargetState.Active => PriorityForActiveTarget,
                NPCTargetState.InVehicle => PriorityForTargetInVehicle,
                _ => PriorityForPassiveTarget,
            };
        // With three stars this adds 3 to the hero's score.
        if (isPlayer && npc.Info.Fraction == FractionType.Police) priority += policeManager.CurrentCriminalStars() * PriorityForCriminalStar;

        // Distance and vision rank those who already qualify; being near and in front cannot lift
        // a score of 0 over the threshold.
        if (priority <= 0) return priority;
        bool isAhead = Vector3.Dot(way, npc.Presenter.GetTransform().Forward) >= 0;
        // Closeness falls from 1 at 0 m to 0 at 60 m. At 30 m somebody ahead gains 0.5 + 0.5 = 1,
        // and somebody behind 0.5 - 0.5 = 0. A weak score can still drop below zero here: 0.1 for
        // a hostile passive one, 48 m behind, becomes 0.1 + 0.2 - 0.5 = -0.2.
        priority += 1 - distance / SelectTargetRange + (isAhead ? PriorityForTargetInFrontVision : PriorityForTargetOutFrontVision);
        return priority > 0 && isPlayer ? priority + PriorityForPlayerTarget : priority;
    }

    /// <summary>Whether one of them is a policeman and the other the hero or his companion: they fight only while he is wanted.</summary>
    private bool IsPoliceAndHerosSide(NPCContainer npc, in NPCTarget candidate) => npc.Info.Fraction == FractionType.Police
        ? candidate.Fraction == FractionType.Player || registry.Find(candidate.ID)?.Status.IsTeammate() == true
        : candidate.Fraction == FractionType.Police && npc.Status.IsTeammate();
}
