using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Balloons;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Markers;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Helpers;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>A task in which the hero takes the wheel of somebody else's vehicle. A form that is a vehicle itself can't.</summary>
internal interface ISeatTask;

/// <summary>Find any vehicle of a kind and get in. Whole ones nearby are marked.</summary>
internal sealed class GetIntoCarTask(QuestData data) : AbstractTask(data), ISeatTask
{
    private const float TimeBetweenMessages = 10;
    private const string MessagePrefix = "FindCar";

    /// <summary>Id of the first mark. Marks need ids of their own, below those of real things.</summary>
    private const int FirstMark = -1000;

    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private readonly Key<VehicleInfo>[] candidates = data.Has("carName") ? [data.Key<VehicleInfo>("carName")] : data.Keys<VehicleInfo>("vehiclesToChoseList");
    private readonly int percentHPCarFail = data.Whole("percentHPCarFail", 75);
    private readonly string targetMarkName = data.Value.Text("targetMarkName", TargetMarkType.DeliveredVehicle);
    private VehicleInfo vehicle = null!;
    private float warningTimerCounter;

    public override void UpdateProcess()
    {
        var positions = Helpers.VehicleHelper.GetVehiclePositionsByName(vehicle.GetName(), percentHPCarFail);
        for (int i = 0; i < positions.Count; i++)
            targetMarkManager.SetTarget(targetMarkName, FirstMark - i, positions[i], Vector3.UnitY);
        if ((warningTimerCounter -= World.Clock.Delta) > 0) return;
        string message = localizationManager.Translate(new LocalizationManager.String(MessagePrefix, [localizationManager.Translate(vehicle.TitleKey)]));
        commonGameUIController.CreateInGameMessage(message, MessageType.SitInCar, "car");
        warningTimerCounter = TimeBetweenMessages;
    }

    public override void PlayerGetInVehicleQuestAction(int idCar, string carName)
    {
        if (carName == vehicle.GetName()) FinishTask();
    }

    protected override void SetUpTask()
        => (vehicle, warningTimerCounter) = (databaseManager.GetInfo(World.RandomFor(nameof(Quest)).Pick(candidates)), 0);
}

/// <summary>Spawns a vehicle.</summary>
internal sealed class SpawnQuestCarTask(QuestData data) : InstantTask(data)
{
    private readonly VehicleSpawn car = new(data, VehicleGroup.Player);
    private readonly bool failQuestIfDestroy = data.Flag("failQuestIfDestroy", true), removeCarAfterQuest = data.Flag("removeCarAfterQuest");

    /// <summary>Whether the hero may have come in it: then it appears only for one who begins here.</summary>
    private readonly bool isOnlyMissing = data.Flag("isOnlyMissing");

    protected override void Do()
    {
        if (isOnlyMissing && Helpers.VehicleHelper.GetByGroup(car.Group).Exists(static own => !own.IsGone)) return;
        car.Spawn(Helpers, order => order with { FailQuestIfDestroyed = failQuestIfDestroy, RemoveCarAfterQuest = removeCarAfterQuest });
    }
}

/// <summary>The base of tasks about the quest's vehicles of one group.</summary>
internal abstract class VehicleGroupTask(QuestData data, VehicleGroup usualGroup = VehicleGroup.Player) : AbstractTask(data)
{
    [Inject] private ITargetMarkManager targetMarkManager = null!;

    private readonly VehicleGroup vehicleGroup = data.Choice("vehicleGroup", usualGroup);

    protected List<QuestVehicleStatus> Cars { get; private set; } = [];

    protected override void SetUpTask() => Cars = Helpers.VehicleHelper.GetByGroup(vehicleGroup);

    protected void Mark(QuestVehicleStatus car, string kind)
        => targetMarkManager.SetTarget(kind, car.Id, car.CurrentPosition, Vector3.UnitY * 2);
}

/// <summary>Get into the quest's vehicle. If it is lost, another one comes to where it began.</summary>
internal sealed class GetIntoSpawnedCarTask(QuestData data) : VehicleGroupTask(data), ISeatTask
{
    /// <summary>Seconds until then, so that it does not come out of the blast that ended the first.</summary>
    private const double ReplacementSeconds = 4;

    /// <summary>Metres from its middle within which the sign of the key to get in shows which car it is.</summary>
    private const float Beside = 3;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    private SceneObject? greenArrowInstance;
    private QuestVehicle? lost;
    private double lostAt;

    public override string Instruction => Cars.Exists(static car => car.WasDriven) ? ReturnStringTag : Description;

    public override void UpdateProcess()
    {
        // Whoever only reaches for the door may still turn away.
        if (playerManager.IsPlayerCarDrive() && Cars.Find(car => playerManager.IsCarIDPlayer(car.Id)) is { } own)
        {
            own.WasDriven = true;
            FinishTask();
            return;
        }
        var last = Cars.LastOrDefault();
        Cars.RemoveAll(car => car.IsGone || Helpers.VehicleHelper.HasDrowned(car.Id));
        if (Cars.Count == 0)
        {
            if (last != null) (lost, lostAt) = (last.Order, World.Clock.Now);
            if (lost == null) FailTask();
            if (lost == null || World.Clock.Now - lostAt < ReplacementSeconds) return;
            // The previous task can't do that: it may be a chase or a clock, which would begin again and again.
            Cars.Add(Helpers.VehicleHelper.SpawnQuestCarAtPosition(lost));
        }
        var roof = Cars[0].CurrentPosition + Vector3.UnitY * databaseManager.GetInfo(Cars[0].Order.VehicleName).VehicleDimensions.Y;
        bool isBeside = Vector3.Distance(Cars[0].CurrentPosition, playerManager.GetPlayerPosition()) < Beside;
        greenArrowInstance!.Transform.Position = roof;
        greenArrowInstance.IsActive = !isBeside;
        targetMarkManager.UpdateSetDefaultTargetPoint(roof, isHidden: isBeside);
    }

    protected override void SetUpTask()
    {
        base.SetUpTask();
        greenArrowInstance = poolManager.GetFromPool(QuestMarkers.GreenArrow);
        if (Cars.Count > 0) greenArrowInstance.Transform.Position = Cars[0].CurrentPosition;
    }

    protected override void ClearTask()
    {
        poolManager.ReturnToPool(greenArrowInstance);
        targetMarkManager.ClearDefaultTarget();
    }
}

/// <summary>Puts the hero into the quest's vehicle, as soon as he can get in.</summary>
internal sealed class PutPlayerInCarTask(QuestData data) : VehicleGroupTask(data), ISeatTask
{
    public override void UpdateProcess()
    {
        if (Cars.Count > 0 && Helpers.PlayerHelper.PutPlayerInCar(Cars[0].Id)) FinishTask();
    }
}

/// <summary>Puts the hero on his feet at a point. A vehicle of the quest in which he was can come along.</summary>
internal sealed class GetOutPlayerFromCarTask(QuestData data) : InstantTask(data)
{
    private readonly QuestPoint teleportPosition = data.Point("at");
    private readonly QuestPoint? parkedAt = data.Has("parkedAt") ? data.Point("parkedAt") : null;

    protected override void Do()
    {
        Helpers.VehicleHelper.RemovePlayerFromCar(parkedAt == null ? null : Locate(parkedAt));
        Helpers.PlayerHelper.TeleportPlayer(Locate(teleportPosition), isForceTeleport: true);
    }
}

/// <summary>Brakes the hero's vehicle to a stand, or the next talk or film would freeze it at full speed.</summary>
internal sealed class DrawUpTask(QuestData data) : AbstractTask(data)
{
    /// <summary>Seconds after which the quest goes on anyway.</summary>
    private const float Longest = 5;

    private double latest;

    public override void UpdateProcess()
    {
        if (!Helpers.PlayerHelper.DrawUp(brakes: true) || World.Clock.Now > latest) FinishTask();
    }

    protected override void SetUpTask() => latest = World.Clock.Now + Longest;

    protected override void ClearTask() => Helpers.PlayerHelper.DrawUp(brakes: false);
}

/// <summary>Releases the vehicles of a group from the quest. They stay in the world.</summary>
internal sealed class ReleaseSpawnedCarTask(QuestData data) : InstantTask(data)
{
    private readonly VehicleGroup groupForRemove = data.Choice("groupForRemove", VehicleGroup.Player);

    protected override void Do()
    {
        foreach (var car in Helpers.VehicleHelper.GetByGroup(groupForRemove)) Helpers.VehicleHelper.RemoveVehicleFromQuest(car.Id, forcedRemoveObject: false);
    }
}

/// <summary>Removes the vehicle that the hero drives.</summary>
internal sealed class RemovePlayerCarTask(QuestData data) : InstantTask(data)
{
    [Inject] private IQuestVehicleAdapter questVehicleAdapter = null!;

    protected override void Do() => questVehicleAdapter.RemovePlayerCar();
}

/// <summary>Wreck all enemy vehicles of the quest.</summary>
internal sealed class DestroyVehicleTask(QuestData data) : VehicleGroupTask(data, VehicleGroup.Enemy)
{
    private object?[] progress = [];
    private int all;

    public override object?[] GetTaskProgress() => progress;

    public override void UpdateProcess()
    {
        if (Cars.RemoveAll(car => car.IsGone) > 0) Count();
        foreach (var car in Cars) Mark(car, TargetMarkType.EnemyTarget);
        if (Cars.Count == 0) FinishTask();
    }

    protected override void SetUpTask()
    {
        base.SetUpTask();
        all = Cars.Count;
        Count();
    }

    private void Count() => progress = all > 1 ? [all - Cars.Count, all] : [];
}

/// <summary>Attach a balloon to each vehicle of the quest.</summary>
internal sealed class WaitAttachAerostatCar(QuestData data) : VehicleGroupTask(data)
{
    private object?[] progress = [];
    private int attachedCount;

    public override object?[] GetTaskProgress() => progress;

    public override void UpdateProcess()
    {
        int count = 0;
        foreach (var car in Cars)
            if (car.IsAttachToAerostat) count++;
            else Mark(car, TargetMarkType.Aerostat);
        if (count != attachedCount) Count(count);
        if (count == Cars.Count) FinishTask();
    }

    protected override void SetUpTask()
    {
        base.SetUpTask();
        Count(0);
    }

    private void Count(int count) => progress = [attachedCount = count, Cars.Count];
}

/// <summary>Tow a vehicle on its balloon to a point.</summary>
internal sealed class BringAerostatCarTo(QuestData data) : PointTask(data, ByCar, QuestMarkers.Drive)
{
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IAerostatManager aerostatManager = null!;

    private readonly VehicleGroup vehicleGroup = data.Choice("vehicleGroup", VehicleGroup.Player);
    private readonly bool isForceBlowAerostatAfterBring = data.Flag("isForceBlowAerostatAfterBring", true);
    private List<QuestVehicleStatus> cars = [];

    public override void UpdateProcess()
    {
        base.UpdateProcess();
        foreach (var car in cars)
        {
            targetMarkManager.SetTarget(TargetMarkType.Aerostat, car.Id, car.CurrentPosition, Vector3.UnitY);
            if (!car.IsBindOnAerostat || !IsAtPoint(PlayerPosition)) continue;
            Helpers.VehicleHelper.RemoveVehicleFromQuest(car.Id, forcedRemoveObject: false);
            if (isForceBlowAerostatAfterBring) aerostatManager.ForceBlow(car.Id);
            FinishTask();
            return;
        }
    }

    protected override void SetUpTask()
    {
        base.SetUpTask();
        cars = Helpers.VehicleHelper.GetByGroup(vehicleGroup);
    }
}

/// <summary>Transforms the hero's robot form into its vehicle or back, as soon as that is possible.</summary>
internal sealed class ChangeTransformerVehicleTask(QuestData data) : AbstractTask(data)
{
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    private readonly bool transformationToVehicle = data.Flag("transformationToVehicle", true);

    public override void UpdateProcess()
    {
        var actor = currentActorProcessor.GetCurrentActor();
        var (wanted, other) = transformationToVehicle ? (TransformerState.Vehicle, TransformerState.Robot) : (TransformerState.Robot, TransformerState.Vehicle);
        if (actor is not IForceChangeTransformerState robot) return;
        if (robot.TransformerState == wanted) FinishTask();
        else if (robot.TransformerState == other) robot.ChangeTransformerState();
    }
}

/// <summary>Waits until the hero is in a vehicle, or has become one.</summary>
internal sealed class TransformationInVehicleTask(QuestData data) : AbstractTask(data)
{
    public override void PlayerGetInVehicleQuestAction(int idCar, string carName) => FinishTask();
}

/// <summary>Spawns robots of the city, standing or as cars.</summary>
internal sealed class SpawnQuestTransformerTask(QuestData data) : InstantTask(data)
{
    private readonly (Key<TransformerInfo> Name, QuestPoint At, bool FirstStateIsNpc)[] spawnsTransformers
        = data.List("spawnsTransformers", robot => (robot.Key<TransformerInfo>("transformerName"), robot.Point("at"), robot.Flag("firstStateIsNpc", true)));
    private readonly float clearAreaRadius = data.Number("clearAreaRadius", 1);

    protected override void Do()
    {
        foreach (var (name, at, firstStateIsNpc) in spawnsTransformers)
        {
            var point = Locate(at);
            Helpers.SpawnCleaner.Clear(point.Position, clearAreaRadius);
            Helpers.TransformerHelper.SpawnQuestTransformer(name, point, firstStateIsNpc);
        }
    }
}
