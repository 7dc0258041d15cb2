using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Markers;

namespace Halyard.Game.Mission.Activity.MiniGames.Treadmill;

public interface ITreadmillObject : IAdditionalActivityObject
{
    Vector3 RunPosition { get; }

    Quaternion RunRotation { get; }
}

/// <summary>A treadmill. One gets on from any side.</summary>
public sealed class TreadmillObject : ActivityObject, ITreadmillObject
{
    /// <summary>The feet of a runner, seen from the machine.</summary>
    private static readonly Vector3 OnBelt = new(0, 0.172f, -0.05f);

    public Vector3 RunPosition => Transform.ToWorld(OnBelt);

    public Quaternion RunRotation => Transform.Rotation;

    /// <summary>Where one waits for it.</summary>
    public static Vector3 Beside(Standpoint machine) => machine.Position + Vector3.Transform(new(1.2f, 0, 0), machine.Rotation);

    /// <param name="point">Is put where the machine stands.</param>
    public static void AddTo(SceneObject point, Standpoint machine)
    {
        point.Transform.Place(machine.Position, machine.Rotation);
        point.Add(new TreadmillObject { OfferDescription = new("dumbbell", "Run on the treadmill"), ActivateRadius = 2, VisualTemplate = QuestMarkers.Gym });
    }
}
