using Halyard.Engine.Objects;

namespace Halyard.Game.Bindora;

public interface IKnowALoss : IBean
{
    /// <summary>Called when another bean, which this one watches, returns to its pool.</summary>
    void KnowALoss(SceneObject lossGameObject, IBean lossBean);
}
