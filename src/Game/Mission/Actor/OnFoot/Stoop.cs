using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>
/// Makes the body duck below a ceiling that is too low for it, and its collider with it. Solid up to his hair, somebody who has grown there would be pressed into the
/// ground and through the walls, or stand wedged between the beams.
/// </summary>
internal sealed class Stoop(IPlayerManager playerManager)
{
    /// <summary>Share of his height by which he ducks to get below what is before him. What hangs lower stops him.</summary>
    private const float MostBow = 0.15f;

    /// <summary>Distance in metres that he keeps from a ceiling.</summary>
    private const float Gap = 0.02f;

    /// <summary>Metres by which he makes himself smaller than the clip of somebody who ducks.</summary>
    private const float DeeperBow = 0.25f;

    private CapsuleCollider? body;
    private Animator? animator;

    public void Begin(Collider collider, Animator animator) => (body, this.animator) = (collider as CapsuleCollider, animator);

    /// <summary>Called once a physics step, with the ground below him.</summary>
    /// <param name="isDucking">Whether his pose is already that of somebody who ducks.</param>
    public void Process(bool isDucking)
    {
        if (body == null) return;
        float above = MathF.Min(playerManager.GetModelHeight(), FindRoom(0));
        float around = MathF.Max(FindRoom(body.Radius * 0.95f), above * (1 - MostBow));
        float height = MathF.Max(MathF.Min(above, around), 2 * body.Radius), ducked = playerManager.GetModelHeight() * OnFootCover.DuckedShare;
        if (isDucking) Stand(MathF.Min(height, ducked), DeeperBow);
        else Stand(height, playerManager.GetModelHeight() - height);
    }

    /// <summary>Ends it: he stands up straight.</summary>
    public void End()
    {
        if (body != null) Stand(playerManager.GetModelHeight(), bow: 0);
        body = null;
    }

    private void Stand(float height, float bow)
    {
        // A collider settles anew at each change.
        if (MathF.Abs(height - body!.Height) > 0.001f) (body.Height, body.Centre) = (height, Vector3.UnitY * (height / 2));
        if (animator?.Feet is { } feet) feet.Stoop = bow;
    }

    /// <summary>Height up to which nothing is above his feet, within a radius.</summary>
    private float FindRoom(float radius)
    {
        var feet = body!.Transform.Position;
        var filter = new QueryFilter(MissionLayers.FixedGround(body.World.Layers), Except: body.Object.Root);
        float low = 2 * body.Radius, most = playerManager.GetModelHeight() + Gap - low;
        var hit = radius == 0 ? body.World.Physics.Ray(feet + Vector3.UnitY * low, Vector3.UnitY, most, filter)
            : body.World.Physics.Sweep(Probe.Sphere(feet + Vector3.UnitY * (low - radius), radius), Vector3.UnitY, most, filter);
        return hit.Found && hit.Normal.Y < -0.1f ? low + hit.Distance - Gap : float.MaxValue;
    }
}
