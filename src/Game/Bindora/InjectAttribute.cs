namespace Halyard.Game.Bindora;

/// <summary>
/// The container fills this field: with the nearest bean of its type or, for an array, <see cref="IList{T}"/> or
/// <see cref="ICollection{T}"/>, with every bean of the element type that can be seen, the nearest first.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InjectAttribute : Attribute;
