using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>The weapon in the hand: its sign, what is loaded and, small beside it, what is left.</summary>
public sealed class WeaponLook : Visual
{
    private string icon = "", loaded = "", spare = "";
    private Colour colour = Palette.Cloth;

    public string Icon { get => icon; set => Set(ref icon, value); }

    /// <summary>Rounds in the weapon. Empty: it needs none.</summary>
    public string Loaded { get => loaded; set => Set(ref loaded, value); }

    public string Spare { get => spare; set => Set(ref spare, value); }

    public Colour Colour { get => colour; set => Set(ref colour, value); }

    public override void Paint(IPaper paper, Vector2 size)
    {
        float end = size.X, middle = size.Y / 2;
        if (loaded.Length > 0)
        {
            end -= Write(paper, spare, Letters.Label, new(end, middle + 8), Palette.Cloth, TextAlign.End, hem: Metrics.Hem) + 14;
            end -= Write(paper, loaded, Letters.Title, new(end, middle), colour, TextAlign.End, hem: Metrics.Hem) + 24;
        }
        if (icon.Length > 0) paper.Icon(icon, new(end - 42, middle), 84, Palette.Cloth, Metrics.Hem);
    }
}
