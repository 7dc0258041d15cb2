using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Things;

/// <summary>Guarded places, whose guards notice what the hero does there.</summary>
public interface IDangerAreaManager : IBean
{
    /// <summary>Where his last shot, projectile or grab ended.</summary>
    void SetPlayerActivityPoint(Vector3 shotWeaponHitPosition);
}
