using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Views;

/// <summary>A dialog on a street banner, which drops in as it opens. The back key closes it.</summary>
public abstract class BannerView : BaseView, IBackButtonListener
{
    public override ViewType GetViewType() => ViewType.PopUp;

    public override void Open()
    {
        base.Open();
        Object.FindBelow<Motions>()?.Play("Drop");
    }

    public virtual void BackButtonClicked(bool isSceneContext) => Close();
}
