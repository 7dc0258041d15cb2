namespace Halyard.Game.Bindora;

public interface IPostResolved : IBean
{
    /// <summary>Start working: all beans of the context are injected, and those that this one waits for have started.</summary>
    void PostResolved();
}
