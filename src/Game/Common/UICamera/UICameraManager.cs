/*
 * Passes each call straight on to one Eye or to that eye's Transform. The class keeps nothing but
 * the reference, so a getter returns whatever the eye holds at that moment.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Common.UICamera;

public sealed class UICameraManager : Component, IUICameraManager
{
    public required Eye UICamera { get; init; }

    public float FieldOfView { get => UICamera.FieldOfView; set => UICamera.FieldOfView = value; }

    public float Near { get => UICamera.Near; set => UICamera.Near = value; }

    private Transform Camera => UICamera.Transform;

    /// <summary>
    /// Both are replaced on each call, and null is stored like any value, so pass the current free
    /// room again when only the subject changes.
    /// </summary>
    public void Show(Followed? subject, FreeRoom? free) => (UICamera.Follows, UICamera.KeepsFree) = (subject, free);

    public Vector3 GetCameraPosition() => Camera.Position;

    public Vector3 GetCameraRotation() => Camera.Euler;

    public Vector3 GetCameraRightDirection() => Camera.Right;

    public float GetFarClipPlane() => UICamera.Far;

    public Vector3 ViewportToWorldPoint(Vector3 pos) => UICamera.FromView(pos);

    /// <summary>
    /// Switches the whole object that carries the eye, not the eye alone.
    /// </summary>
    public void SetMenuCameraState(bool state) => UICamera.Object.IsActive = state;

    public void SetCameraPosition(Vector3 newPosition) => Camera.Position = newPosition;

    public void SetCameraRotation(Vector3 newRotation) => Camera.Euler = newRotation;
}
