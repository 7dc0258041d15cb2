using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Hud.Controls;

/// <summary>The sign on a crosshair that a shot has hit somebody.</summary>
internal sealed class HitMark
{
    private readonly IconVisual icon;
    private readonly Group group;

    /// <param name="aim">The container of the crosshair.</param>
    public HitMark(SceneObject aim)
    {
        icon = aim.AddIcon("HitMark", "hit", Palette.Cloth, 44);
        (icon.Hem, icon.Object.IsActive, group) = (2, false, icon.Object.Add(new Group()));
    }

    public void Show(bool status, float alpha, bool isCritical)
        => (icon.Object.IsActive, group.Opacity, icon.Colour) = (status, alpha, isCritical ? Palette.Red : Palette.Cloth);
}
