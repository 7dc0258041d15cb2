using Halyard.Engine;
using Halyard.Engine.Logging;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Bindora;

/// <summary>
/// A scope that ends once, like a cancellation token. Everything registered under <see cref="EventContextType.Scene"/> depends on the lifetime of its
/// scene context, so nothing has to be unregistered by hand when the scene goes.
/// </summary>
public sealed class Lifetime
{
    private readonly List<Action> endings = [];
    private volatile bool isOver;

    /// <summary>Whether it has ended. Any thread may ask.</summary>
    public bool IsOver => isOver;

    /// <summary>The lifetime that a registration made now belongs to; null for what lasts as long as the game.</summary>
    public static Lifetime? Of(EventContextType contextType)
        => contextType == EventContextType.Scene ? World.Running?.Companion<LiveContexts>().SceneLifetime : null;

    public void OnEnd(Action ending)
    {
        if (isOver) ending();
        else endings.Add(ending);
    }

    internal void End(Log log)
    {
        isOver = true;
        for (int i = endings.Count - 1; i >= 0; i--)
        {
            try
            {
                endings[i]();
            }
            catch (Exception error)
            {
                log.Error("Something failed to let go of a scene that ends.", error);
            }
        }
        endings.Clear();
    }
}
