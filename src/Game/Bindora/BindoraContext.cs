using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Bindora;

/// <summary>
/// The container as beans see it. Prefer injected fields; this is for what comes later: objects built by hand and prototypes. The <c>contextBean</c>
/// argument is where the search starts: a prototype sees its own beans first, then those of its masters, then those of the scene and of the whole
/// game.
/// </summary>
public interface BindoraContext : IBean
{
    /// <summary>The nearest bean of a type; throws if there is none.</summary>
    T GetBean<T>(IBean? contextBean = null) where T : class, IBean;

    /// <summary>Every bean of a type, the nearest first.</summary>
    IReadOnlyList<T> GetBeans<T>(IBean? contextBean = null) where T : class, IBean;

    /// <summary>The prototype that holds a bean, while it is out of its pool; null for all other beans.</summary>
    SceneObject? GetOwnGameObject(IBean? contextBean);

    /// <summary>Fills the fields of an object that is not a bean, then calls its <see cref="IPostInject.PostInject"/>.</summary>
    T InjectDependenciesTo<T>(T obj) where T : class, ISubBean;

    T InjectDependenciesTo<T>() where T : class, ISubBean, new();

    /// <summary>Creates an object of a class that is only known at run time, and fills its fields.</summary>
    T InjectDependenciesTo<T>(Type beanType) where T : class, ISubBean;

    /// <summary>
    /// Takes an instance of the template that provides a type of bean. A prototype with a master sees its master's beans and returns to the pool with
    /// it. Null if too many are in use.
    /// </summary>
    T? CreatePrototype<T>(IBean? masterBean = null, SceneObject? parent = null, Vector3 position = default, Quaternion? rotation = null)
        where T : class, IBean;

    T? CreatePrototypeFromPrefab<T>(Template prefab, IBean? masterBean = null, SceneObject? parent = null, Vector3 position = default,
        Quaternion? rotation = null) where T : class, IBean;

    /// <summary>The template of a prototype in use.</summary>
    Template? PrefabOf(SceneObject? pooledObject);

    /// <summary>Calls back once, right before the bean's prototype returns to its pool. False if it is not on a prototype in use.</summary>
    bool AddBeforeReturnEvent(IBean? bean, Action<SceneObject> contextEvent);

    /// <summary>Notifies a bean when the prototype that holds another one returns to its pool.</summary>
    void MakeBeanKnowALoss(IKnowALoss bean, IBean losingBean);

    /// <summary>The first bean of a type on any prototype in use, up to a master; see <see cref="FarBeans{T}"/>.</summary>
    T? FarBean<T>(IBean? closestMasterBean = null) where T : class, IBean;

    /// <summary>The beans of a type on all prototypes in use and on their masters, up to the one of a given bean.</summary>
    IReadOnlyList<T> FarBeans<T>(IBean? closestMasterBean = null) where T : class, IBean;

    /// <summary>Returns the prototype that holds a bean to its pool, its slaves first. False if it is not on a prototype in use.</summary>
    bool ReturnBean(IBean? bean);

    /// <summary>The same after some seconds of game time, unless the prototype was returned by then.</summary>
    bool ReturnBeanWithDelay(IBean? bean, float timeDelay);

    /// <summary>Whether missing beans are replaced by mocks.</summary>
    bool IsTest();
}
