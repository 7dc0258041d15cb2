using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Input.OnScreen;

namespace Halyard.Game.Mission.Hud.Controls;

/// <summary>
/// The areas of the screen where <see cref="ShotButton"/>s are laid out for keys and gamepads. Each extends to the lower right corner, from which the
/// buttons count their own positions on a touch screen.
/// </summary>
public static class ControlRows
{
    private const float Spacing = 22;

    /// <summary>Room for a sign and the largest key below it.</summary>
    public const float Height = 104;

    /// <summary>Adds the row of abilities, right above the weapon.</summary>
    public static SceneObject AddAbilityRow(this SceneObject screen) => AddRow(screen, "Abilities", above: 144);

    /// <summary>The signs of the open control panel, above the abilities.</summary>
    public static SceneObject AddSignRow(this SceneObject panel) => AddRow(panel, "Signs", above: 250);

    /// <summary>Adds the column of key hints beside the hero.</summary>
    public static SceneObject AddHintColumn(this SceneObject panel)
    {
        var column = panel.AddColumn("Hints", spacing: 14, new(190, 70, 0, 0)).Fill();
        (column.AnchorMin, column.AnchorMax) = (new(0.5f, 0), new(1, 0.5f));
        column.Object.Add(new HintColumn());
        return column.Object;
    }

    /// <summary>Adds the layer of touch controls over the whole panel; dragging on it turns the view.</summary>
    public static SceneObject AddTouchLayer(this SceneObject panel)
    {
        var touch = panel.AddArea("Touch").Fill().Object;
        touch.IsActive = false;
        panel.Add(new DeviceSwitch { Thing = touch, IsForFingers = true });
        touch.AddArea("View").Fill().Object.Add(new InputTouchPad { Sensitivity = 7 });
        return touch;
    }

    /// <summary>Keeps the distances of markers off the hints.</summary>
    private sealed class HintColumn : Component, IBean
    {
        [Inject] private ICommonGameView commonGameView = null!;

        protected override void OnStart() => commonGameView.KeepMarksOff(Object);
    }

    private static SceneObject AddRow(SceneObject screen, string name, float above)
    {
        var row = screen.AddArea(name).Place(Spot.LowerRight, 0, 0, 900, above + Height).Object;
        row.Add(new Stack { IsRow = true, Spacing = Spacing, Gather = 1, Align = 1, Padding = new(0, 0, Metrics.Margin, above) });
        return row;
    }
}
