namespace Halyard.Engine.Objects;

/// <summary>
/// A component whose parent decides where the object is, as in the interface. Hung elsewhere, such an object takes the place
/// that the new parent gives it instead of keeping its old one.
/// </summary>
public interface IPlacedByParent
{
    void ParentOrOrderChanged();
}
