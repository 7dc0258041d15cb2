using Halyard.Engine.Objects;

namespace Halyard.Engine.Physics;

/// <summary>A solid shape, or with <see cref="IsTrigger"/> a space that notices what enters it.</summary>
public abstract class Collider : Component
{
    public bool IsTrigger { get; set; }
}
