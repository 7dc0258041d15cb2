/*
 * Keeps the shared colours, parsed once when the class is first used. White is also the default
 * Trim of FrontStyle, so a change to it recolours the cornices and sills of every style that sets
 * no Trim.
 */
using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>Colours that houses of every quarter share.</summary>
internal static class Paints
{
    public static readonly PaintColour White = PaintColour.Parse("#f8f7f2"), Cream = PaintColour.Parse("#eee0c0"), Stone = PaintColour.Parse("#c9c1b0");
    public static readonly PaintColour Iron = PaintColour.Parse("#30363c"), Zinc = PaintColour.Parse("#9aa0a4"), Lead = PaintColour.Parse("#6d737c");
    public static readonly PaintColour Wood = PaintColour.Parse("#7c5236"), Brick = PaintColour.Parse("#a8705c"), Clay = PaintColour.Parse("#b8643f");
    public static readonly PaintColour Leaf = PaintColour.Parse("#477a38"), ShipGreen = PaintColour.Parse("#246a50"), Red = PaintColour.Parse("#c9402f");
    /// <summary>
    /// Flags copies Blue and Yellow while the class is initialised, so both must stay above it;
    /// below it they would still have their default values. A new shade here changes the signal
    /// colours too.
    /// </summary>
    public static readonly PaintColour Blue = PaintColour.Parse("#2f6fb0"), Yellow = PaintColour.Parse("#e8b53a"), SeaBlue = PaintColour.Parse("#3f9ac8");
    public static readonly PaintColour Teal = PaintColour.Parse("#30e8d4"), Amber = PaintColour.Parse("#ffb040"), Lamplight = PaintColour.Parse("#ffd9a0");
    public static readonly PaintColour Coral = PaintColour.Parse("#e8705a");

    /// <summary>The dockers' signal colours, in the order of the balconies in the picture of their walls.</summary>
    public static readonly PaintColour[] Flags = [PaintColour.Parse("#d9503f"), Blue, Yellow, PaintColour.Parse("#3f8f7a")];
}
