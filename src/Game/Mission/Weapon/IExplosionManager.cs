using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;

namespace Halyard.Game.Mission.Weapon;

public interface IExplosionManager : IBean
{
    /// <param name="initiatorID">Whose fault it is.</param>
    /// <param name="explosionType">Its kind; -1 is none.</param>
    /// <param name="point">Its middle.</param>
    /// <param name="optionalConditions">Circumstances of the hits that it deals.</param>
    /// <param name="ignoredColliders">Things that it spares.</param>
    void InitExplosion(int initiatorID, int explosionType, Vector3 point, HitCondition optionalConditions, Collider[] ignoredColliders);
}
