using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Time;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>
/// Draws the weapon in the hand: its icon, the loaded rounds and, smaller, the reserve. A bar below shows how full it is, and the cloth behind the
/// figures takes a colour before it is empty.
/// </summary>
public sealed class WeaponLook : Visual
{
    private const float ClipThickness = 6, BlinkSeconds = 0.25f, Gap = 14;

    private bool isBlinkDark;

    public string Icon { get; set => Set(ref field, value); } = "";

    /// <summary>Rounds in the weapon. Empty: it needs none.</summary>
    public string Loaded { get; set => Set(ref field, value); } = "";

    public string Spare { get; set => Set(ref field, value); } = "";

    /// <summary>Colour of the bar.</summary>
    public Colour Colour { get; set => Set(ref field, value); } = Palette.Cloth;

    /// <summary>Cloth behind the figures, which calls for a reload; none while there are enough rounds.</summary>
    public Colour? Alarm { get; set => Set(ref field, value); }

    /// <summary>Filled share of the magazine from 0 to 1. It blinks when empty.</summary>
    public float ClipShare { get; set => Set(ref field, value); }

    public override void Paint(IPaper paper, Vector2 size)
    {
        float end = size.X, middle = size.Y / 2;
        if (Loaded.Length > 0)
        {
            var letters = World.Interface.Letters;
            float width = letters.Width(Loaded, Letters.Title) + Gap + letters.Width(Spare, Letters.Label);
            Vector2 start = new(end - width - Cloth.DarkPad, 6), extent = new(width + 2 * Cloth.DarkPad, size.Y - 12);
            var alarm = isBlinkDark ? null : Alarm;
            if (alarm is { } cloth) paper.Plate(start, extent, cloth);
            else paper.DarkCloth(start, extent);
            var ink = alarm == Palette.Amber ? Palette.Ink : Palette.Cloth;
            end -= Write(paper, Spare, Letters.Label, new(end, middle + 8), ink, TextAlign.End) + Gap;
            end -= Write(paper, Loaded, Letters.Title, new(end, middle), ink, TextAlign.End);
            var clip = new Vector2(start.X, size.Y - 2);
            paper.Plate(clip - new Vector2(2), new(extent.X + 4, ClipThickness + 4), Palette.Ink, cut: 3);
            paper.Bar(clip, new(extent.X, ClipThickness), ClipShare, Colour, Palette.Ink);
            end -= 28;
        }
        if (Icon.Length > 0) paper.Icon(Icon, new(end - 42, middle), 84, Palette.Cloth, Metrics.Hem);
    }

    protected override void OnFrame() => Set(ref isBlinkDark, ClipShare == 0 && Clock.UnscaledNow % (2 * BlinkSeconds) < BlinkSeconds);
}
