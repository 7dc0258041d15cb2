using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>Colours that houses of every quarter share.</summary>
internal static class Paints
{
    public static readonly Colour White = Colour.Parse("#f8f7f2"), Cream = Colour.Parse("#eee0c0"), Stone = Colour.Parse("#c9c1b0");
    public static readonly Colour Iron = Colour.Parse("#30363c"), Zinc = Colour.Parse("#9aa0a4"), Lead = Colour.Parse("#6d737c");
    public static readonly Colour Wood = Colour.Parse("#7c5236"), Brick = Colour.Parse("#a8705c"), Clay = Colour.Parse("#b8643f");
    public static readonly Colour Leaf = Colour.Parse("#477a38"), ShipGreen = Colour.Parse("#246a50"), Red = Colour.Parse("#c9402f");
    public static readonly Colour Blue = Colour.Parse("#2f6fb0"), Yellow = Colour.Parse("#e8b53a"), SeaBlue = Colour.Parse("#3f9ac8");
    public static readonly Colour Teal = Colour.Parse("#30e8d4"), Amber = Colour.Parse("#ffb040"), Lamplight = Colour.Parse("#ffd9a0");
    public static readonly Colour Coral = Colour.Parse("#e8705a");

    /// <summary>The dockers' signal colours, in the order of the balconies in the picture of their walls.</summary>
    public static readonly Colour[] Flags = [Colour.Parse("#d9503f"), Blue, Yellow, Colour.Parse("#3f8f7a")];
}
