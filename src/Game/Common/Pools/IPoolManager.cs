using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Pools;

/// <summary>
/// Object pools for everything that is created by the dozen and short-lived: bullets, effects, bodies, list rows. An instance is among the roots of
/// the pool's scene, active, until somebody moves it elsewhere.
/// </summary>
public interface IPoolManager : IBean
{
    /// <summary>Creates instances ahead, unless the template has a pool already.</summary>
    void InitPoolingPrefab(Template prefab, int initialCount);

    /// <summary>
    /// Creates instances behind the loading screen as soon as the models that are preloaded have been read, so that no frame of the game has to. A stepped
    /// world does without: no player waits for its frames.
    /// </summary>
    void Expect(Template prefab, int count);

    /// <summary>False while the maximum number of instances is in use; taking another would fail.</summary>
    bool CanGive(Template prefab);

    SceneObject GetFromPool(Template prefab, Vector3 position = default, Quaternion? rotation = null);

    /// <summary>Takes an instance and returns one of its components.</summary>
    T GetFromPool<T>(Template prefab, Vector3 position = default, Quaternion? rotation = null) where T : class;

    /// <summary>Returns an instance. False if it does not belong to this pool; returning it twice does no harm.</summary>
    bool ReturnToPool(SceneObject? thing);

    bool ReturnToPool(Component? part);

    /// <summary>Returns an instance after some seconds of game time, unless that has happened by then. False if it is not in use.</summary>
    bool ReturnToPoolWithDelay(SceneObject? thing, float delay);

    bool ReturnToPoolWithDelay(Component? part, float delay);

    /// <summary>Calls back once, right before the instance is returned. False if it is not in use.</summary>
    bool AddBeforeReturnEvent(SceneObject? thing, Action<SceneObject> callback);

    /// <summary>The template of an instance in use.</summary>
    Template? PrefabOf(SceneObject? thing);
}
