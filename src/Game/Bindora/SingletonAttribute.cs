namespace Halyard.Game.Bindora;

/// <summary>A root object that carries such a component is a holder of beans: the context of its scene takes in all beans at and below it.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class SingletonAttribute : Attribute;
