using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Common.UICamera;

namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>
/// Parameters of an effect over an element of the screen. It stands in the world, at half the far distance of the interface's camera.
/// </summary>
public sealed class BaseUIVFXParameters : VFXParameters
{
    private readonly IUICameraManager uiCameraManager;
    private readonly float halfFar;
    private Vector3 viewPosition;

    public BaseUIVFXParameters(string type, Rectangle targetRect, Vector3 viewPosition, IUICameraManager uiCam) : base(type, targetRect.Object.Id)
    {
        (TargetRect, uiCameraManager, halfFar) = (targetRect, uiCam, uiCam.GetFarClipPlane() * 0.5f);
        ViewPosition = viewPosition;
    }

    public Rectangle TargetRect { get; }
    public Vector3 WorldPosition { get; private set; }

    /// <summary>Position in the view as fractions of its width and height; the depth is always the same.</summary>
    public Vector3 ViewPosition
    {
        get => viewPosition;
        set
        {
            viewPosition = value with { Z = halfFar };
            WorldPosition = uiCameraManager.ViewportToWorldPoint(viewPosition);
        }
    }
}
