using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>A building or structure with a shape of its own; Size is width, depth and height, Turn and Lean are degrees.</summary>
/// <param name="Clearing">Metres round it that stay free of houses, trees and things.</param>
/// <param name="Roof">
/// Given where people can walk on its flat roof: what stands there, each as metres to the right and ahead of the middle, width and depth.
/// </param>
/// <param name="Terrace">Metres above its ground at which people walk, where that is not the top.</param>
/// <param name="Pit">Name of the pit that it fences in, with a way down to its floor.</param>
/// <param name="Eye">Share of its height from which on aeroplanes fly through it. Nothing near may reach up to there.</param>
/// <param name="Aloft">Given where it hangs in the air, and only at times.</param>
/// <param name="Hazard">What has leaked out round it.</param>
/// <param name="SeenFrom">A place from which no tree hides it.</param>
/// <param name="Paths">Paths over the ground round it to its doors.</param>
/// <param name="Foot">What grows or stands along the foot of its walls.</param>
public sealed record SitePlan(
    string Name,
    string Shape,
    Vector2 At,
    float[] Size,
    float Turn = 0,
    PaintColour? Tint = null,
    bool Landmark = false,
    float Lift = 0,
    float Lean = 0,
    float Clearing = 5,
    float[][]? Roof = null,
    float? Terrace = null,
    bool Round = false,
    string? Pit = null,
    float? Eye = null,
    AloftPlan? Aloft = null,
    HazardPlan? Hazard = null,
    Vector2? SeenFrom = null,
    Vector2[][]? Paths = null,
    string[]? Foot = null)
{
    public float Width => Size[0];
    public float Depth => Size[1];
    public float Height => Size[2];
    public PaintColour Paint => Tint ?? PaintColour.White;
}
