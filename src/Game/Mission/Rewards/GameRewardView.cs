/*
 * Builds the reward pop-up and its advert button, and puts its controller on the same scene
 * object. Opening lays out the items and sends their icons off to the common game view. A click on
 * the advert button goes to the controller, which calls back to double the amounts shown.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Hud;

namespace Halyard.Game.Mission.Rewards;

public sealed class GameRewardView : BaseRewardView, IGameRewardView
{
    [Inject] private IGameRewardUIController controller = null!;
    [Inject] private ICommonGameView commonGameView = null!;

    private PushButton adsButton = null!;

    public static void AddTo(SceneObject canvas)
    {
        var view = new GameRewardView();
        view.Build(canvas, veil: 0.62f);
        view.Object.Add(new GameRewardUiController());
        // The lambda looks up the controller at the click, so the field need not be filled yet
        // while the view is built.
        view.adsButton = view.Answers.AddDoubleButton(() => view.controller.DoubleRewardClick());
    }

    public override IUIController? GetCurrentController() => controller;

    public override void Open(IReadOnlyList<RewardItem> items)
    {
        base.Open(items);
        // The icons fly from where their plates are going to lie.
        Sewing.AreaOf(this).Canvas?.Arrange();
        // Plates and items are paired by index, so the base has to have made a plate for each
        // item.
        for (int i = 0; i < items.Count; i++) commonGameView.RewardVisualize(items[i].Icon, RewardItemViews[i].Picture, items[i].IsWeaponReward);
    }

    public void DoubleCurrentReward()
    {
        for (int i = 0; i < RewardItemViews.Count; i++) RewardItemViews[i].DoubleAmount();
    }

    public void ToggleAdsButton(bool show) => adsButton.Object.IsActive = show;
}
