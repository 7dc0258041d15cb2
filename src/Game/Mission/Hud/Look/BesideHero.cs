using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Hud.Look;

/// <summary>
/// Places a panel to the right of the hero, with its card at the hero's side. In a language that mirrors the screen both stay there, since the hero does.
/// </summary>
public sealed class BesideHero : Component
{
    private bool? isMirrored;

    private float Above { get; init; }

    private float Width { get; init; }

    /// <summary>Adds a panel, whose first child is its card.</summary>
    public static SceneObject AddTo(SceneObject screen, string name, float above, float width)
    {
        var panel = screen.AddArea(name).Object;
        panel.Add(new BesideHero { Above = above, Width = width });
        return panel;
    }

    /// <summary>Also places what is shown for the first time after this frame's callbacks, before it is laid out.</summary>
    protected override void OnEnable() => OnFrame();

    protected override void OnFrame()
    {
        if (isMirrored == World.Interface.ReadsRightToLeft) return;
        isMirrored = World.Interface.ReadsRightToLeft;
        Sewing.AreaOf(this).PlaceBesideHero(Above, Width, 0);
        Object.Children[0].Get<Rectangle>().Place(isMirrored == true ? Spot.LowerRight : Spot.LowerLeft, 0, 0, 0, 0);
    }
}
