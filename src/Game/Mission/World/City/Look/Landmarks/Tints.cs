/*
 * Holds named colours and two palettes, parsed once from hex codes, so that landmark shapes agree
 * on their paint.
 */
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look.Landmarks;

/// <summary>Colours that several landmarks share.</summary>
internal static class Tints
{
    public static readonly Colour White = Colour.Parse("#fbfaf5"), Cream = Colour.Parse("#f6ecd6"), Wood = Colour.Parse("#7c4f33"), DarkWood = Colour.Parse("#6b4330");
    public static readonly Colour Iron = Colour.Parse("#3d4a57"), Rope = Colour.Parse("#e8d9a8"), Red = Colour.Parse("#d9503f"), Blue = Colour.Parse("#2f7fb5");
    public static readonly Colour Yellow = Colour.Parse("#e8b53a"), Amber = Colour.Parse("#e8a22f"), Teal = Colour.Parse("#2fa5a0"), Slate = Colour.Parse("#6d7f8d");
    public static readonly Colour Warm = Colour.Parse("#ffd27a"), Steel = Colour.Parse("#8d9aa3"), Sand = Colour.Parse("#cfc6b4");

    /// <summary>
    /// Red and Yellow must stay declared above this line, as static fields are set in the order in
    /// which they are written.
    /// </summary>
    public static readonly Colour[] Cars = [Red, Colour.Parse("#8fc4e8"), Yellow, Colour.Parse("#f6f1e6"), Colour.Parse("#7fa878")];
    /// <summary>
    /// Ships.Cargo picks from these by a remainder of 4, so there must be at least four.
    /// </summary>
    public static readonly Colour[] Boxes = [Colour.Parse("#3f7fa6"), Colour.Parse("#e0ae3a"), Colour.Parse("#5b8f63"), Colour.Parse("#e8e2d4")];
}
