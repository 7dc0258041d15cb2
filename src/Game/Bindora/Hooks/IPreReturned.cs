namespace Halyard.Game.Bindora;

public interface IPreReturned : IBean
{
    /// <summary>Called before the bean's prototype returns to its pool.</summary>
    void PreReturned();
}
