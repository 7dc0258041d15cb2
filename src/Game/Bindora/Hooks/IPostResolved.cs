namespace Halyard.Game.Bindora;

public interface IPostResolved : IBean
{
    /// <summary>Called when the bean can start working: all beans of the context are injected, and its dependencies have started.</summary>
    void PostResolved();
}
