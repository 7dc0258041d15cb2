using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Camera;

/// <summary>
/// A faint lamp behind whom the camera follows, so that he stands out from a dark road. It burns with the lamps of the city, and is larger for giants.
/// </summary>
internal sealed class SubjectLight : Component, IBean
{
    /// <summary>
    /// Position in metres for somebody of usual height: towards the camera, and above his feet; the part of him that it shines on; and how far it shines.
    /// </summary>
    private const float Behind = 2.5f, Height = 2.9f, Chest = 1.25f, Reach = 5.2f;

    private static readonly Vector3 Colour = new(3.1f, 3.3f, 3.7f);

    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    private Lamp lamp = null!;

    protected override void OnCreate() => lamp = Object.AddChild("Light").Add(new Lamp { IsStreetLamp = true, ConeDegrees = 48 });

    protected override void OnLateFrame()
    {
        if (cameraManager.GetFollowTarget() is not { } target) return;
        float size = MathF.Max(1, playerManager.GetModelHeight() / Person.Height);
        (lamp.Colour, lamp.Reach) = (Colour * size * size, Reach * size);
        var feet = target.ShownPosition;
        var place = feet + (Vector3.UnitY * Height - cameraManager.GetGameCameraForward().Flat().Unit() * Behind) * size;
        lamp.Transform.Place(place, Rotations.Look(feet + Vector3.UnitY * (Chest * size) - place));
    }
}
