namespace Halyard.Engine.Interface;

/// <summary>Gives the children of an object their places.</summary>
public interface IArranger
{
    void Arrange(Rectangle own);
}
