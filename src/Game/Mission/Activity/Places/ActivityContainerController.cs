using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.LoadScene;

namespace Halyard.Game.Mission.Activity.Places;

/// <summary>Runs one kind of side activity at its places.</summary>
public interface IActivityProcessor : IBean
{
    void SetActiveProcessor(bool value);

    /// <summary>Is shown every place of the location, and takes those of its kind.</summary>
    void Offer(IActivityObject place);
}

public interface IActivityProcessor<in T> : IActivityProcessor where T : IActivityObject
{
    void AddObject(T activityObject);

    void IActivityProcessor.Offer(IActivityObject place)
    {
        if (place is T own) AddObject(own);
    }
}

/// <summary>Passes the active places of a location to their processors. Both end together, since a location never changes under a mission.</summary>
public sealed class ActivityContainerController : Component, IPostResolved
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IActivityProcessor[] processors = [];

    public void PostResolved() => loadSceneManager.OnLocation(location =>
    {
        if (processors.Length == 0) return;
        foreach (var place in location.Roots.SelectMany(root => root.AllBelow<IActivityObject>()).ToList())
            foreach (var processor in processors) processor.Offer(place);
    });
}
