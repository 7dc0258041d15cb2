using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Time;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Draws the weapon in the hand: its icon, the loaded rounds and, smaller, the reserve. A bar below shows how full it is.</summary>
public sealed class WeaponLook : Visual
{
    private const float ClipThickness = 6, BlinkSeconds = 0.25f;

    private bool isBlinkLit;

    public string Icon { get; set => Set(ref field, value); } = "";

    /// <summary>Rounds in the weapon. Empty: it needs none.</summary>
    public string Loaded { get; set => Set(ref field, value); } = "";

    public string Spare { get; set => Set(ref field, value); } = "";

    public Colour Colour { get; set => Set(ref field, value); } = Palette.Cloth;

    /// <summary>Filled share of the magazine from 0 to 1. It blinks when empty.</summary>
    public float ClipShare { get; set => Set(ref field, value); }

    public override void Paint(IPaper paper, Vector2 size)
    {
        float end = size.X, middle = size.Y / 2;
        if (Loaded.Length > 0)
        {
            end -= Write(paper, Spare, Letters.Label, new(end, middle + 8), Palette.Cloth, TextAlign.End, hem: Metrics.Hem) + 14;
            var figureColour = isBlinkLit ? Palette.Cloth : Colour;
            end -= Write(paper, Loaded, Letters.Title, new(end, middle), figureColour, TextAlign.End, hem: Metrics.Hem);
            Vector2 at = new(end, size.Y - ClipThickness / 2), extent = new(size.X - end, ClipThickness);
            paper.Plate(at - new Vector2(2), extent + new Vector2(4), Palette.Ink, cut: 3);
            paper.Bar(at, extent, ClipShare, Colour, Palette.Ink);
            end -= 24;
        }
        if (Icon.Length > 0) paper.Icon(Icon, new(end - 42, middle), 84, Palette.Cloth, Metrics.Hem);
    }

    protected override void OnFrame() => Set(ref isBlinkLit, ClipShare == 0 && Clock.UnscaledNow % (2 * BlinkSeconds) < BlinkSeconds);
}
