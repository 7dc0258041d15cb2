using Halyard.Engine.Objects;

namespace Halyard.Game.Bindora;

/// <summary>Marks its root object as a holder of beans, where none of them has a <see cref="SingletonAttribute"/> itself.</summary>
[Singleton]
public sealed class BeanHolder : Component;
