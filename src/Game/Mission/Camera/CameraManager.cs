using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Performance;
using Halyard.Game.Global.Preference;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Camera.Obstacles;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Camera;

/// <summary>
/// The mission's camera. The active <see cref="ICameraBehaviour"/> decides where it goes; the manager adds look input, shakes and the field of view,
/// and answers what is visible.
/// </summary>
[Singleton, PostResolveDependency(typeof(IQualityManager))]
public sealed class CameraManager : Component, ICameraManager, IAimAssistManager, IPostResolved
{
    /// <summary>Distance in metres to which the city is drawn at every quality, so that the towers of its centre stand above all streets.</summary>
    private const float CityFarClip = 1500;

    private const float DefaultCameraSensitivityValue = 1, MinCameraSensitivityValue = 0.5f, MaxCameraSensitivityValue = 2;
    private const float CameraSensitivityX = 1, CameraSensitivityY = 2.15f;
    private const float TransitionTimeMax = 1;

    /// <summary>Seconds after the player's last look around before the view turns by itself.</summary>
    private const float LookMemory = 0.6f;

    /// <summary>Longest time step in seconds: a longer frame does not move the camera any further.</summary>
    private const float MinDeltaTime = 0.04f;

    private const float SpeedShare = 0.02f, CameraHeight = 0.48f, TargetHeight = 1.7f;

    /// <summary>Metres past a vehicle within which crowns give way to whoever aims over its gun.</summary>
    private const float AimWay = 8;

    /// <summary>Half the height of the usual picture at a distance of one metre. In a narrower one the mouse turns the view less.</summary>
    private const float UsualHalfView = 0.5f;

    private const float OnFootNearClip = 0.15f, InCarNearClip = 0.1f;

    private readonly Filter speedFilter = new(SpeedShare);
    private readonly Dictionary<string, ICameraBehaviour> initiatedMods = [];
    private readonly CameraPosture currentPosture = new(Vector3.Zero, Quaternion.Identity);

    /// <summary>Seconds without look input after which a new turn of the view begins.</summary>
    private const float LookPause = 2;

    [Inject] private BindoraContext context = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private ICameraDummy cameraDummy = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private CameraBoundsManager cameraBoundsManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private TransparencyHandler transparencyHandler = null!;
    private CameraEffectHandler cameraEffectHandler = null!;
    private AimAssistController aimAssistController = null!;
    private CameraFovController? cameraFovController;
    private ICameraBehaviour? currentBehaviour;
    private Transform? followTarget;
    private SceneObject? load;

    /// <summary>None for vehicles.</summary>
    private CapsuleCollider? followedBody;
    private Vector2 input;
    private Vector3 crosshairPosition;
    private CameraRayResult lastFocus;
    private float cameraSensitivityMultiplier;
    private bool useAimAssist;
    private float cameraTargetSpeed;
    private Vector3 cameraTargetLastPos;
    private double lastFrameTime;

    /// <summary>When the player last turned the view.</summary>
    private double lookedAt = double.NegativeInfinity;

    /// <summary>Degrees by which the player has turned the view since his last pause, to the side and up.</summary>
    private Vector2 turned;

    public required Eye GameCamera { get; init; }

    /// <summary>Layers that the crosshair can lie on.</summary>
    public required LayerMask FocusLayerMask { get; init; }

    public float MaxFocusDistance { get; init; } = 400;

    /// <summary>Distance in metres below which the camera makes the person fade whom it follows.</summary>
    public float FadeDistance { get; init; } = 0.8f;

    /// <summary>Opacity by how far the camera has come from that distance to his middle. He is gone at half the way, before it is inside him.</summary>
    public Curve FadeCurve { get; init; } = Curve.Lines((0, 1), (0.5f, 0));

    private ICameraBehaviour Behaviour => currentBehaviour ?? throw new InvalidOperationException($"{this} has no camera behaviour below it.");

    /// <summary>Whether it follows the hips of somebody who lies or flies.</summary>
    private bool IsTargetLying => Behaviour is ThirdPersonCameraBehaviour { FollowsHips: true };

    /// <inheritdoc/>
    /// <remarks>A large form has the same view in a fist fight.</remarks>
    public bool IsOverGun => Behaviour.GetCurrentConfig() is var config
        && (config == playerManager.GetArchetype().AimCameraConfigName || config is ThirdPersonConfigType.Sights or ThirdPersonConfigType.AirAim)
        && playerManager.GetCurrentPlayerPresenter().HasGunUp();

    /// <summary>Whether it looks at a vehicle through the walls of a house.</summary>
    private bool LooksFromHouse => Behaviour is VehicleCameraBehaviour { IsInHouse: true };

    private bool IsAssisting => useAimAssist && World.Input.LastDevice != Device.Keyboard && Behaviour.IsNeedAimAssist();

    /// <summary>The angular speed that a look command asks for: the command for up and down is larger than its speed.</summary>
    public static Vector2 SpeedOf(Vector2 input) => input / new Vector2(CameraSensitivityX, CameraSensitivityY);

    /// <summary>How long the camera takes its coming step to be, in a frame.</summary>
    public static float StepOf(Clock clock) => MathF.Min(MinDeltaTime, clock.SmoothDelta);

    public void PostResolved()
    {
        cameraEffectHandler = new(World.Random);
        transparencyHandler = new(FadeDistance, FadeCurve);
        aimAssistController = new(this, npcManager, pedestrianManager, GameCamera);
        LoadOptions();
        inputManager.SubscribeToInputEvent(InputType.Horizontal, value => input.X = cameraSensitivityMultiplier * value * CameraSensitivityX, false);
        inputManager.SubscribeToInputEvent(InputType.Vertical, value => input.Y = cameraSensitivityMultiplier * value * CameraSensitivityY, false);
        canvasManager.AddListener<PauseDeactivateEvent>(_ => LoadOptions(), EventContextType.Scene);
        qualityManager.AddListener<QualityChangeEvent>(_ => FollowQuality(), EventContextType.Scene);
        FollowQuality();
        SetCrosshairPosition(new(0.5f, 0.5f));
        FitDummy();
        var place = GameCamera.Transform;
        currentPosture.Set(place.Position, place.Rotation);
        cameraDummy.SetPosture(place.Position, place.Rotation);
        foreach (var behaviour in Object.AllBelow<ICameraBehaviour>(withInactive: true))
        {
            context.InjectDependenciesTo(behaviour);
            initiatedMods.Add(behaviour.GetName(), behaviour);
        }
        if (initiatedMods.Count > 0) SetMode(initiatedMods.Keys.First());
    }

    public Transform? SetFollowTarget(Transform? targetTransform, bool isInterpolateCameraPosition)
    {
        var previous = followTarget;
        followTarget = targetTransform;
        followedBody = targetTransform?.Object.Find<CapsuleCollider>();
        transparencyHandler.ClearMaterials();
        currentBehaviour?.SetNewTarget(targetTransform);
        if (isInterpolateCameraPosition) currentBehaviour?.StartInterpolation(TransitionTimeMax);
        return previous;
    }

    public void SetFollowTargetBounds(Vector3 center, Vector3 bounds) => Behaviour.SetTargetBounds(center, bounds);

    public void SetMode(string modeName) => SetMode(modeName, "");

    public void SetMode(string modeName, string configName)
    {
        if (modeName == "" || currentBehaviour?.GetName() == modeName)
        {
            SetConfig(configName);
            return;
        }
        if (!initiatedMods.TryGetValue(modeName, out var behaviour)) throw new KeyNotFoundException($"There is no camera behaviour \"{modeName}\".");
        currentBehaviour?.OnDeactivate();
        if (modeName == CameraBehaviourNames.ThirdPersonCameraName) GameCamera.Near = OnFootNearClip;
        else if (modeName == CameraBehaviourNames.ThirdPersonCarCameraName) GameCamera.Near = InCarNearClip;
        currentBehaviour = behaviour;
        behaviour.OnActivate(followTarget);
        cameraFovController = behaviour is IFOVControlled widening ? new(widening) : null;
        behaviour.SetConfig(configName, true);
    }

    public void SetConfig(string configName) => Behaviour.SetConfig(configName, false);

    public void ShowOpponents(List<Vector3> places, bool mayTurn, bool strikes, bool hasGun)
        => (Behaviour as ThirdPersonCameraBehaviour)?.ShowOpponents(places, mayTurn, strikes, hasGun);

    public void ShowEnemies() => (Behaviour as ThirdPersonCameraBehaviour)?.ShowEnemies();

    public void ShowLarge(Vector3 feet, float height) => (Behaviour as ThirdPersonCameraBehaviour)?.ShowLarge(feet, height);

    public void ShowLoad(SceneObject? carried) => load = carried;

    public bool IsLookingAround() => Behaviour is not ThirdPersonCameraBehaviour || HasLookedAround(LookMemory);

    public bool HasLookedAround(float seconds, float degrees = 0) => Clock.Now < lookedAt + seconds && turned.Length() >= degrees;

    public void SetCameraState(bool state) => GameCamera.Object.IsActive = state;

    public Transform? GetFollowTarget() => followTarget;

    public ICameraBehaviour GetCurrentMode() => Behaviour;

    public void SetCrosshairPosition(Vector2 normalizedPosition)
        => crosshairPosition = new(Vector2.Clamp(normalizedPosition, Vector2.Zero, Vector2.One), GameCamera.Near);

    public CameraRay GetShootRay() => RayThrough(crosshairPosition);

    public Vector3 GetGameCameraPosition() => GameCamera.Transform.Position;

    public Vector3 GetGameCameraForward() => GameCamera.Transform.Forward;

    public Vector3 GetLookDirection()
    {
        float frame = Clock.UnscaledDelta * Clock.Scale;
        float share = frame > 0 ? Math.Clamp((float)(Clock.Now - lastFrameTime) / frame, 0, 1) : 1;
        float turn = float.RadiansToDegrees(-input.X * Behaviour.GetSpeedMultiplier() * StepOf(Clock));
        return Vector3.Transform(GetGameCameraForward(), Rotations.Yaw(turn * share));
    }

    public Quaternion GetGameCameraRotation() => GameCamera.Transform.Rotation;

    public Transform GetGameCameraTransform() => GameCamera.Transform;

    public void GetNearClipPlaneSize(out float halfWidth, out float halfHeight)
    {
        var half = GameCamera.HalfView * GameCamera.Near;
        (halfWidth, halfHeight) = (half.X, half.Y);
    }

    public Eye CurrentNearCamera() => GameCamera;

    /// <summary>The camera for distant things, which is the same one, since it sees as far as the horizon.</summary>
    public Eye CurrentFarCamera() => GameCamera;

    public float GetCameraHeight() => CameraHeight;

    public void StartCameraEffect(CameraEffectType effectType, float effectPowerPercent)
        => cameraEffectHandler.StartCameraEffect(effectType, effectPowerPercent);

    public void NoteShot(float kick)
    {
        StartCameraEffect(CameraEffectType.Kick, kick);
        (Behaviour as ThirdPersonCameraBehaviour)?.NoteShot();
    }

    public void StopCameraEffect(CameraEffectType effectType) => cameraEffectHandler.StopCameraEffect(effectType);

    public void SetTransparencyAffectedMaterials(IReadOnlyList<Renderer> renderers) => transparencyHandler.SetMaterials(renderers);

    public void ShowSubjectSolid() => transparencyHandler.Process(float.PositiveInfinity);

    public Vector3 WorldToViewportPoint(Vector3 worldPosition) => GameCamera.ToView(worldPosition);

    public Vector3 ViewportToScreenPoint(Vector3 viewportPosition) => viewportPosition * new Vector3(World.Picture.Width, World.Picture.Height, 1);

    public Vector3 WorldToScreenPoint(Vector3 worldPosition) => ViewportToScreenPoint(WorldToViewportPoint(worldPosition));

    public void SetCameraSensitivity(float value)
    {
        cameraSensitivityMultiplier = Math.Clamp(value, MinCameraSensitivityValue, MaxCameraSensitivityValue);
        preferenceManager.SaveValue(OptionsKeysContainer.CameraSensitivityKey, cameraSensitivityMultiplier);
    }

    public CameraRayResult GetCameraFocus(float rayDistance) => rayDistance <= 0 ? lastFocus : GetRayFocus(GetShootRay(), rayDistance);

    public CameraRayResult CastCameraRayByScreenPoint(Vector3 screenPoint)
        => GetRayFocus(RayThrough(new(screenPoint.X / World.Picture.Width, screenPoint.Y / World.Picture.Height, GameCamera.Near)), 0);

    public float GetSpeedMultiplier() => Behaviour.GetSpeedMultiplier();

    public bool IsCurrentModeForPlayer() => Behaviour.IsModeForPlayer();

    public bool IsInCameraFrustum(Vector3 point) => GameCamera.ToView(point) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 };

    public void ResetCameraToDefaultPosition()
    {
        speedFilter.Reset();
        cameraTargetSpeed = 0;
        if (followTarget != null) cameraTargetLastPos = followTarget.Position;
        Behaviour.ResetCameraToDefaultPosition();
        MoveTo(Vector2.Zero, false, Quaternion.Identity, 0);
    }

    public void ClickedOnScreen(Vector3 screenPoint)
    {
        if (IsAssisting) aimAssistController.ClickedOnScreen(screenPoint);
    }

    protected override void OnStep()
    {
        mapManager.SetMapRotation(GameCamera.Transform.Euler.Y);
        MeasureTarget();
        lastFocus = GetRayFocus(GetShootRay(), 0);
        bool hasSights = Behaviour.GetCurrentConfig() == ThirdPersonConfigType.Sights;
        if (IsAssisting) aimAssistController.ProcessCameraFocus(IsOverGun ? playerManager.GetPlayerID() : null, hasSights);
    }

    /// <summary>Updates the camera last, when everything has the place where it will be drawn.</summary>
    protected override void OnLateFrame()
    {
        waterManager.ToggleUnderwaterEffect(waterManager.IsInWater(GameCamera.FromView(new(0.5f, 0, GameCamera.Near))));
        if (Behaviour.GetLoop() == UpdateLoop.UnscaledFrame || Behaviour.GetLoop() == UpdateLoop.Frame && Clock.Scale > 0) Move(StepOf(Clock));
        lastFrameTime = Clock.Now;
        var dialog = Behaviour as DialogCameraBehaviour;
        GameCamera.Follows = dialog == null && followTarget is { Object.IsAlive: true } ? Describe(followTarget) : null;
        GameCamera.KeepsFree = dialog?.FreeRoom;
        GameCamera.Rush = (Behaviour as VehicleCameraBehaviour)?.Rush;
    }

    private Followed Describe(Transform target)
    {
        var size = Behaviour.GetTargetBounds();
        float height = followedBody?.Height ?? MathF.Max(size.X, size.Y);
        if (height <= 0) height = TargetHeight;
        float middle = IsTargetLying ? 0 : height / 2;
        var thirdPerson = Behaviour as ThirdPersonCameraBehaviour;
        bool isInWall = thirdPerson is { IsInWall: true }, isBehindFront = isInWall || Behaviour is VehicleCameraBehaviour { IsInHouse: true, SeesPastHouses: false };
        // From within a house the whole street beside a helicopter has to be in sight, not only the machine.
        return new(target.Object.Root, target.ShownPosition + Vector3.UnitY * middle, LooksFromHouse ? size.Z : height / 2)
        {
            Company = thirdPerson?.LeftVehicle,
            Load = load,
            IsInBrawl = thirdPerson is { IsInBrawl: true },
            IsBeaten = playerManager.PlayerCurrentCondition() != PlayerGameCondition.Alive,
            IsSeenFromHouse = isInWall || LooksFromHouse,
            FrontOfHouse = isBehindFront ? FindFront(target.ShownPosition + Vector3.UnitY * middle) : null,
            KeepsOtherFronts = isInWall,
            IsSeenPastBalconies = Behaviour is VehicleCameraBehaviour { SeesPastHouses: true } || thirdPerson != null && IsBehindParapet(target),
            Front = Behaviour is VehicleCameraBehaviour ? target.ShownPosition + Vector3.UnitY * middle + target.Forward * (size.Z / 2) : null,
            Aim = Behaviour is VehicleCameraBehaviour { AddedHeight: > 0 }
                ? GameCamera.Transform.Position + GameCamera.Transform.Forward * (DistanceToTarget(target.ShownPosition) + AimWay) : null,
            Crosshair = IsOverGun ? GameCamera.Transform.Position + GameCamera.Transform.Forward * DistanceToTarget(target.ShownPosition) : null,
        };
    }

    /// <summary>The wall between him and a camera that has stepped into it.</summary>
    private Plane? FindFront(Vector3 body)
    {
        const float steepest = 0.5f;
        var way = GameCamera.Transform.Position - body;
        var wall = World.Physics.Ray(body, way, way.Length(), MissionLayers.CameraObstacles(World.Layers));
        return wall.Found && MathF.Abs(wall.Normal.Y) < steepest ? new(wall.Normal, -Vector3.Dot(wall.Normal, wall.Point)) : null;
    }

    /// <summary>
    /// Whether the edge of a roof hides his legs. The camera looks over it from outside, and is no farther from him than anywhere. A hedge or a pot before him stands
    /// on the ground, and stays whole.
    /// </summary>
    private bool IsBehindParapet(Transform target)
    {
        const float knee = 0.5f, outside = 0.4f, drop = 1.5f;
        var (eye, feet, solid) = (GameCamera.Transform.Position, target.ShownPosition, MissionLayers.CameraObstacles(World.Layers));
        var way = feet + Vector3.UnitY * knee - eye;
        var edge = World.Physics.Ray(eye, way, way.Length(), solid);
        if (!edge.Found) return false;
        var before = edge.Point - way.Flat().Unit() * outside;
        return !World.Physics.IsBlocked(before, before.WithY(feet.Y - drop), solid);
    }

    private void FollowQuality() => GameCamera.Far = MathF.Max(CityFarClip, qualityManager.GetMaxFarClipPlane());

    private void LoadOptions()
    {
        cameraSensitivityMultiplier = preferenceManager.LoadValue(OptionsKeysContainer.CameraSensitivityKey, DefaultCameraSensitivityValue);
        useAimAssist = preferenceManager.LoadValue(OptionsKeysContainer.UseAimAssist, true);
    }

    private void Move(float deltaTime)
    {
        if (!GameCamera.IsRunning || followTarget == null) return;
        var look = input;
        if (look != Vector2.Zero)
        {
            if (Clock.Now > lookedAt + LookPause) turned = Vector2.Zero;
            turned += look * (float.RadiansToDegrees(1) * Behaviour.GetSpeedMultiplier() * deltaTime);
            lookedAt = Clock.Now;
        }
        bool useRawInput = false;
        if (IsAssisting) look = aimAssistController.GetCorrectedInput(out useRawInput, input, deltaTime);
        cameraEffectHandler.GetCameraParameters(out var additionalRotation, out float fov, deltaTime);
        GameCamera.FieldOfView = fov * (cameraFovController?.GetFOV(cameraTargetSpeed, deltaTime) ?? 1);
        World.Input.LookScale = MathF.Min(1, GameCamera.HalfView.Y / UsualHalfView);
        FitDummy();
        MoveTo(look, useRawInput, additionalRotation, deltaTime);
        transparencyHandler.Process(DistanceToTarget(followTarget.ShownPosition), Behaviour is ThirdPersonCameraBehaviour { TargetOpacity: var most } ? most : 1);
    }

    private void MoveTo(Vector2 look, bool useRawInput, Quaternion additionalRotation, float deltaTime)
    {
        currentPosture.Set(Behaviour.ProceedCameraPosture(followTarget, currentPosture, look, deltaTime, useRawInput));
        if (cameraBoundsManager.BorderPosition(currentPosture.Position, out var free)) currentPosture.Position = free;
        GameCamera.Transform.Place(currentPosture.Position, currentPosture.Rotation * additionalRotation);
    }

    /// <summary>Fits the dummy to the front of the picture in size and distance.</summary>
    private void FitDummy()
    {
        GetNearClipPlaneSize(out float halfWidth, out float halfHeight);
        cameraDummy.ChangeNearPlaneOffset(GameCamera.Near);
        cameraDummy.ChangeSize(halfWidth, halfHeight);
    }

    /// <summary>Distance from the camera to the nearest part of a body, upright or lying.</summary>
    private float DistanceToTarget(Vector3 feet)
    {
        var camera = GameCamera.Transform.Position;
        float height = IsTargetLying ? 0 : TargetHeight;
        return Vector3.Distance(camera, feet.WithY(Math.Clamp(camera.Y, feet.Y, feet.Y + height)));
    }

    private void MeasureTarget()
    {
        if (followTarget == null)
        {
            speedFilter.Reset();
            cameraTargetSpeed = 0;
            return;
        }
        cameraTargetSpeed = speedFilter.GetSmooth(Vector3.Distance(followTarget.Position, cameraTargetLastPos) / Clock.Step);
        cameraTargetLastPos = followTarget.Position;
    }

    private CameraRay RayThrough(Vector3 place)
    {
        var origin = GameCamera.FromView(place);
        return new(origin, (origin - GameCamera.Transform.Position).Unit());
    }

    private CameraRayResult GetRayFocus(CameraRay ray, float focusDistance)
    {
        float time = (float)(Clock.Now - Clock.SceneStart);
        float reach = focusDistance > 0 ? focusDistance : MaxFocusDistance;
        QueryFilter filter = new(FocusLayerMask, Except: followTarget?.Object.Root);
        var hit = World.Physics.Ray(ray.Origin, ray.Direction, reach, filter);
        float before = followTarget == null ? 0 : Vector3.Dot(followTarget.ShownPosition - ray.Origin, ray.Direction);
        if (hit.Collider != null && hit.Distance < before && before < reach
            && (LooksFromHouse || World.Layers.Mask(MissionLayers.Furniture, MissionLayers.Thin, MissionLayers.Prop).Has(hit.Collider.Object.Layer)))
        {
            // What stands between camera and hero is see-through, so nobody means it.
            hit = BulletWay.Ray(World.Physics, ray.Origin + ray.Direction * before, ray.Direction, reach - before, filter);
            hit = hit with { Distance = hit.Distance + before };
        }
        // Before him it goes through a fence as his bullets do.
        else if (hit.Distance >= before) hit = BulletWay.GoOn(World.Physics, hit, ray.Direction, reach, filter);
        return hit.Collider is { } met
            ? new(true, time, met, hit, RuntimeIDUtils.OwnerOf(met))
            : new(false, time, null, default, RuntimeIDUtils.UndefinedID);
    }
}
