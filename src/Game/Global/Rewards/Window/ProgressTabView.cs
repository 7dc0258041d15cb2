using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Rewards.Window;

/// <summary>The base of the progress window's tabs, which share its column and its focus.</summary>
public abstract class ProgressTabView : BaseView, IProgressTabView
{
    [Inject] private IPlayerProgressCarcass carcass = null!;

    protected abstract ProgressViewType Tab { get; }
    protected abstract ITaskContainer Tasks { get; }

    /// <summary>The control that gets the focus when the tab opens; null leaves it to the tab's button.</summary>
    protected abstract Control? FirstControl { get; }

    private FocusScope Scope => Object.FindUpwards<FocusScope>()!;

    public override void Open()
    {
        base.Open();
        carcass.Open(Tab);
        FocusFirst();
    }

    public override void Close()
    {
        carcass.Close();
        base.Close();
    }

    public void CloseTab() => base.Close();

    public void ToggleRewardReadyIcon() => carcass.ChangeNotification(Tab, Tasks.GetCompleteTaskCount() > 0);

    public override void OnFocus()
    {
        Scope.IsOpen = true;
        base.OnFocus();
    }

    public override void OnFocusLost()
    {
        Scope.IsOpen = false;
        base.OnFocusLost();
    }

    /// <summary>Moves the focus to the first control, also while a pop-up covers the window: then it gets there when that closes.</summary>
    protected void FocusFirst()
    {
        // A list can only scroll to a row that has its place.
        Sewing.AreaOf(this).Canvas?.Arrange();
        Scope.Last = FirstControl ?? Scope.First;
        Scope.Last?.TakeFocus();
    }

    /// <summary>Adds the panel that replaces a tab's content while the server's time is not known.</summary>
    protected static SceneObject AddBlockPanel(SceneObject tab, Action refresh)
    {
        var panel = tab.AddArea("Blocked").Fill().Object;
        Sewing.AreaOf(panel.AddIcon("Clock", "clock", Palette.ClothQuiet, 96)).Place(Spot.Middle, 0, -130, 96, 96);
        Sewing.AreaOf(panel.AddLabel("Text", "Waiting for the time", Letters.Lead, Palette.Ink, align: TextAlign.Centre)).Place(Spot.Middle, 0, -20, 1040, 48);
        panel.AddButton("Refresh", "Try again", refresh, Weight.Main, isOnCloth: true).Area.Place(Spot.Middle, 0, 80, 400, Metrics.ButtonHeight);
        return panel;
    }
}
