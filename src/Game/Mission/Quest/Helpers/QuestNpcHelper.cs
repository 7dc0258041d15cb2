using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.People;

namespace Halyard.Game.Mission.Quest.Helpers;

public enum QuestNpcRelation { Enemy = 0, Friend = 10 }

/// <summary>A person spawned by a quest.</summary>
internal sealed record QuestNpcStatus(int Id, string Name, NPCBehaviourType BehaviourType, QuestNpcRelation QuestNpcRelation, bool FailQuestIfDestroy)
{
    public NPCBehaviourType BehaviourType { get; set; } = BehaviourType;

    public bool IsTeammate => BehaviourType is NPCBehaviourType.Teammate or NPCBehaviourType.CowardlyTeammate;

    /// <summary>Whether he only stands there and talks, and needs no mark.</summary>
    public bool IsBystander => QuestNpcRelation == QuestNpcRelation.Friend && BehaviourType == NPCBehaviourType.QuestActor1;

    public bool IsWasKilled { get; set; }

    /// <summary>Whether he hangs on a balloon.</summary>
    public bool IsAttachToAerostat { get; set; }
}

/// <summary>The people of a quest: those to beat, and those to protect.</summary>
internal sealed class QuestNpcHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    /// <summary>Radius in metres round an enemy in which guards who would join in stay away until the quest is over.</summary>
    private const float FightRadius = 80;

    /// <summary>Radius in metres round the stage of a film in which a bystander, who stands still like all the world, would spoil the picture.</summary>
    private const float StageRadius = 10;

    /// <summary>
    /// Metres within which strollers take offence at a kick of the hero's, whatever it meets, and those who only stand there; and the seconds until it has.
    /// </summary>
    private const float KickSight = 30, OnlookersKickSight = 8;
    private const double KickSeconds = 0.6;

    /// <summary>Seconds after which the nearest strollers come for the hero without a reason, and how many of them do.</summary>
    private const double StrollSeconds = 1;
    private const int Boldest = 2;

    /// <summary>Seconds in which somebody who is beaten goes down.</summary>
    private const double FallSeconds = 1.2;

    [Inject] private IQuestManager questManager = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private NPCRegistry registry = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private FightTurns fightTurns = null!;

    private readonly List<QuestNpcStatus> people = [];
    private readonly List<int> onStage = [], beaten = [];
    private readonly HiddenBody bystanders = new();

    /// <summary>Time at which the last enemy came who minds his own business, and whether the boldest have gone for the hero since.</summary>
    private (double Since, bool IsBroken) peace;

    private double beatenAt = double.NegativeInfinity;

    /// <summary>Whether one of the enemies, or whomever the hero has beaten, still goes down from the last blow.</summary>
    public bool IsAnyFalling => World.Clock.Now < beatenAt + FallSeconds;

    /// <summary>People of the quest in the order of their arrival. One who was beaten stays among them until he is removed.</summary>
    public IReadOnlyList<QuestNpcStatus> People => people;

    /// <summary>Removes the hostile guards around the start of a quest.</summary>
    public void RelieveGuards(Vector3 start) => RelieveGuards(start, FractionType.Gangster, FractionType.Undead);

    public void KeepPassersByOut() => pedestrianManager.KeepsOut = true;

    /// <summary>Hides everybody round the stage of a film who does not belong to the quest, and the hero, whose double plays him if anybody does.</summary>
    public void HideBystanders(Vector3 stage)
    {
        pedestrianManager.GetIDsInSphereNonAlloc(stage, StageRadius, onStage);
        foreach (int id in onStage) bystanders.HideToo(pedestrianManager.GetTargetTransform(id)!.Object);
        npcManager.GetIDsInSphereNonAlloc(stage, StageRadius, onStage);
        foreach (int id in onStage)
            if (Find(id) == null) bystanders.HideToo(npcManager.GetTargetTransform(id)!.Object);
        if (!currentActorProcessor.IsCurrentActorHasVehicle(out _) && Vector3.Distance(playerManager.GetPlayerPosition(), stage) < StageRadius)
            bystanders.HideToo(playerManager.GetPlayerTransform().Object);
    }

    public void ShowBystanders() => bystanders.Show();

    /// <param name="isReplacement">Whether he comes for one whose fall did not count. He pays nothing, or it would be worth while to go on like that.</param>
    public int SpawnQuestNPC(Key<NPCInfo> npcName, Standpoint point, NPCBehaviourType behaviour, QuestNpcRelation relation, bool failQuestIfDestroy,
        bool isReplacement = false, string body = "")
    {
        if (relation == QuestNpcRelation.Enemy)
            RelieveGuards(point.Position, databaseManager.GetInfo(npcName).Fraction, FractionType.Gangster, FractionType.Undead);
        int id = npcManager.SpawnSmartNPC(npcName.Name, behaviour, point.Position, point.Rotation, body);
        if (relation == QuestNpcRelation.Enemy) registry.Find(id)?.Controller.Arms.BringGun();
        if (isReplacement) registry.Find(id)?.Status.PaysNothing = true;
        return Add(id, npcName.Name, behaviour, relation, failQuestIfDestroy);
    }

    /// <summary>Spawns a robot who fights on his feet, and counts as one of the people.</summary>
    public int SpawnQuestTransformer(Key<TransformerInfo> name, Standpoint point, NPCBehaviourType behaviour, QuestNpcRelation relation,
        bool failQuestIfDestroy)
        => Add(transformerManager.SpawnTransformRobot(name, point.Position, point.Rotation, behaviour), name.Name, behaviour,
            relation, failQuestIfDestroy);

    public QuestNpcStatus? Find(int id)
    {
        foreach (var somebody in people)
            if (somebody.Id == id) return somebody;
        return null;
    }

    public int GetSpawnedQuestNPCCount(QuestNpcRelation npcRelation)
    {
        int count = 0;
        foreach (var somebody in people) count += somebody.QuestNpcRelation == npcRelation ? 1 : 0;
        return count;
    }

    public bool HasEnemyWithin(float metres)
    {
        foreach (var somebody in people)
            if (somebody is { QuestNpcRelation: QuestNpcRelation.Enemy, IsWasKilled: false } && DistanceOf(somebody) < metres) return true;
        return false;
    }

    /// <summary>Makes enemies who only stood there, or strolled about, go for the hero.</summary>
    public void Provoke()
    {
        foreach (var somebody in people)
            if (IsStroller(somebody) || IsOnlooker(somebody)
                || somebody is { QuestNpcRelation: QuestNpcRelation.Enemy, IsWasKilled: false, BehaviourType: NPCBehaviourType.Frozen })
                SendAfterHero(somebody);
    }

    /// <summary>Lets enemies fight without their guns, as the hero has to get at them with his feet.</summary>
    public void LeaveGuns()
    {
        foreach (var somebody in people)
            if (somebody.QuestNpcRelation == QuestNpcRelation.Enemy) registry.Find(somebody.Id)?.Controller.Arms.LeaveGun();
    }

    /// <summary>Aim point of a person; null once he is gone.</summary>
    public Transform? GetTargetNpcTransform(int targetNPCid) => npcManager.GetTargetTransform(targetNPCid);

    /// <param name="forcedRemove">Takes him out of the world; else he runs off, or stays lying.</param>
    public bool RemoveNpcFromQuest(int id, bool forcedRemove)
    {
        if (Find(id) is not { } somebody) return false;
        people.Remove(somebody);
        if (somebody.IsWasKilled && !forcedRemove) beaten.Add(id);
        if (somebody.IsTeammate) HideTeammate();
        if (forcedRemove) npcManager.ForcedRemoveObjectByID(id);
        else if (npcManager.IsNPCAllRight(id) && npcManager.TryRemoveNPCControl(id, out var status, out var model))
            npcManager.TakeControlAboveNPC(model, new(status, NPCBehaviourType.Running));
        return true;
    }

    public void RemoveAllNpcsFromQuest(QuestNpcRelation relation)
    {
        foreach (var somebody in people.Where(somebody => somebody.QuestNpcRelation == relation).ToArray()) RemoveNpcFromQuest(somebody.Id, forcedRemove: true);
    }

    public void RemoveAllNpcsFromQuest()
    {
        RemoveAllNpcsFromQuest(QuestNpcRelation.Enemy);
        RemoveAllNpcsFromQuest(QuestNpcRelation.Friend);
    }

    /// <summary>Takes the beaten out of the world, also those who are no longer in the quest.</summary>
    public void RemoveBeaten()
    {
        foreach (var somebody in people.Where(somebody => somebody.IsWasKilled).ToArray()) RemoveNpcFromQuest(somebody.Id, forcedRemove: true);
        foreach (int id in beaten) npcManager.ForcedRemoveObjectByID(id);
        beaten.Clear();
        beatenAt = double.NegativeInfinity;
    }

    public override void UpdateProcess()
    {
        if (fightTurns.KickedAt > peace.Since && World.Clock.Now > fightTurns.KickedAt + KickSeconds && IsAnyOffended()) Provoke();
        else if (!peace.IsBroken && World.Clock.Now > peace.Since + StrollSeconds)
        {
            peace.IsBroken = true;
            for (int i = 0; i < Boldest; i++)
                if (FindNearestStroller() is { } stroller) SendAfterHero(stroller);
        }
    }

    public override void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, DamageType damageType)
    {
        if (playerManager.IsHeroOrHisVehicle(otherID) || Find(ownerID) is { QuestNpcRelation: QuestNpcRelation.Enemy }) beatenAt = World.Clock.Now;
        if (Find(ownerID) is not { } somebody) return;
        somebody.IsWasKilled = true;
        StandBy(somebody, otherID);
        if (somebody.IsTeammate) HideTeammate();
        if (somebody.FailQuestIfDestroy) questManager.FailCurrentQuest(QuestLoss.FriendBeaten);
    }

    public override void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP)
    {
        if (Find(ownerID) is not { } somebody) return;
        if (somebody.IsTeammate) questDataAdapter.UpdateSliderValues(currentHP, maxHP);
        StandBy(somebody, otherID);
    }

    public override void NPCWasAttachAerostat(int npcID) => Find(npcID)?.IsAttachToAerostat = true;

    public override void NPCWasDetachAerostat(int npcID) => Find(npcID)?.IsAttachToAerostat = false;

    public override void ResetHelper()
    {
        RemoveAllNpcsFromQuest();
        // Of a fight that was given up nobody stays, or the beaten would lie there alone.
        if (!Helpers.IsWon) RemoveBeaten();
        beaten.Clear();
        pedestrianManager.RecallGuards();
        pedestrianManager.KeepsOut = false;
    }

    private static bool IsStroller(QuestNpcStatus somebody)
        => somebody is { QuestNpcRelation: QuestNpcRelation.Enemy, IsWasKilled: false, BehaviourType: NPCBehaviourType.WanderAroundForQuestNpc };

    private static bool IsOnlooker(QuestNpcStatus somebody)
        => somebody is { QuestNpcRelation: QuestNpcRelation.Enemy, IsWasKilled: false, BehaviourType: NPCBehaviourType.QuestActor1 };

    /// <summary>Whether somebody minds his own business so near to the hero that he takes offence at a kick.</summary>
    private bool IsAnyOffended()
    {
        foreach (var somebody in people)
            if (DistanceOf(somebody) < (IsStroller(somebody) ? KickSight : IsOnlooker(somebody) ? OnlookersKickSight : 0)) return true;
        return false;
    }

    private QuestNpcStatus? FindNearestStroller()
    {
        QuestNpcStatus? nearest = null;
        foreach (var somebody in people)
            if (IsStroller(somebody) && npcManager.GetBestTargetTransformForNPC(somebody.Id) == null
                && DistanceOf(somebody) < (nearest == null ? float.PositiveInfinity : DistanceOf(nearest)))
                nearest = somebody;
        return nearest;
    }

    /// <summary>Metres between somebody and the hero; infinite once he is gone.</summary>
    private float DistanceOf(QuestNpcStatus somebody)
        => GetTargetNpcTransform(somebody.Id) is { } body ? Vector3.Distance(body.Position, playerManager.GetPlayerPosition()) : float.PositiveInfinity;

    private void SendAfterHero(QuestNpcStatus somebody)
        => npcManager.SetBehaviour(somebody.Id, somebody.BehaviourType = NPCBehaviourType.ChaseAndAttackPlayer);

    /// <summary>Brings the friends of a stroller whom the hero has struck: nobody strolls on while his own are beaten.</summary>
    private void StandBy(QuestNpcStatus victim, int attacker)
    {
        if (victim.BehaviourType == NPCBehaviourType.WanderAroundForQuestNpc && attacker == playerManager.GetPlayerID()) Provoke();
    }

    private void RelieveGuards(Vector3 centre, params ReadOnlySpan<FractionType> sides)
    {
        foreach (var side in sides) pedestrianManager.RelieveGuards(side, centre, FightRadius);
    }

    private int Add(int id, string name, NPCBehaviourType behaviour, QuestNpcRelation relation, bool failQuestIfDestroy)
    {
        var somebody = new QuestNpcStatus(id, name, behaviour, relation, failQuestIfDestroy);
        people.Add(somebody);
        if (IsStroller(somebody) || IsOnlooker(somebody)) peace = (World.Clock.Now, IsBroken: false);
        npcManager.SetNPCRemovableInactiveSector(id, false);
        if (!somebody.IsBystander) npcManager.SetMapIconForNPC(id, somebody.IsTeammate ? MapIconType.Teammate : MapIconType.QuestSpawnedEnemyNPC);
        return id;
    }

    private void HideTeammate()
    {
        questDataAdapter.EnableSlider(false, SliderType.Enemy);
        questDataAdapter.SetNotificationButtonAction(null, "");
        questDataAdapter.SetHealButtonAction(null);
    }
}
