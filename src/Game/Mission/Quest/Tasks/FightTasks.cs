using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Helpers;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>
/// Beat so many people, whoever they are. Only the hero's own blows and wheels count. The line of progress counts the waves of a fight together, as for
/// <see cref="KillQuestNPCTask"/>.
/// </summary>
internal abstract class KillCountTask(QuestData data) : AbstractTask(data)
{
    private static readonly Vector3 TargetOffset = new(0, 2.1f, 0);

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;

    private readonly int targetKillCount = data.Whole("targetKillCount", 1);

    /// <summary>Marks those near the hero who would count.</summary>
    private readonly bool showTargets = data.Flag("showTargets");

    private readonly float showRadius = data.Number("showRadius", 30);
    private readonly List<int> targetIds = [];
    private readonly List<NPCTarget> crowd = [];
    private object?[] progress = [];
    private int npcKilled, inWavesBefore, inAllWaves;

    protected int TargetKillCount => targetKillCount;

    public override object?[] GetTaskProgress() => progress;

    public override void UpdateProcess()
    {
        if (!showTargets) return;
        npcManager.GetIDsInSphereNonAlloc(PlayerPosition, showRadius, targetIds);
        foreach (int id in targetIds)
            if (npcManager.IsNPCAlive(id) && npcManager.GetFraction(id) is { } fraction && Counts(fraction) && !IsFriend(id)
                && npcManager.GetTargetTransform(id) is { } body)
                Mark(id, body.Position);
        crowd.Clear();
        pedestrianManager.FillNPCTargetsList(crowd);
        foreach (var target in crowd)
            if (Counts(target.Fraction) && Vector3.Distance(target.Transform!.Position, PlayerPosition) <= showRadius)
                Mark(target.ID, target.Transform.Position);
    }

    public override void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, DamageType damageType)
    {
        if (!Counts(fraction) || !playerManager.IsHeroOrHisVehicle(otherID)) return;
        Count(npcKilled + 1);
        if (npcKilled == targetKillCount) FinishTask();
    }

    protected override void SetUpTask()
    {
        var waves = Helpers.Tasks!.All.OfType<KillCountTask>().Where(task => task.Description == Description).ToArray();
        inWavesBefore = waves.TakeWhile(task => task != this).Sum(task => task.targetKillCount);
        inAllWaves = waves.Sum(task => task.targetKillCount);
        Count(0);
    }

    protected abstract bool Counts(FractionType fraction);

    /// <summary>Whether the quest has put somebody there who does not fight the hero, whatever his side.</summary>
    private bool IsFriend(int id) => Helpers.NpcHelper.Find(id) is { QuestNpcRelation: QuestNpcRelation.Friend };

    private void Count(int killed) => progress = [inWavesBefore + (npcKilled = killed), inAllWaves];

    private void Mark(int id, Vector3 place) => targetMarkManager.SetTarget(TargetMarkType.EnemyTarget, id, place, TargetOffset);
}

internal sealed class KillAnyNPCTask(QuestData data) : KillCountTask(data)
{
    private const string Order = "Destroy {0} entities!";

    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    protected override void SetUpTask()
    {
        base.SetUpTask();
        commonGameUIController.CreateInGameMessage(
            localizationManager.Translate(new LocalizationManager.String(Order, [TargetKillCount])), MessageType.Undefined);
    }

    protected override bool Counts(FractionType fraction) => true;
}

internal sealed class KillNPCFactionTask(QuestData data) : KillCountTask(data)
{
    private readonly FractionType npcFraction = data.Choice("npcFraction", FractionType.Gangster);

    protected override bool Counts(FractionType fraction) => fraction == npcFraction;
}

/// <summary>The base of tasks about the quest's people, whom it marks.</summary>
internal abstract class QuestPeopleTask(QuestData data) : AbstractTask(data)
{
    private static readonly Vector3 AboveHead = new(0, 0.12f, 0);
    protected static readonly Vector3 TransformersTargetOffset = new(0, 5, 0);

    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private INPCManager npcManager = null!;

    protected int EnemiesLeft => Helpers.NpcHelper.GetSpawnedQuestNPCCount(QuestNpcRelation.Enemy);

    protected void MarkPeople(bool withFloating)
    {
        foreach (var somebody in Helpers.NpcHelper.People)
        {
            if (somebody.IsWasKilled || somebody.IsBystander || (somebody.IsAttachToAerostat && !withFloating)
                || Helpers.NpcHelper.GetTargetNpcTransform(somebody.Id) is not { } body) continue;
            var place = npcManager.IsNpcTransformer(somebody.Id) ? body.Position + TransformersTargetOffset
                : (npcManager.GetCrown(somebody.Id) ?? body.Position) + AboveHead;
            Mark(somebody.IsTeammate ? TargetMarkType.TeammateTarget : TargetMarkType.EnemyTarget, somebody.Id, place, npcManager.GetHealthShare(somebody.Id));
        }
    }

    /// <summary>Marks somebody, with the share of his health that he has left.</summary>
    protected void Mark(string kind, int id, Vector3 place, float health, Vector3 offset = default)
    {
        targetMarkManager.SetTarget(kind, id, place, offset);
        targetMarkManager.UpdateHealthBar(id, health);
    }
}

/// <summary>The base of tasks to beat the quest's enemies.</summary>
internal abstract class QuestFightTask(QuestData data) : QuestPeopleTask(data)
{
    [Inject] private ITutorialManager tutorialManager = null!;

    /// <summary>A lesson that runs beside the fight, at most until its end.</summary>
    private readonly string lesson = data.Name("lesson", NameKind.Lesson, "");

    protected override void SetUpTask()
    {
        if (lesson != "") tutorialManager.RunCustomScenario(lesson);
    }

    protected override void ClearTask()
    {
        if (lesson != "") tutorialManager.SkipTutorial();
    }
}

/// <summary>
/// Beat all enemies whom the quest has brought; who beats them does not matter. Several such tasks under one description are the waves of a
/// fight, which the line of progress counts together.
/// </summary>
internal sealed class KillQuestNPCTask(QuestData data) : QuestFightTask(data)
{
    private const string NotificationDescKey = "NPCWaveDescKey";

    /// <summary>Metres by which they are below him on a roof, and seconds for which he has to be out of their reach there until he is told.</summary>
    private const float RoofHeight = 3, RoofSeconds = 4;

    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private IGameNotificationsManager gameNotificationsManager = null!;
    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private Marksmanship marksmanship = null!;
    [Inject] private NPCRegistry registry = null!;

    /// <summary>Whether somebody on a balloon counts as beaten.</summary>
    private readonly bool availableAttachKill = data.Flag("availableAttachKill");

    /// <summary>Has a notice of its own.</summary>
    private readonly bool needToSendNotification = data.Flag("needToSendNotification");

    /// <summary>Seconds for which gunmen hold their fire while the hero has no gun in his hand.</summary>
    private readonly float sparesUnarmedFor = data.Number("sparesUnarmedFor", 0);

    /// <summary>What he is told on a roof to which his enemies have no way; empty says nothing else.</summary>
    private readonly string whenOutOfReach = data.Name("whenOutOfReach", NameKind.Text, "");

    private double withinReachAt;
    private object?[] progress = [];
    private GameNotification notice = new(null, null, default);
    private int maxNPC, left, inWavesBefore, inWavesAfter;

    public override string Instruction => World.Clock.Now > withinReachAt + RoofSeconds ? whenOutOfReach : Description;

    public override object?[] GetTaskProgress() => progress;

    public override void UpdateProcess()
    {
        if (whenOutOfReach == "" || !IsOutOfReach()) withinReachAt = World.Clock.Now;
        MarkPeople(withFloating: !availableAttachKill);
        foreach (int robot in Helpers.TransformerHelper.QuestTransformerIds)
            if (transformerManager.TryGetPosition(robot, out var place))
                Mark(TargetMarkType.EnemyTarget, robot, place, transformerManager.GetHealthShare(robot), TransformersTargetOffset);
        Count();
        if (left == 0) FinishTask();
    }

    public override void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, DamageType damageType)
        => Helpers.NpcHelper.RemoveNpcFromQuest(ownerID, forcedRemove: false);

    protected override void SetUpTask()
    {
        foreach (var beaten in Helpers.NpcHelper.People.Where(somebody => somebody.IsWasKilled).ToArray())
            Helpers.NpcHelper.RemoveNpcFromQuest(beaten.Id, forcedRemove: false);
        withinReachAt = World.Clock.Now;
        maxNPC = EnemiesLeft + Helpers.TransformerHelper.QuestTransformerIds.Count;
        marksmanship.SparesUnarmedUntil = World.Clock.Now + sparesUnarmedFor;
        left = -1;
        CountOtherWaves();
        base.SetUpTask();
        if (needToSendNotification)
        {
            var quest = questDataAdapter.GetQuestInfo();
            notice = new(Palette.Red, "enemy", new(quest.QuestTitle), default) { Priority = GameNotificationPriority.Major, RemoveAfterButtonClick = false };
        }
        Count();
        if (left == 0) FinishTask();
        else if (needToSendNotification) notice.Id = gameNotificationsManager.RegisterGameNotification(notice);
    }

    protected override void ClearTask()
    {
        base.ClearTask();
        gameNotificationsManager.RemoveGameNotification(notice.Id);
        notice.Id = GameNotification.NoId;
    }

    /// <summary>Whether one of them stands below and finds no way up to him, and none is up there with him.</summary>
    private bool IsOutOfReach()
    {
        bool isStuck = false;
        foreach (var somebody in Helpers.NpcHelper.People)
        {
            if (somebody.IsWasKilled || somebody.QuestNpcRelation != QuestNpcRelation.Enemy || registry.Find(somebody.Id) is not { } enemy) continue;
            if (PlayerPosition.Y - enemy.GetInstancePosition().Y < RoofHeight) return false;
            isStuck |= enemy.Controller.HasNoWay;
        }
        return isStuck;
    }

    private void CountOtherWaves()
    {
        (inWavesBefore, inWavesAfter) = (0, 0);
        int wave = 0;
        bool isOver = true;
        foreach (var task in Helpers.Tasks!.All)
        {
            if (task is SpawnQuestNPCTask { Enemies: > 0 } spawn) wave = spawn.Enemies;
            if (task is SpawnQuestNpcInRandomPointTask more) wave += more.Enemies;
            if (task is not KillQuestNPCTask fight) continue;
            if (fight == this) isOver = false;
            else if (fight.Description == Description && isOver) inWavesBefore += wave;
            else if (fight.Description == Description) inWavesAfter += wave;
            wave = 0;
        }
    }

    private void Count()
    {
        int now = Helpers.TransformerHelper.QuestTransformerIds.Count;
        foreach (var somebody in Helpers.NpcHelper.People)
            if (somebody.QuestNpcRelation == QuestNpcRelation.Enemy && !(availableAttachKill && somebody.IsAttachToAerostat)) now++;
        if (now != left)
        {
            left = now;
            progress = [inWavesBefore + maxNPC - left, inWavesBefore + maxNPC + inWavesAfter];
            notice.LocalText = new(NotificationDescKey, [left, maxNPC]);
        }
        if (!needToSendNotification) return;
        notice.ViewParams.TimerText = Helpers.TimerHelper.GetQuestTimer(out float time) ? gameNotificationsManager.SetNotificationTimer(time) : "";
        if (notice.Id != GameNotification.NoId) gameNotificationsManager.UpdateNotificationParameters(notice);
    }
}

/// <summary>
/// Beat the quest's enemies with kicks alone. Whoever falls in another way is replaced, which the hero hears of if it was his doing, and whoever runs
/// far off counts.
/// </summary>
internal sealed class KillNpcByKickQuestTask(QuestData data) : QuestFightTask(data)
{
    /// <summary>Seconds within which a fall or collision may come of a kick.</summary>
    private const double FlightSeconds = 4;

    [Inject] private FightTurns fightTurns = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private readonly QuestPoint spawnTransform = data.Point("at");
    private readonly float spawnRadius = data.Number("spawnRadius", 5), removeRadius = data.Number("removeRadius", 50);

    /// <summary>Shows a counter with this text besides the line of progress.</summary>
    private readonly string killsDescription
        = data.Flag("useKillsCounter") ? data.Name("killsDescription", NameKind.Text, "KillsCounterDescription") : "";

    private object?[] progress = [];
    private Vector3 centre;
    private int totalEnemyCount, currentEnemyCount;

    /// <summary>Whether he has hit one of them.</summary>
    public bool HasHit { get; private set; }

    public override object?[] GetTaskProgress() => progress;

    public override void UpdateProcess()
    {
        MarkPeople(withFloating: true);
        foreach (var somebody in Helpers.NpcHelper.People.ToArray())
            if (Helpers.NpcHelper.GetTargetNpcTransform(somebody.Id) is { } body && Vector3.Distance(body.Position, centre) > removeRadius)
                Helpers.NpcHelper.RemoveNpcFromQuest(somebody.Id, forcedRemove: true);
        UpdateCounter();
        if (currentEnemyCount == 0) FinishTask();
    }

    public override void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP)
    {
        if (otherID == playerManager.GetPlayerID() && Helpers.NpcHelper.Find(ownerID) != null) NoteHit();
    }

    public override void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, DamageType damageType)
    {
        if (Helpers.NpcHelper.Find(ownerID) is not { } beaten) return;
        bool isHero = otherID == playerManager.GetPlayerID();
        // A hard kick often ends with a hard fall, and whom or what he kicks flies against others.
        bool isKicked = damageType == DamageType.Kick || (damageType is (DamageType.Fall or DamageType.Collision) && !playerManager.IsCarIDPlayer(otherID)
            && World.Clock.Now < fightTurns.KickedAt + FlightSeconds);
        Helpers.NpcHelper.RemoveNpcFromQuest(ownerID, forcedRemove: !isKicked);
        // One who falls at the first kick was never seen to be hurt.
        if (isHero) NoteHit();
        if (isKicked) return;
        if (isHero || playerManager.IsCarIDPlayer(otherID))
            commonGameUIController.CreateInGameMessage(localizationManager.Translate("Quest/WrongWeapon"), MessageType.QuestFailed);
        var (sin, cos) = MathF.SinCos(World.RandomFor(nameof(Quest)).Range(0, MathF.Tau));
        Helpers.NpcHelper.SpawnQuestNPC(new(beaten.Name), new(centre + spawnRadius * new Vector3(cos, 0, sin), Quaternion.Identity),
            beaten.BehaviourType, beaten.QuestNpcRelation, beaten.FailQuestIfDestroy, isReplacement: true);
        Helpers.NpcHelper.LeaveGuns();
    }

    protected override void SetUpTask()
    {
        base.SetUpTask();
        (centre, totalEnemyCount, currentEnemyCount) = (Locate(spawnTransform).Position, EnemiesLeft, -1);
        HasHit = false;
        Helpers.NpcHelper.LeaveGuns();
        questDataAdapter.ToggleKillsCounter(killsDescription != "");
        UpdateCounter();
    }

    protected override void ClearTask()
    {
        base.ClearTask();
        questDataAdapter.ToggleKillsCounter(false);
    }

    private void NoteHit()
    {
        HasHit = true;
        Helpers.NpcHelper.Provoke();
    }

    private void UpdateCounter()
    {
        if (currentEnemyCount == EnemiesLeft) return;
        progress = [totalEnemyCount - (currentEnemyCount = EnemiesLeft), totalEnemyCount];
        if (killsDescription != "")
            questDataAdapter.UpdateKillsInfo(localizationManager.Translate(new LocalizationManager.String(killsDescription, progress)));
    }
}

/// <summary>Cause as much trouble as possible while the quest's timer runs. The points score.</summary>
internal sealed class BrawlQuestTask(QuestData data) : AbstractTask(data)
{
    [Inject] private ICommonGameView commonGameView = null!;

    private int score;

    public override void QuestBrawlScoreChange(int value) => score = Helpers.BrawlQuestHelper.ChangeBrawlScore(value);

    public override void UpdateProcess()
    {
        if (Helpers.TimerHelper.IsTimerActive()) return;
        Helpers.ScoreHelper.AddScore(score);
        FinishTask();
    }

    protected override void SetUpTask()
    {
        score = 0;
        commonGameView.ActivateBrawlQuestPanel(true);
    }

    protected override void ClearTask() => commonGameView.ActivateBrawlQuestPanel(false);
}

/// <summary>Clears an area for a fight.</summary>
internal sealed class ClearAreaTask(QuestData data) : InstantTask(data)
{
    private readonly QuestPoint clearTransform = data.Point("at");
    private readonly float clearAreaRadius = data.Number("clearAreaRadius", 2);

    /// <summary>Only people of this faction leave, and the cars of the police with them.</summary>
    private readonly FractionType fraction = data.Choice("fraction", FractionType.None);

    /// <summary>Only people who are after the hero leave, and nothing else.</summary>
    private readonly bool onlyPursuers = data.Flag("onlyPursuers");

    /// <summary>All whom the hero has beaten in this quest leave, too, wherever they lie: a film shows them getting up and going.</summary>
    private readonly bool andBeaten = data.Flag("andBeaten");

    [Inject] private IPlayerManager playerManager = null!;

    protected override void Do()
    {
        var centre = Locate(clearTransform).Position;
        if (andBeaten) Helpers.NpcHelper.RemoveBeaten();
        if (onlyPursuers) Helpers.SpawnCleaner.ClearPursuers(playerManager.GetPlayerID(), centre, clearAreaRadius);
        else if (fraction == FractionType.None) Helpers.SpawnCleaner.Clear(centre, clearAreaRadius);
        else Helpers.SpawnCleaner.ClearAllNPCs(centre, clearAreaRadius, fraction);
    }
}
