using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Time;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Draws the weapon in the hand: its icon, the loaded rounds and, smaller, the reserve. A bar below shows how full it is.</summary>
public sealed class WeaponLook : Visual
{
    private const float ClipThickness = 6, BlinkSeconds = 0.25f;

    private string icon = "", loaded = "", spare = "";
    private Colour colour = Palette.Cloth;
    private float clipShare;
    private bool isBlinkLit;

    public string Icon { get => icon; set => Set(ref icon, value); }

    /// <summary>Rounds in the weapon. Empty: it needs none.</summary>
    public string Loaded { get => loaded; set => Set(ref loaded, value); }

    public string Spare { get => spare; set => Set(ref spare, value); }

    public Colour Colour { get => colour; set => Set(ref colour, value); }

    /// <summary>Filled share of the magazine from 0 to 1. It blinks when empty.</summary>
    public float ClipShare { get => clipShare; set => Set(ref clipShare, value); }

    public override void Paint(IPaper paper, Vector2 size)
    {
        float end = size.X, middle = size.Y / 2;
        if (loaded.Length > 0)
        {
            end -= Write(paper, spare, Letters.Label, new(end, middle + 8), Palette.Cloth, TextAlign.End, hem: Metrics.Hem) + 14;
            var figureColour = isBlinkLit ? Palette.Cloth : colour;
            end -= Write(paper, loaded, Letters.Title, new(end, middle), figureColour, TextAlign.End, hem: Metrics.Hem);
            Vector2 at = new(end, size.Y - ClipThickness / 2), extent = new(size.X - end, ClipThickness);
            paper.Plate(at - new Vector2(2), extent + new Vector2(4), Palette.Ink, cut: 3);
            paper.Bar(at, extent, clipShare, colour, Palette.Ink);
            end -= 24;
        }
        if (icon.Length > 0) paper.Icon(icon, new(end - 42, middle), 84, Palette.Cloth, Metrics.Hem);
    }

    protected override void OnFrame() => Set(ref isBlinkLit, clipShare == 0 && Clock.UnscaledNow % (2 * BlinkSeconds) < BlinkSeconds);
}
