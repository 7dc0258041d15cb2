using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Interface.Options;

/// <summary>One page of the options: an entry in the column and rows on the sheet.</summary>
public sealed class OptionsPage(PushButton tab, SceneObject content)
{
    private readonly List<Action> refreshers = [];
    private readonly List<Action> resetters = [];

    public PushButton Tab { get; } = tab;
    public SceneObject Content { get; } = content;

    /// <summary>Adds a setting.</summary>
    /// <param name="row">Its control.</param>
    /// <param name="show">Brings the control in line with the setting.</param>
    /// <param name="reset">Brings the setting back to what it was at first.</param>
    public T Add<T>(T row, Action<T> show, Action? reset = null) where T : Control
    {
        refreshers.Add(() => show(row));
        if (reset != null) resetters.Add(reset);
        return row;
    }

    public void Refresh()
    {
        foreach (var refresh in refreshers) refresh();
    }

    public void Reset()
    {
        foreach (var reset in resetters) reset();
        Refresh();
    }

    public void SetOpen(bool isOpen)
    {
        Content.IsActive = isOpen;
        Tab.Object.Get<ItemLook>().IsOpen = isOpen;
    }
}
