using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Player;

/// <summary>A second camera that shows the hero from any side, to look at poses.</summary>
internal sealed class WatchingEye : Component
{
    private float far;

    public required IPlayerManager PlayerManager { get; init; }

    /// <summary>Camera direction in degrees, seen from the hero: around to the right of his face, and from above.</summary>
    public Vector2 Side { get; set; }

    public float Distance { get; set; } = 3;

    /// <summary>The game's own camera, which sees nothing meanwhile.</summary>
    public required Eye Blinded { get; init; }

    protected override void OnCreate()
    {
        Object.Add(new Eye { Order = int.MinValue, FieldOfView = 40, Near = 0.05f });
        (Blinded.Sees, far, Blinded.Far) = (LayerMask.Nothing, Blinded.Far, Blinded.Near + 0.01f);
    }

    protected override void OnDestroy() => (Blinded.Sees, Blinded.Far) = (LayerMask.Everything, far);

    protected override void OnLateFrame()
    {
        var hero = PlayerManager.GetCurrentPlayerPresenter().GetTransformForEffects();
        float yaw = PlayerManager.GetPlayerTransform().Euler.Y + 180 + Side.X;
        var turn = Rotations.Euler(Side.Y, yaw, 0);
        var middle = hero.ShownPosition + Vector3.UnitY * (hero == PlayerManager.GetPlayerTransform() ? 1 : 0.2f);
        Transform.Place(middle - Vector3.Transform(Vector3.UnitZ, turn) * Distance, turn);
    }
}
