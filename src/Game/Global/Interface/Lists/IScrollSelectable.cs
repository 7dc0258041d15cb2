using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Lists;

/// <summary>An entry of a list that snaps one entry to its middle.</summary>
public interface IScrollSelectable
{
    /// <param name="isSelected">How it is to look.</param>
    /// <param name="callOnClick">Whether it does what a click on it does.</param>
    void SetSelected(bool isSelected, bool callOnClick);

    Rectangle GetTransform();
}
