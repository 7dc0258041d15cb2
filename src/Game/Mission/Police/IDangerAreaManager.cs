using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Police;

/// <summary>Restricted areas, whose guards react to what the hero does there.</summary>
public interface IDangerAreaManager : IBean
{
    /// <summary>Faction whose ground the hero is on; <see cref="FractionType.Player"/> for nobody's.</summary>
    FractionType GetActiveDangerAreaFraction();

    /// <summary>Sets the point where his last shot, projectile or grab ended.</summary>
    void SetPlayerActivityPoint(Vector3 shotWeaponHitPosition);
}
