using Halyard.Engine.Interface;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>A list on a sheet that holds nothing to choose. The list itself takes the focus, so that keys and gamepads can scroll it.</summary>
internal readonly record struct ReadingList(SceneObject Entries, ScrollKeys Keys)
{
    /// <param name="marksAt">Distance of the scroll arrows from the start of the list; by default its middle.</param>
    public static ReadingList AddTo(SceneObject sheet, Edges place, Edges padding = default, float? marksAt = null)
    {
        var window = sheet.AddArea("Window").Fill(place.Left, place.Top, place.Right, place.Bottom).Object;
        window.Add(new ClipArea());
        var entries = window.AddColumn("List", padding: padding).FillAcross(0, 0).Fit(width: false);
        ScrollMarks.AddTo(sheet, window.Add(new ScrollView { Content = entries }), place, Palette.ClothQuiet, marksAt);
        return new(entries.Object, window.Add(new ScrollKeys()));
    }
}
