using Halyard.Engine.Objects;

namespace Halyard.Game.Bindora;

public interface IKnowALoss : IBean
{
    /// <summary>Another bean, which this one keeps an eye on, goes back to its pool.</summary>
    void KnowALoss(SceneObject lossGameObject, IBean lossBean);
}
