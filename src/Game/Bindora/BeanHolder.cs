using Halyard.Engine.Objects;

namespace Halyard.Game.Bindora;

/// <summary>Makes its root object a holder of beans, where none of them is marked <see cref="SingletonAttribute"/> itself.</summary>
[Singleton]
public sealed class BeanHolder : Component;
