namespace Halyard.Game.Global.Interface.Look;

/// <summary>Sizes in reference pixels: a screen is 1080 high.</summary>
public static class Metrics
{
    /// <summary>Distance of anything from the edge of the screen.</summary>
    public const float Margin = 56;

    public const float ButtonHeight = 64, SmallButtonHeight = 46;

    /// <summary>Size of the cut corners, for small things and for sheets.</summary>
    public const float Cut = 10, SheetCut = 20;

    /// <summary>Depth of a swallowtail, as a fraction of the flag's height.</summary>
    public const float Tail = 0.34f;

    /// <summary>Width of the outline of what lies over the city.</summary>
    public const float Hem = 3;

    /// <summary>
    /// Distance from the middle of the screen to what comes up during play, on its right: on foot the hero stands left of the middle, and
    /// nothing may lie over him.
    /// </summary>
    public const float BesideHero = 10;

    /// <summary>
    /// Distance from the upper edge to what explains a fight: above all who fight, below the offer to skip a lesson and above urgent messages.
    /// </summary>
    public const float AboveFight = 116;

    /// <summary>Width of a menu's column.</summary>
    public const float Column = 640;
}
