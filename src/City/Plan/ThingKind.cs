using System.Numerics;
using Halyard.Engine.Physics;

namespace Halyard.City.Plan;

/// <summary>A type of prop, which is drawn as instances of the model of its name.</summary>
/// <param name="Size">Width, depth and height of the room that it takes.</param>
/// <param name="Parts">Boxes that one runs into in place of the whole: metres to the right and ahead, width, depth and height.</param>
/// <param name="Reach">Metres from which on it is left out; 0 for what is seen as far as its size allows.</param>
/// <param name="Roots">Metres of bumps that it can stand on, because its model goes on below the ground.</param>
/// <param name="Apart">Metres that lie at least between two of them.</param>
/// <param name="Walkers">So many of the model walk round its room in single file.</param>
/// <param name="Vary">What grows or lies about is turned by chance, and larger or smaller by up to this share.</param>
/// <param name="Crown">Of a tree: its radius on the map.</param>
/// <param name="Flames">It burns, so many times as large as a small fire.</param>
/// <param name="People">Who may stand or sit about it.</param>
/// <param name="Hours">From which hour of the day and until which one people come there, also over midnight; none for day and night.</param>
/// <param name="Prop">Key of the record by which it can be knocked over. The game then shows it and makes it solid, not its tile.</param>
/// <param name="Serves">One stands by the street next to each of the plan's places of this kind.</param>
/// <param name="Sheds">What lies below it: leaves or petals.</param>
/// <param name="Replaces">It has no places of its own, but takes some of those of these kinds.</param>
/// <param name="Model">Its model, where that is not the one of the city that has its name.</param>
/// <param name="Tilt">Degrees by which it lies on its side.</param>
/// <param name="Legs">What it stands on: one at each of its parts, so that each gives way to the camera by itself, as poles do.</param>
public sealed record ThingKind(
    float[] Size,
    Solidity Solid = Solidity.Firm,
    Mount On = Mount.Ground,
    float[][]? Parts = null,
    Substance Of = Substance.Wood,
    float Reach = 160,
    float Roots = 0,
    float Apart = 0,
    int Walkers = 0,
    float Vary = 0,
    float Crown = 0,
    float Flames = 0,
    LightPlan? Light = null,
    PosterPlan[]? Posters = null,
    StandingPlan[]? People = null,
    float[]? Hours = null,
    string? Prop = null,
    string? Serves = null,
    string? Sheds = null,
    string[]? Replaces = null,
    string? Model = null,
    float Tilt = 0,
    string? Legs = null)
{
    /// <summary>The kind of a parked car, whose model and collider are a vehicle's.</summary>
    public const string Car = "car";

    /// <summary>The models of all kinds but parked cars, by the kind's name.</summary>
    public static Dictionary<string, string> ModelsOf(CityPlan plan)
        => plan.Things.Where(thing => thing.Key != Car).ToDictionary(thing => thing.Key, thing => thing.Value.Model ?? "city/" + thing.Key);

    public float Width => Size[0];
    public float Depth => Size[1];
    public float Height => Size[2];

    /// <summary>Whether it is a tree, a lamp or a post, which the camera passes.</summary>
    public bool IsUpright => Solid == Solidity.Thin && Height > 2 * Math.Max(Width, Depth);

    /// <summary>Its solid boxes: middle of the floor, and width, height and depth.</summary>
    public (Vector3 Foot, Vector3 Size)[] Boxes { get; } = Solid is Solidity.Thin or Solidity.Firm
        ? Array.ConvertAll(Parts ?? [[0, 0, .. Size]], part => (new Vector3(part[0], 0, part[1]), new Vector3(part[2], part[4], part[3])))
        : [];
}
