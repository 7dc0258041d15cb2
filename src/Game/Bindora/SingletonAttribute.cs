namespace Halyard.Game.Bindora;

/// <summary>Marks the root object of such a component as a holder of beans: the context of its scene registers all beans on it and below.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class SingletonAttribute : Attribute;
