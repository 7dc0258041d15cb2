namespace Halyard.Game.Bindora;

/// <summary>
/// Injects this field: with the nearest bean of its type or, for an array, <see cref="IList{T}"/> or <see cref="ICollection{T}"/>, with every visible
/// bean of the element type, the nearest first.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InjectAttribute : Attribute;
