using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.BallastQuay;

/// <summary>Models the steel boxes in which goods come and go.</summary>
internal static class Container
{
    public const float Length = 12.2f, Width = 2.5f, Height = 2.6f;

    private static readonly Finish[] Paints = Array.ConvertAll(
        ["#2f6a94", "#c9952c", "#47794f", "#cfc8b8", "#a8452c"], colour => new Finish(Surfaces.Container, PaintColour.Parse(colour)));

    /// <summary>Draws one that lies along the draft. Neighbouring numbers have different colours.</summary>
    public static void Draw(Draft at, int number) => at.Box(Paints[number % Paints.Length], Width, Height, Length);
}
