using Halyard.Engine;

namespace Halyard.Game.Mission.Weapon;

/// <summary>Settings shared by all of the hero's shots.</summary>
/// <param name="ShotLayerMask">What shots and aim rays hit.</param>
/// <param name="ThrowerLayerMask">Where a weapon that affects everybody around looks for them.</param>
/// <param name="RicochetDistance">Metres that a bullet flies after a bounce.</param>
public sealed record WeaponConfig(LayerMask ShotLayerMask, LayerMask ThrowerLayerMask, float RicochetDistance = 30);
