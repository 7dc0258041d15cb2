using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Hud.Marks;

/// <summary>Markers of targets, on the screen and on the map. One that is not set again within half a second is removed.</summary>
public interface ITargetMarkManager : IBean
{
    /// <summary>Marks that are set now.</summary>
    IReadOnlyList<TargetMarkContainer> Marks { get; }

    /// <summary>Follows a thing with the one default mark, until that is cleared.</summary>
    void SetDefaultTarget(Transform target, Vector3 shift);

    /// <summary>The same, a metre above it.</summary>
    void SetDefaultTarget(Transform target) => SetDefaultTarget(target, Vector3.UnitY);

    /// <summary>Puts the default mark on a point; call it in every frame.</summary>
    /// <param name="seenAt">Where the picture shows it, if a house hides the point.</param>
    /// <param name="isHidden">Leaves it to the map alone.</param>
    void UpdateSetDefaultTargetPoint(Vector3 point, Vector3? seenAt = null, bool isHidden = false);

    void ClearDefaultTarget();

    /// <param name="targetType">One of <see cref="TargetMarkType"/>.</param>
    /// <param name="offset">Counts only when the mark is made.</param>
    void SetTarget(string targetType, int targetID, Vector3 position, Vector3 offset = default);

    /// <summary>Removes a target's mark at once, if it is of a kind.</summary>
    void RemoveTarget(string targetType, int targetID);

    /// <summary>Removes a target's mark at once, of whatever kind.</summary>
    void RemoveTarget(int targetID);

    /// <summary>Shows over a marked enemy that he is about to strike, in blue that he covers himself, or takes that sign away.</summary>
    /// <param name="blowIn">As <see cref="TargetMarkContainer.BlowIn"/>.</param>
    void SetAlarm(int targetID, Dye? colour, float? blowIn = null);

    /// <param name="value">From 0 to 1.</param>
    void UpdateHealthBar(int targetID, float value);

    /// <summary>Finds the marked enemy who is nearest to a direction.</summary>
    /// <param name="mostAngle">Between it and him, in degrees.</param>
    /// <param name="within">Metres.</param>
    int? FindEnemy(Vector3 from, Vector3 direction, float mostAngle, float within = float.PositiveInfinity);

    /// <summary>Whether a mark or a red health bar tells that he is an enemy.</summary>
    bool IsEnemy(int targetID);

    /// <summary>The position of a marked target; null without a mark.</summary>
    Vector3? GetPlace(int targetID);
}
