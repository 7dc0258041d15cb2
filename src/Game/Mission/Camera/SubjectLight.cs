using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Camera;

/// <summary>A faint lamp behind whom the camera follows, so that he stands out from a dark road. It burns with the lamps of the city.</summary>
internal sealed class SubjectLight : Component, IBean
{
    /// <summary>Position in metres: towards the camera, and above his feet; and the part of him that it shines on.</summary>
    private const float Behind = 1.7f, Height = 2.5f, Chest = 1.25f;

    [Inject] private ICameraManager cameraManager = null!;
    private Lamp lamp = null!;

    protected override void OnCreate()
        => lamp = Object.AddChild("Light").Add(new Lamp { IsStreetLamp = true, Colour = new(2.6f, 2.7f, 3), Reach = 3.6f, ConeDegrees = 75 });

    protected override void OnLateFrame()
    {
        if (cameraManager.GetFollowTarget() is not { } target) return;
        var feet = target.ShownPosition;
        var place = feet + Vector3.UnitY * Height - cameraManager.GetGameCameraForward().Flat().Unit() * Behind;
        lamp.Transform.Place(place, Rotations.Look(feet + Vector3.UnitY * Chest - place));
    }
}
