using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Shop.Preview;

namespace Halyard.Game.Launch;

/// <summary>Shows the shop's set behind the menus as long as this scene lasts.</summary>
[Singleton]
internal sealed class MenuOutlook : Component, IBean
{
    [Inject] private IShopPreviewManager shopPreviewManager = null!;

    protected override void OnStart() => shopPreviewManager.SetActive(true);

    protected override void OnDestroy() => shopPreviewManager.SetActive(false);
}
