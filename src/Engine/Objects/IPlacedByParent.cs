namespace Halyard.Engine.Objects;

/// <summary>
/// A component whose parent positions the object, as in the interface. Under a new parent such an object takes the position that the parent gives it
/// instead of keeping its old one.
/// </summary>
public interface IPlacedByParent
{
    void ParentOrOrderChanged();
}
