namespace Halyard.Game.Bindora;

public interface IPreReturned : IBean
{
    /// <summary>The bean's copy is about to go back to its pool.</summary>
    void PreReturned();
}
