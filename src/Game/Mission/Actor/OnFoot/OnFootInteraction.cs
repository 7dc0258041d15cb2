using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Forms;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.World.Water;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>The interact key of a hero on foot and its sign on the screen: a vehicle before him, else his skateboard, else his other form.</summary>
internal sealed class OnFootInteraction(DefaultPlayerActor actor) : ISubBean, IPostInject
{
    private const float VehicleCheckRadius = 3, TutorialVehicleCheckRadius = 50, CheckVehicleInterval = 0.5f;
    private const float MinSkateBoardingSkillValue = 0.5f;

    /// <summary>Degrees of the steepest ground on which a board is offered.</summary>
    private const float RotationLimitAngle = 35;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IDefaultUIController interactUIController = null!;
    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private IVehicleManager[] vehicleManagers = null!;
    [Inject] private IGoToCarPlayerActor goToCarPlayerActor = null!;
    [Inject] private ISkateboardPlayerActor skateBoardPlayerActor = null!;
    [Inject] private IMutantTransitionActor mutantTransitionActor = null!;

    private VehicleSearch vehicleSearch = null!;
    private SlowUpdateProc refreshButton = null!;

    private bool CanSkate
        => statsManager.GetStatValue(StatTypes.AbilitySkateBoarding) >= MinSkateBoardingSkillValue && !waterManager.IsInWater(actor.Body.GetTransform().Position);

    private bool CanTransformToMonster => !AbsentActor.IsAbsent(mutantTransitionActor) && playerManager.GetArchetype() is MutantArchetypeInfo;

    public void PostInject()
    {
        vehicleSearch = new(vehicleManagers, actor.World.Layers.Mask(MissionLayers.Sources));
        refreshButton = new(() => ShowButton(ChooseButton()), CheckVehicleInterval);
    }

    /// <summary>Once a physics step.</summary>
    public void Process() => refreshButton.ProceedOnFixedUpdate();

    public void Stop() => ShowButton(InteractButtonType.None);

    public void Interact()
    {
        if (!actor.IsOnGround()) return;
        int vehicle = FindVehicle();
        if (vehicle != RuntimeIDUtils.UndefinedID) SelectVehicle(vehicle, isForceTeleport: false);
        else if (CanSkate) actor.HandOver(skateBoardPlayerActor);
        else if (CanTransformToMonster) TransformToMonster();
    }

    /// <param name="isForceTeleport">He sits in a car at once, without the walk to its door.</param>
    public void SelectVehicle(int id, bool isForceTeleport)
    {
        if (transformerManager.IsTransformer(id)) transformerManager.MakeSmart(id);
        else if (actor.StopFor(goToCarPlayerActor)) goToCarPlayerActor.Play(id, isForceTeleport);
    }

    private int FindVehicle()
        => vehicleSearch.Find(actor.Body.GetTransform(), gameConditionManager.IsTutorialActive() ? TutorialVehicleCheckRadius : VehicleCheckRadius);

    private void TransformToMonster()
    {
        var (velocity, angularVelocity) = (actor.Rigidbody.Velocity, actor.Rigidbody.AngularVelocity);
        if (!actor.StopFor(mutantTransitionActor)) return;
        mutantTransitionActor.Play(actor, MutantState.TransformationToMutant, playerManager.GetArchetype(), velocity, angularVelocity);
    }

    private InteractButtonType ChooseButton()
    {
        if (FindVehicle() != RuntimeIDUtils.UndefinedID) return InteractButtonType.Car;
        if (actor.Weapon.IsAiming || !actor.IsOnGround()) return InteractButtonType.None;
        // In the order in which the key tries them, so that the sign never promises something else.
        if (CanSkate && Vectors.Angle(actor.Movement.Normal, Vector3.UnitY) <= RotationLimitAngle) return InteractButtonType.SkateBoard;
        return CanTransformToMonster && !actor.IsFighting ? InteractButtonType.TransformToMonster : InteractButtonType.None;
    }

    private void ShowButton(InteractButtonType type)
    {
        if (type != InteractButtonType.None) interactUIController.ChangeInteractButtonType(type);
        interactUIController.PointInteractButtonAt(type == InteractButtonType.Car ? vehicleSearch.Found : null);
        interactUIController.ToggleInteractButton(type != InteractButtonType.None);
    }
}
