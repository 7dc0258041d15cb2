namespace Halyard.Game.Bindora;

public interface IPostInject : ISubBean
{
    /// <summary>Called when the fields have been filled on request.</summary>
    void PostInject();
}
