using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Pools;

/// <summary>
/// Where everything comes from that is made by the dozen and soon gone: bullets, effects, bodies, list rows. A copy stands among the
/// roots of the pool's scene, active, until somebody puts it elsewhere.
/// </summary>
public interface IPoolManager : IBean
{
    /// <summary>Makes copies ahead, unless the template has a pool already.</summary>
    void InitPoolingPrefab(Template prefab, int initialCount);

    /// <summary>False while the most copies that a pool may have are all in use; taking another would fail.</summary>
    bool CanGive(Template prefab);

    SceneObject GetFromPool(Template prefab, Vector3 position = default, Quaternion? rotation = null);

    /// <summary>The same, and gives the component of a class or interface on the copy.</summary>
    T GetFromPool<T>(Template prefab, Vector3 position = default, Quaternion? rotation = null) where T : class;

    /// <summary>False if the thing did not come out of this pool; a second return does no harm.</summary>
    bool ReturnToPool(SceneObject? thing);

    bool ReturnToPool(Component? part);

    /// <summary>Returns it after some seconds of game time, unless that has happened by then. False if it is not in use.</summary>
    bool ReturnToPoolWithDelay(SceneObject? thing, float delay);

    bool ReturnToPoolWithDelay(Component? part, float delay);

    /// <summary>Calls back once, right before the thing goes back. False if it is not in use.</summary>
    bool AddBeforeReturnEvent(SceneObject? thing, Action<SceneObject> callback);

    /// <summary>The template of a thing that is in use.</summary>
    Template? PrefabOf(SceneObject? thing);
}
