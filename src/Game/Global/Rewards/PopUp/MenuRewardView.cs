using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Rewards.PopUp;

public sealed class MenuRewardView : BaseRewardView, IMenuRewardView
{
    /// <summary>Opacity of the background, high enough that the texts of the menu below don't mix with its own.</summary>
    private const float Veil = 0.97f;

    public static void AddTo(SceneObject canvas) => new MenuRewardView().Build(canvas, Veil);
}
