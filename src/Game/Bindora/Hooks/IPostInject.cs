namespace Halyard.Game.Bindora;

public interface IPostInject : ISubBean
{
    /// <summary>The fields have been filled on request.</summary>
    void PostInject();
}
