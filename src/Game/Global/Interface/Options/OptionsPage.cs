using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Interface.Options;

/// <summary>One page of the options: an entry in the column and rows on the sheet.</summary>
public sealed class OptionsPage(PushButton tab, SceneObject content)
{
    private readonly List<Action> refreshers = [];

    public PushButton Tab { get; } = tab;
    public SceneObject Content { get; } = content;

    /// <summary>Adds a setting.</summary>
    /// <param name="row">Its control.</param>
    /// <param name="show">Brings the control in line with the setting.</param>
    public T Add<T>(T row, Action<T> show) where T : Control
    {
        refreshers.Add(() => show(row));
        return row;
    }

    public void Refresh()
    {
        foreach (var refresh in refreshers) refresh();
    }

    public void SetOpen(bool isOpen)
    {
        Content.IsActive = isOpen;
        Tab.Object.Get<ItemLook>().IsOpen = isOpen;
    }
}
