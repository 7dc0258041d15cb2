using System.Runtime.CompilerServices;
using Halyard.Engine;
using Halyard.Engine.Objects;

namespace Halyard.Game.Bindora;

/// <summary>
/// Logs an error for a component that needs the container and starts without injection, and disables it: its injected fields would be null and its
/// <see cref="IPostResolved.PostResolved"/> would never run.
/// </summary>
internal sealed class WiringCheck
{
    private readonly ConditionalWeakTable<Component, WiringCheck> injected = [];
    private bool isWatching;

    public void Watch(World world)
    {
        if (!isWatching) world.ComponentStarting += Check;
        isWatching = true;
    }

    public void NoteInjected(Component component) => injected.TryAdd(component, this);

    private void Check(Component component)
    {
        bool needsContainer = component is IPostResolved || BeanClass.Of(component).Fields.Length > 0;
        if (!needsContainer || injected.TryGetValue(component, out _)) return;
        component.World.Log.Error($"{component} starts without having been injected. Put it on a holder of beans or mark it [Singleton]; "
            + "what is built later needs InjectDependenciesTo.");
        component.IsEnabled = false;
    }
}
