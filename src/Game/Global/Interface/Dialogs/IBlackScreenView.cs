using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>A black screen that covers the mission while something is set up behind it.</summary>
public interface IBlackScreenView : IView
{
    /// <summary>A line in its middle.</summary>
    string Caption { set; }

    /// <param name="opacity">From 0, which lets all through, to 1.</param>
    void SetOpacity(float opacity);
}
