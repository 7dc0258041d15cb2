using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Weapon.Shots;

/// <summary>Lets a vehicle change the shots that are fired from it.</summary>
public interface IWeaponModifier
{
    /// <summary>The place where a ray really starts, so that it does not hit the shooter's own vehicle.</summary>
    Vector3 BoundsExitPoint(Vector3 rayStart, Vector3 direction, float distance);

    /// <summary>The nearest direction in which the muzzle can fire.</summary>
    Vector3 ClampDirection(Transform muzzle, Vector3 direction);

    /// <summary>The seconds until a mounted gun has turned to its aim.</summary>
    float GetSecondsToAim(Transform muzzle) => 0;
}

/// <summary>Leaves shots as they are.</summary>
public sealed class DefaultWeaponModifier : IWeaponModifier
{
    public Vector3 BoundsExitPoint(Vector3 rayStart, Vector3 direction, float distance) => rayStart;

    public Vector3 ClampDirection(Transform muzzle, Vector3 direction) => direction;
}
