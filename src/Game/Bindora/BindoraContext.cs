using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Bindora;

/// <summary>
/// The container as beans see it. Prefer injected fields; this is for what comes later: objects built by hand and copies out of pools.
/// A bean passed as <c>contextBean</c> is the place from which to look: a copy out of a pool sees its own beans first, then those
/// of its masters, then those of the scene and of the whole game.
/// </summary>
public interface BindoraContext : IBean
{
    /// <summary>The nearest bean of a type; an error if there is none.</summary>
    T GetBean<T>(IBean? contextBean = null) where T : class, IBean;

    /// <summary>Every bean of a type, the nearest first.</summary>
    IReadOnlyList<T> GetBeans<T>(IBean? contextBean = null) where T : class, IBean;

    /// <summary>The copy that holds a bean, while it is out of its pool; none for all other beans.</summary>
    SceneObject? GetOwnGameObject(IBean? contextBean);

    /// <summary>Fills the fields of an object that is not a bean, then calls its <see cref="IPostInject.PostInject"/>.</summary>
    T InjectDependenciesTo<T>(T obj) where T : class, ISubBean;

    T InjectDependenciesTo<T>() where T : class, ISubBean, new();

    /// <summary>Makes an object of a class that is only known at run time.</summary>
    T InjectDependenciesTo<T>(Type beanType) where T : class, ISubBean;

    /// <summary>
    /// Takes a copy of the template that provides a type of bean. A copy with a master sees its master's beans and goes back to the
    /// pool with it. None if too many are in use.
    /// </summary>
    T? CreatePrototype<T>(IBean? masterBean = null, SceneObject? parent = null, Vector3 position = default, Quaternion? rotation = null)
        where T : class, IBean;

    T? CreatePrototypeFromPrefab<T>(Template prefab, IBean? masterBean = null, SceneObject? parent = null, Vector3 position = default,
        Quaternion? rotation = null) where T : class, IBean;

    /// <summary>The template of a copy that is in use.</summary>
    Template? PrefabOf(SceneObject? pooledObject);

    /// <summary>Calls back once, right before the bean's copy goes back to its pool. False if it is not on a copy in use.</summary>
    bool AddBeforeReturnEvent(IBean? bean, Action<SceneObject> contextEvent);

    /// <summary>Tells a bean when the copy that holds another one goes back to its pool.</summary>
    void MakeBeanKnowALoss(IKnowALoss bean, IBean losingBean);

    /// <summary>The first bean of a type on any copy in use, up to a master; see <see cref="FarBeans{T}"/>.</summary>
    T? FarBean<T>(IBean? closestMasterBean = null) where T : class, IBean;

    /// <summary>The beans of a type on all copies in use and on their masters, up to the copy of a given one.</summary>
    IReadOnlyList<T> FarBeans<T>(IBean? closestMasterBean = null) where T : class, IBean;

    /// <summary>Sends the copy that holds a bean back to its pool, its slaves first. False if it is not on a copy in use.</summary>
    bool ReturnBean(IBean? bean);

    /// <summary>The same after some seconds of game time, unless the copy has gone back by then.</summary>
    bool ReturnBeanWithDelay(IBean? bean, float timeDelay);

    /// <summary>Whether beans that nobody provides are replaced by substitutes.</summary>
    bool IsTest();
}
