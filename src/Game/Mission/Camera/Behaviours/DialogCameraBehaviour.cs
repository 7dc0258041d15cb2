using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>
/// The camera of talks, which shows the speaker down to his hands, in the third of the picture where reading ends: the rest belongs to his words.
/// Large speakers have one of their own, with a name of its own, that stands farther off.
/// </summary>
public sealed class DialogCameraBehaviour : Component, ICameraBehaviour
{
    /// <summary>Degrees by which it looks down.</summary>
    private const float Tilt = 10;

    /// <summary>Metres around its line to the speaker in which nothing is drawn.</summary>
    private const float FreeRadius = 0.4f;

    private readonly CameraPosture posture = new(Vector3.Zero, Quaternion.Identity);

    [Inject] private ICameraManager cameraManager = null!;
    private Vector3 lastCameraPosition;
    private Quaternion lastCameraRotation;

    public string Name { get; init; } = CameraBehaviourNames.DialogCameraName;

    /// <summary>The point that is looked at, from the speaker's feet: in the direction of reading as the camera sees it, up, and along its view.</summary>
    public Vector3 Offset { get; init; } = new(-0.72f, 1.3f, 0);

    public float Distance { get; init; } = 1.4f;

    /// <summary>Size of the speaker, 1 for people: offset and distance grow with him.</summary>
    public float Size { get; set; } = 1;

    /// <summary>The part of the way to the speaker that is kept free of things.</summary>
    public float FreeShare { get; init; } = 0.7f;

    /// <summary>Metres around the camera itself that are kept free. Leaves are drawn in part up to the usual distance.</summary>
    public float FreeAround { get; init; } = 2.2f;

    /// <summary>The space before the present speaker in which nothing is drawn.</summary>
    public FreeRoom FreeRoom { get; private set; }

    public CameraPosture ProceedCameraPosture(Transform? target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        if (target == null) return currentPosture;
        var (place, rotation) = ViewOf(target.ShownPosition, target.Forward);
        posture.Set(place, rotation);
        FreeRoom = new(place, Vector3.Lerp(place, target.ShownPosition.WithY(place.Y), FreeShare), FreeRadius, FreeAround);
        return posture;
    }

    /// <summary>Where it stands and looks for a speaker.</summary>
    /// <param name="feet">Where he stands.</param>
    /// <param name="forward">From him to the camera's side.</param>
    public (Vector3 Place, Quaternion Rotation) ViewOf(Vector3 feet, Vector3 forward)
    {
        var level = Rotations.Look(-forward);
        var rotation = Rotations.About(Vector3.Transform(Vector3.UnitX, level), Tilt) * level;
        Vector3 right = Vector3.Transform(Vector3.UnitX, rotation).Flat(), ahead = Vector3.Transform(Vector3.UnitZ, rotation).Flat();
        float side = World.Interface.ReadsRightToLeft ? -Offset.X : Offset.X;
        var point = feet + (right * side + Vector3.UnitY * Offset.Y + ahead * Offset.Z) * Size;
        return (point - Vector3.Transform(Vector3.UnitZ, rotation) * Distance * Size, rotation);
    }

    public string GetName() => Name;

    public string GetCurrentConfig() => "";

    public void OnActivate(Transform? target)
        => (lastCameraPosition, lastCameraRotation) = (cameraManager.GetGameCameraPosition(), cameraManager.GetGameCameraRotation());

    /// <summary>Afterwards the player looks where he looked before.</summary>
    public void OnDeactivate() => cameraManager.GetGameCameraTransform().Place(lastCameraPosition, lastCameraRotation);

    public void StartInterpolation(float interpolationDuration) { }

    public void SetNewTarget(Transform? target) { }

    public void SetTargetBounds(Vector3 center, Vector3 bounds) { }

    public void SetConfig(string configName, bool onActivate) { }

    public float GetSpeedMultiplier() => 0;

    public bool IsNeedAimAssist() => false;

    public bool IsModeForPlayer() => false;

    public UpdateLoop GetLoop() => UpdateLoop.UnscaledFrame;

    public Vector3 GetTargetCenter() => Vector3.Zero;

    public Vector3 GetTargetBounds() => Vector3.Zero;

    public bool NeedResetTargetBounds() => false;

    public void ResetCameraToDefaultPosition() { }
}
