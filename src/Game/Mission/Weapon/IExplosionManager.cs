using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon;

public interface IExplosionManager : IBean
{
    /// <param name="initiatorID">Whose fault it is, or -1.</param>
    /// <param name="explosionType">Its kind.</param>
    /// <param name="point">Its middle. Keep it a little off surfaces, or they shelter everything.</param>
    /// <param name="optionalConditions">Circumstances of the hits that it deals.</param>
    /// <param name="ignoredColliders">Things that it spares, and that shelter nobody.</param>
    void InitExplosion(int initiatorID, ExplosionType explosionType, Vector3 point, HitCondition optionalConditions = HitCondition.None,
        Collider[]? ignoredColliders = null);
}
