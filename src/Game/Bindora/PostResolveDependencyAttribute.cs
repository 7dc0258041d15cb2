namespace Halyard.Game.Bindora;

/// <summary>Declares the beans that must have started before this one. Without it a bean waits for those in its injected fields.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PostResolveDependencyAttribute(params Type[] dependencies) : Attribute
{
    public IReadOnlyList<Type> Dependencies { get; } = dependencies;
}
