using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Markers;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>Go to a point, in any way or on foot.</summary>
internal sealed class MoveToTask(QuestData data) : PointTask(data, OnFoot, QuestMarkers.Walk)
{
    /// <summary>Metres above the ground at which he still stands on it.</summary>
    private const float Footing = 0.3f;

    /// <summary>Metres below the point from which on he has fallen past it.</summary>
    private const float Fall = 0.5f;

    /// <summary>Seconds at the height of a platform after which he has landed there, and does not fall past it.</summary>
    private const float LandingSeconds = 0.9f;

    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IRopeFlyActor ropeFlyActor = null!;

    private readonly bool onlyAsPedestrian = data.Flag("onlyAsPedestrian");

    /// <summary>Whether he must have come down to the height of the point, or below it, and stand: a talk or film would hold him in the air.</summary>
    private readonly bool mustLand = data.Flag("mustLand");

    /// <summary>Whether he is also there once he has fallen past it, from where he may find no way back up.</summary>
    private readonly bool orBelow = data.Flag("orBelow");

    /// <summary>Whether the point is the floor of a platform on which his rope lands him. He has to stand there: whoever flies past it throws again.</summary>
    private readonly bool byRope = data.Flag("byRope");

    /// <summary>Size of a box around the point, turned like it, in which he is there wherever he is, as on a wide roof.</summary>
    private readonly Vector3 size = data.Vector("size");

    /// <summary>What he is told where he stands too close below the point to see it; empty says nothing else.</summary>
    private readonly string whenBelow = data.Name("whenBelow", NameKind.Text, "");

    /// <summary>What he is told on a roof above the point, such as that he may jump; empty says nothing else.</summary>
    private readonly string whenAbove = data.Name("whenAbove", NameKind.Text, "");

    private readonly string message = data.Name("message", NameKind.Text, "Step out of the car"), icon = data.Name("icon", NameKind.Icon, "exit");
    private readonly MessageType type = data.Choice("type", MessageType.SitInCar);
    private readonly float timeBetweenMessages = data.Number("timeBetweenMessages", 3);
    private float timer;
    private double offPlatformAt;

    public override string Instruction
        => whenBelow != "" && IsLedBack ? whenBelow : whenAbove != "" && PlayerPosition.Y > Point.Position.Y + Storey ? whenAbove : Description;

    private bool IsInBox
    {
        get
        {
            var way = Vector3.Abs(Vector3.Transform(PlayerPosition - Point.Position, Quaternion.Conjugate(Point.Rotation)));
            return way.X < size.X / 2 && way.Y < size.Y / 2 && way.Z < size.Z / 2;
        }
    }

    public override void UpdateProcess()
    {
        base.UpdateProcess();
        if (!IsAtPoint(PlayerPosition) || MathF.Abs(PlayerPosition.Y - Point.Position.Y) > Storey / 2) offPlatformAt = World.Clock.Now;
        bool isBelow = orBelow && PlayerPosition.Y < Point.Position.Y - Fall;
        if ((!IsAtPoint(PlayerPosition) && !IsInBox && !isBelow) || (mustLand && (PlayerPosition.Y > Point.Position.Y + Footing || IsLeaping))) return;
        if (byRope && World.Clock.Now < offPlatformAt + LandingSeconds) return;
        if (!onlyAsPedestrian || !IsDriving) FinishTask();
        else if (timer > 0) timer -= World.Clock.Delta;
        else
        {
            commonGameUIController.CreateInGameLocalisationMessage(message, type, icon);
            timer = timeBetweenMessages;
        }
    }

    protected override void SetUpTask()
    {
        base.SetUpTask();
        offPlatformAt = World.Clock.Now;
        if (byRope) ropeFlyActor.Goal = Point.Position;
    }

    protected override void ClearTask()
    {
        if (byRope) ropeFlyActor.Goal = null;
        base.ClearTask();
    }
}

/// <summary>The base of tasks at the wheel, which fail when the hero's vehicle is too badly damaged.</summary>
internal abstract class VehiclePointTask(QuestData data, Template reachPointPrefab) : PointTask(data, ByCar, reachPointPrefab)
{
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    private readonly int percentHPCarFail = data.Whole("percentHPCarFail", 1);

    /// <summary>Whether damage to the car fails the whole quest, since no other car will do.</summary>
    private readonly bool failIfDamaged = data.Flag("failIfDamaged");

    /// <summary>Whether a bar shows how much more the car can take.</summary>
    private bool ShowsDamage => percentHPCarFail > 1;

    public override void UpdateProcess()
    {
        base.UpdateProcess();
        if (!ShowsDamage || !currentActorProcessor.IsCurrentActorHasVehicle(out var driver) || !driver.IsVehicleInited()) return;
        questDataAdapter.UpdateSliderValues(100 * driver.GetVehicleHP() / driver.GetVehicleMaxHP() - percentHPCarFail, 100 - percentHPCarFail);
    }

    public override void VehicleChangeHPAction(int ownerID, int otherID, float currentHP, float maxHP, DamageType damageType)
    {
        if (!playerManager.IsCarIDPlayer(ownerID) || MathF.Round(currentHP / maxHP * 100) > percentHPCarFail) return;
        if (failIfDamaged) FailQuest(ShowsDamage ? QuestLoss.CarDented : QuestLoss.CarBroken);
        else FailTask();
    }

    protected override void SetUpTask()
    {
        base.SetUpTask();
        if (ShowsDamage) questDataAdapter.EnableSlider(true, SliderType.Teammate);
    }

    protected override void ClearTask()
    {
        base.ClearTask();
        if (ShowsDamage) questDataAdapter.EnableSlider(false, SliderType.Teammate);
    }
}

/// <summary>Drive to a point without getting out. On foot it fails at once.</summary>
internal sealed class DriveToPointTask(QuestData data) : VehiclePointTask(data, QuestMarkers.Drive)
{
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private readonly bool hardStop = data.Flag("hardStop"), failIfExitCar = data.Flag("failIfExitCar");

    /// <summary>What he is told once he has run somebody over.</summary>
    private readonly string rebuke = data.Name("rebuke", NameKind.Text, "");

    private bool isRebuked;

    public override bool FailsOnFoot => failIfExitCar;

    public override void UpdateProcess()
    {
        base.UpdateProcess();
        // A zone has brought him back out of the water.
        if (!IsDriving) FailTask();
        else if (IsAtPoint(PlayerPosition))
        {
            FinishTask();
            if (hardStop && currentActorProcessor.IsCurrentActorHasVehicle(out var driver)) driver.ResetVelocity();
        }
    }

    public override void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP) => Rebuke(otherID);

    public override void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, DamageType damageType) => Rebuke(otherID);

    public override void PlayerGetOutVehicleQuestAction(Vector3 pos, bool force)
    {
        if (failIfExitCar) FailQuest(QuestLoss.LeftCar);
        else FailTask();
    }

    protected override void SetUpTask()
    {
        if (IsDriving) base.SetUpTask();
        else FailTask();
    }

    private void Rebuke(int otherID)
    {
        if (rebuke == "" || isRebuked || !playerManager.IsCarIDPlayer(otherID)) return;
        isRebuked = true;
        commonGameUIController.CreateInGameLocalisationMessage(rebuke, MessageType.Undefined, "quest");
    }
}

/// <summary>Leave the vehicle at a point. Whoever is pulled out may get in again.</summary>
internal sealed class GetOutToPointTask(QuestData data) : VehiclePointTask(data, QuestMarkers.Park)
{
    /// <summary>Metres a second at which a car as good as stands.</summary>
    private const float Standing = 1;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>What he is told once it stands there, or empty. A quest that says so only wants him there: he may have left it nearby, and walk.</summary>
    private readonly string whenParked = data.Name("whenParked", NameKind.Text, "");

    private bool hasLeft;

    public override string Instruction => whenParked != "" && IsParked && currentActorProcessor.GetCurrentActor() is not IDefaultPlayerActor ? whenParked : Description;

    /// <summary>Whether the vehicle stands where it is to be left.</summary>
    public bool IsParked => IsAtPoint(PlayerPosition) && playerManager.GetPlayerVelocity().Length() < Standing;

    public override void UpdateProcess()
    {
        base.UpdateProcess();
        if (whenParked != "" && !IsDriving && IsAtPoint(PlayerPosition)) hasLeft = true;
        // A talk that follows must not begin while he still closes the door.
        if (hasLeft && currentActorProcessor.GetCurrentActor() is IDefaultPlayerActor) FinishTask();
    }

    public override void PlayerGetOutVehicleQuestAction(Vector3 pos, bool force)
    {
        if (force) return;
        if (IsAtPoint(pos)) hasLeft = true;
        else FailTask();
    }

    protected override void SetUpTask()
    {
        base.SetUpTask();
        hasLeft = !IsDriving && IsAtPoint(PlayerPosition);
    }
}

internal sealed class TeleportPlayerToPositionTask(QuestData data) : StagedTask(data)
{
    private readonly QuestPoint teleportPosition = data.Point("at");
    private readonly bool forceTeleport = data.Flag("forceTeleport"), clearPoint = data.Flag("clearPoint");
    private readonly float clearAreaRadius = data.Number("clearAreaRadius", 5);

    [Inject] private IBlackoutPanelView blackoutPanelView = null!;

    protected override bool BeginsInFlight => true;

    protected override void Begin()
    {
        var point = Locate(teleportPosition);
        if (!Helpers.PlayerHelper.TeleportPlayer(point, forceTeleport))
        {
            FailQuest();
            return;
        }
        // He has talked somewhere else, and would stand here without having gone. After a film the cut is enough.
        if (Helpers.Tasks is { HasJustTalked: true }) blackoutPanelView.Dawn();
        if (clearPoint) Helpers.SpawnCleaner.Clear(point.Position, clearAreaRadius);
        FinishTask();
    }
}

internal sealed class ResetCameraPositionRotationTask(QuestData data) : InstantTask(data)
{
    [Inject] private ICameraManager cameraManager = null!;

    protected override void Do() => cameraManager.ResetCameraToDefaultPosition();
}
