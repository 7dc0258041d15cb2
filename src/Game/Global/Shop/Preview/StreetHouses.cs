/*
 * Builds the models of a short street: rows of houses, the building across its end, and the ground
 * with its kerbs and markings. The constructor fetches the surfaces and waits for the shop signs,
 * and every building made afterwards shares them. A house starts as four corners on the ground;
 * the common method Model turns these into a building, has its body and trimmings drawn into one
 * sketch and makes a model of that. The x axis runs along the street and z across it, with the
 * northern houses towards lower z.
 */
using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Look;
using Halyard.City.Plan;
using Halyard.Engine;
using Halyard.Engine.Models;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>Builds the preview street's road, pavements and houses from the city's own kit.</summary>
internal sealed class StreetHouses
{
    /// <summary>Positions of the house fronts and kerbs on either side, and the height of the kerbs.</summary>
    public const float NorthFront = -5.5f, SouthFront = 19.5f, NorthKerb = 0, SouthKerb = 14, KerbHeight = 0.15f;

    /// <summary>
    /// How far a house reaches back from its front, away from the street.
    /// </summary>
    private const float Depth = 13;

    private static readonly PaintColour White = PaintColour.Parse("#f2efe6"), Stone = PaintColour.Parse("#d8d2c4");

    /// <summary>
    /// Row goes through these in order and starts again after the last, so their order here is the
    /// order of neighbours in the street.
    /// </summary>
    private static readonly (string Facade, int Storeys, float Width, string Paint)[] Kinds =
    [
        ("sash", 5, 19.2f, "#b4573f"), ("plaster", 4, 12.8f, "#e6d5b0"), ("glass", 9, 19.2f, "#b9cfdd"), ("shutters", 5, 16, "#dba27c"),
        ("stone", 5, 19.2f, "#d9cfbb"), ("sash", 4, 12.8f, "#94503f"), ("steel", 8, 19.2f, "#a9b4bc"), ("bay", 4, 16, "#9db3a2"),
    ];

    private readonly Surfaces surfaces;
    private readonly ShopSigns signs;

    public StreetHouses(World world)
    {
        surfaces = new(world.Models.Get("city/surfaces"));
        // Blocks until the worker has read the plan. StreetSigns keeps its task, so a read begun
        // earlier shortens the wait.
        signs = world.Companion<StreetSigns>().Read(world.Content).Result;
    }

    /// <summary>A row of houses along one side, between two positions on the x axis.</summary>
    public IEnumerable<(Model Model, float From, float Width)> Row(float from, float to, bool isNorth)
    {
        // The sides start at different kinds, so that the same house does not stand opposite
        // itself at the start of the rows.
        int number = isNorth ? 0 : 3;
        // Only the left edge is tested, so the last house may reach past the end: a northern row
        // from 0 to 30 gets widths of 19.2 and 12.8 and ends at 32. Each house is built when the
        // caller asks for it, and built again if the row is enumerated again.
        for (float x = from; x < to; number++)
        {
            var (facade, storeys, width, paint) = Kinds[number % Kinds.Length];
            // The remainder comes before the division, so number % 3 / 2 gives 0, 0, 1: every
            // third house gets one storey more, such as the glass one with 10 instead of 9.
            yield return (Build(x, width, isNorth, facade, storeys + number % 3 / 2, PaintColour.Parse(paint)), x, width);
            x += width;
        }
    }

    /// <summary>The houses that close the street's end.</summary>
    public Model End(float x)
    {
        // The first wall stands at x and the body lies behind it, towards lower x. It reaches 20
        // past both fronts, which is 7 more than the depth of the houses, so no gap shows beside
        // them.
        Vector2[] corners = [new(x, SouthFront + 20), new(x, NorthFront - 20), new(x - Depth, NorthFront - 20), new(x - Depth, SouthFront + 20)];
        return Model("End", corners, "hotel", 5, PaintColour.Parse("#e4d4b4"));
    }

    public Model Ground(float from, float to)
    {
        using var sketch = new MeshSketch();
        var white = Vector4.One;
        var paint = White.Light;
        Plate(Surfaces.Asphalt, new(0.5f, 0.5f, 0.53f, 1), from, to, NorthKerb, SouthKerb, 0);
        // The paving runs 2 under the houses and stops 0.3 short of the kerb line, where the
        // kerbstones fill the gap.
        Plate(Surfaces.Paving, white, from, to, NorthFront - 2, NorthKerb - 0.3f, KerbHeight);
        Plate(Surfaces.Paving, white, from, to, SouthKerb + 0.3f, SouthFront + 2, KerbHeight);
        foreach (float kerb in (ReadOnlySpan<float>)[NorthKerb - 0.15f, SouthKerb + 0.15f])
            sketch.Box(Surfaces.Masonry, Stone.Light, new((from + to) / 2, -0.05f, kerb), new(to - from, KerbHeight + 0.06f, 0.3f));
        // Markings lie 0.012 above the asphalt, since surfaces at the same height would flicker
        // through each other.
        foreach (float line in (ReadOnlySpan<float>)[NorthKerb + 0.6f, SouthKerb - 0.6f])
            Plate(Surfaces.Paint, paint, from, to, line - 0.07f, line + 0.07f, 0.012f);
        // Dashes of 3 with gaps of 6. Those that start between -7 and 5 are left out, which keeps
        // the centre line clear of the crossing at -3 to 0.
        for (float x = from; x < to; x += 9)
            if (MathF.Abs(x + 1) > 6) Plate(Surfaces.Paint, paint, x, x + 3, 6.93f, 7.07f, 0.012f);
        // Twelve stripes, each half a unit wide, from 1.2 to 12.7, so they stay between the lines
        // along the kerbs.
        for (float z = 1.2f; z < 13; z += 1) Plate(Surfaces.Paint, paint, -3, 0, z, z + 0.5f, 0.012f);
        return sketch.Build("Ground", surfaces);

        void Plate(string surface, Vector4 colour, float left, float right, float low, float high, float height)
        {
            // The corners run counter-clockwise seen from above, in keeping with the normal that
            // points up.
            ReadOnlySpan<Vector3> corners = [new(left, height, low), new(left, height, high), new(right, height, high), new(right, height, low)];
            sketch.Plate(surface, colour, corners, Vector3.UnitY);
        }
    }

    private Model Build(float x, float width, bool isNorth, string facade, int storeys, PaintColour paint)
    {
        // The first wall looks at the street; the corners run on counter-clockwise.
        Vector2[] corners = isNorth
            ? [new(x + width, NorthFront), new(x, NorthFront), new(x, NorthFront - Depth), new(x + width, NorthFront - Depth)]
            : [new(x, SouthFront), new(x + width, SouthFront), new(x + width, SouthFront + Depth), new(x, SouthFront + Depth)];
        return Model("House", corners, facade, storeys, paint);
    }

    /// <summary>
    /// The corners have to start with the street wall and go on with a side, the back and the other
    /// side, because the wall uses below are given in that order.
    /// </summary>
    private Model Model(string name, Vector2[] corners, string facade, int storeys, PaintColour paint)
    {
        const float floor = KerbHeight + Building.Doorstep;
        var building = new Building(
            corners, BuildingForm.Row, Bottom: 0, floor,
            floor + Building.TallerGroundFloor + storeys * Building.Storey, RoofHeight: 0, facade, paint, paint,
            [WallUse.Street, WallUse.Party, WallUse.Court, WallUse.Party], new bool[4], HasShops: true);
        using var sketch = new MeshSketch();
        new BuildingModeller(sketch, signs).AddBody(building);
        new BuildingTrimmer(sketch, signs).Trim(building);
        return sketch.Build(name, surfaces);
    }
}
