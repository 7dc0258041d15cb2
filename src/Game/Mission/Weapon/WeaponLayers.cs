using Halyard.Engine;
using Halyard.Game.Common;

namespace Halyard.Game.Mission.Weapon;

/// <summary>The layer masks of shots and blasts.</summary>
public static class WeaponLayers
{
    /// <summary>Rockets and grenades in flight.</summary>
    public const string Projectiles = MissionLayers.Projectile;

    /// <summary>All that the hero's shots can hit.</summary>
    public static LayerMask HeroShots(Layers layers) => MissionLayers.Shootable(layers) & ~layers.Mask(Projectiles);

    /// <summary>All that the shots of others, and explosions, can hit: the hero as well.</summary>
    public static LayerMask AllShots(Layers layers) => HeroShots(layers) | layers.Mask(MissionLayers.Player);

    /// <summary>All that shelters from a blast. People and poles do not.</summary>
    public static LayerMask Cover(Layers layers) => MissionLayers.CameraObstacles(layers) & ~layers.Mask(Projectiles);
}
