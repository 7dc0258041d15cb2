namespace Halyard.Engine.Interface;

/// <summary>Lays out the children of an object.</summary>
public interface IArranger
{
    void Arrange(Rectangle own);
}
