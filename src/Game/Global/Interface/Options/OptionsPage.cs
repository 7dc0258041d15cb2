using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Interface.Options;

/// <summary>One page of the options: an entry in the column and rows on the sheet.</summary>
/// <param name="tab">The entry.</param>
/// <param name="content">The rows.</param>
/// <param name="translate">Gives the text of a key.</param>
public sealed class OptionsPage(PushButton tab, SceneObject content, Func<string, string> translate)
{
    private readonly List<Action> refreshers = [];
    private readonly Dictionary<Control, string> descriptions = [];

    public PushButton Tab { get; } = tab;
    public SceneObject Content { get; } = content;
    public Control? FirstRow => Content.AllBelow<Control>().FirstOrDefault(control => control.IsUsable);

    /// <summary>What the page scrolls, if it holds nothing to choose.</summary>
    public Control? List => FirstRow as ScrollKeys;

    /// <summary>Adds a setting.</summary>
    /// <param name="key">The text that names it.</param>
    /// <param name="about">The text that describes it while it has the focus.</param>
    /// <param name="control">Its control.</param>
    /// <param name="show">Brings the control in line with the setting.</param>
    /// <param name="figure">What the flag of a slider says.</param>
    public T AddRow<T>(string key, string about, T control, Action<T> show, Func<Slider, string>? figure = null) where T : Control
    {
        Content.AddRow(key, key, control, figure);
        descriptions[control] = about;
        refreshers.Add(() =>
        {
            show(control);
            if (control is Toggle && control.Object.Get<RowLook>() is var look) (look.OnWord, look.OffWord) = (translate("On"), translate("Off"));
        });
        return control;
    }

    /// <summary>The description of one of its settings; empty for other controls.</summary>
    public string Describe(Control control) => descriptions.TryGetValue(control, out string? key) ? translate(key) : "";

    /// <summary>Makes the down arrow lead from the last entry of the column onto the page, as the right one does.</summary>
    public void LeadDown() => Tab.Navigate = key =>
    {
        if (key is not (InterfaceKey.Right or InterfaceKey.Down)) return false;
        FirstRow?.TakeFocus();
        return true;
    };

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
