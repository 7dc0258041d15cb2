/*
 * Lets landmark shapes be drawn in a site's own metres and passes them to a MeshSketch in world
 * space. For makes the frame from the plan, Inside nests another frame in it, and the drawing
 * methods put their points through the frame before the mesh sees them. Box, Beam and Face follow
 * the whole frame, lean included, while Lathe and House take only their place from it and stay
 * upright. Sketches made by Inside share the mesh of their parent, and with it the solid flag.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.World.City.Blocks;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look.Landmarks;

/// <summary>Draws in the metres of one site: x to its right, z ahead, y up from its ground; turned and leaning as the site is.</summary>
internal sealed class SiteSketch(MeshSketch sketch, ShopSigns signs, SitePlan site, float ground, Matrix4x4 frame)
{
    public SitePlan Site => site;

    /// <summary>Metres from the site's ground down to the sea.</summary>
    public float AboveSea => ground;

    public Colour Paint => site.Paint;

    public static SiteSketch For(SitePlan site, float ground, MeshSketch sketch, ShopSigns signs)
    {
        // The plan's second coordinate becomes z, and y comes from the ground height. The lean is
        // about the z axis, so it tips the site sideways.
        var frame = Rotations.Compose(
            new(site.At.X, ground, site.At.Y), Rotations.Yaw(site.Turn) * Rotations.About(Vector3.UnitZ, -site.Lean), Vector3.One);
        return new(sketch, signs, site, ground, frame);
    }

    /// <summary>The same with a frame of its own inside the site.</summary>
    public SiteSketch Inside(float x, float z, float turn)
        => new(sketch, signs, site, ground, Rotations.Compose(new(x, 0, z), Rotations.Yaw(turn), Vector3.One) * frame);

    public void Box(float x, float z, float width, float depth, float low, float high, Colour colour, string surface = Surfaces.Paint, float taper = 1)
    {
        float a = width / 2, b = depth / 2;
        ReadOnlySpan<Vector3> floor = [At(x - a, low, z - b), At(x + a, low, z - b), At(x + a, low, z + b), At(x - a, low, z + b)];
        // The taper shrinks the lid round the same centre: 4.6 m at 0.8 ends as 3.68 m.
        a *= taper;
        b *= taper;
        ReadOnlySpan<Vector3> lid = [At(x - a, high, z - b), At(x + a, high, z - b), At(x + a, high, z + b), At(x - a, high, z + b)];
        // Loft pairs corners by index and tells outside from their order, so both rings must keep
        // this one.
        sketch.Loft(surface, colour.Light, floor, lid);
        sketch.Plate(surface, colour.Light, lid, Up);
        if (low > 0.5f) sketch.Plate(surface, colour.Light, floor, -Up);
    }

    public void Beam(Vector3 from, Vector3 to, float thick, Colour colour, float? end = null, string surface = Surfaces.Paint)
        => Bodies.Beam(sketch, surface, colour.Light, Vector3.Transform(from, frame), Vector3.Transform(to, frame), thick, end ?? thick);

    /// <summary>A profile (radius, height) turned round an upright axis. Lathes don't lean.</summary>
    public void Lathe(ReadOnlySpan<Vector2> profile, Colour colour, float x = 0, float z = 0, int sides = 28, float stretch = 1, string surface = Surfaces.Paint)
        => Bodies.Lathe(sketch, surface, colour.Light, At(x, 0, z), profile, sides, stretch);

    /// <summary>
    /// Corners may run either way round, since Plate turns them to agree with towards. They must
    /// follow the edge, because the mesh cuts the face into a fan from the first corner.
    /// </summary>
    public void Face(ReadOnlySpan<Vector3> corners, Vector3 towards, Colour colour, string surface = Surfaces.Paint)
    {
        Span<Vector3> placed = stackalloc Vector3[corners.Length];
        for (int i = 0; i < corners.Length; i++) placed[i] = Vector3.Transform(corners[i], frame);
        sketch.Plate(surface, colour.Light, placed, Vector3.TransformNormal(towards, frame));
    }

    /// <summary>A face seen from both sides: sails, cloth, thin sheets.</summary>
    public void Sheet(ReadOnlySpan<Vector3> corners, Vector3 towards, Colour colour)
    {
        Face(corners, towards, colour);
        Face(corners, -towards, colour.Darker(0.85f));
    }

    /// <summary>A roof whose ridge runs along z.</summary>
    public void Gable(float x, float z, float width, float depth, float low, float rise, Colour roof, Colour wall)
    {
        // The roof stands out 0.5 m on each side, so a 10 m house gets an 11 m roof.
        float a = width / 2 + 0.5f, b = depth / 2 + 0.5f;
        Vector3 west = new(x - a, low, z - b), east = new(x + a, low, z - b), farWest = new(x - a, low, z + b), farEast = new(x + a, low, z + b);
        Vector3 ridge = new(x, low + rise, z - b), farRidge = new(x, low + rise, z + b);
        Face([east, farEast, farRidge, ridge], new(1, 1, 0), roof, Surfaces.Tiles);
        Face([west, farWest, farRidge, ridge], new(-1, 1, 0), roof, Surfaces.Tiles);
        Face([west, east, ridge], new(0, 0, -1), wall, Surfaces.Render);
        Face([farWest, farEast, farRidge], new(0, 0, 1), wall, Surfaces.Render);
    }

    /// <summary>An ordinary house with windows, doors and a roof to stand on.</summary>
    public void House(float x, float z, float width, float depth, float low, float high, string facade, Colour wall, Colour? roof = null, bool hasShops = false)
    {
        float a = width / 2, b = depth / 2;
        // Only x and z of the placed corners are kept, so the walls stand upright even where the
        // site leans.
        Vector2[] corners = [Flat(x - a, z - b), Flat(x + a, z - b), Flat(x + a, z + b), Flat(x - a, z + b)];
        var form = low > 1 ? BuildingForm.Shaft : BuildingForm.Slab;
        // Heights are handed over in world terms: with ground 6 and low 0 the first two are 5 and
        // 6, the first always a metre below low. The two lists hold one entry for each of the four
        // walls.
        var house = new Building(
            corners, form, ground + Math.Min(low, low - 1), ground + low, ground + high, 0, facade, wall, roof ?? wall,
            [WallUse.Street, WallUse.Street, WallUse.Street, WallUse.Street], new bool[4], hasShops);
        new BuildingModeller(sketch, signs).AddBody(house);
        new BuildingTrimmer(sketch, signs).Trim(house);
    }

    /// <summary>A ship: pointed ahead, full behind. With the keel up it makes a good roof.</summary>
    public void Hull(float width, float depth, float low, float high, Colour colour, Colour deck, bool isKeelUp = false)
    {
        const int sections = 24;
        var ribs = Ribs();
        var before = new Vector3[ribs.Count];
        var here = new Vector3[ribs.Count];
        for (int i = 0; i <= sections; i++)
        {
            float along = i / (float)sections;
            // The stern has 0.74 of the full width and reaches all of it at 0.3 of the length.
            // From 0.55 the bow narrows: at 0.75 about 0.86 is left. The minimum of 0.02 keeps the
            // last ring from shrinking to a line.
            float fullness = 0.74f + 0.26f * Math.Min(1, along / 0.3f), bow = along < 0.55f ? 1 : Math.Max(0.02f, 1 - MathF.Pow((along - 0.55f) / 0.45f, 2.4f));
            // Over the last 0.14 of the length the keel draws towards the deck, until a quarter of
            // the height is left. The deck itself stays level.
            float half = width / 2 * fullness * bow, tall = (high - low) * (along < 0.86f ? 1 : 1 - 0.75f * MathF.Pow((along - 0.86f) / 0.14f, 2));
            for (int k = 0; k < ribs.Count; k++)
                here[k] = new(half * ribs[k].X, isKeelUp ? low + tall * ribs[k].Y : high - tall * ribs[k].Y, (along - 0.5f) * depth);
            for (int k = 1; k < ribs.Count && i > 0; k++)
            {
                // Seen from the middle of the deck, every plank looks outwards.
                var outwards = (before[k - 1] + before[k] + here[k] + here[k - 1]) / 4;
                // The direction is measured from a point on the centreline 0.1 m beyond the deck.
                // Its z is dropped, so a plank's place along the ship does not count.
                outwards = new(outwards.X, outwards.Y - (isKeelUp ? low - 0.1f : high + 0.1f), 0);
                Face([before[k - 1], before[k], here[k], here[k - 1]], outwards, isKeelUp && k % 2 == 0 ? colour.Darker(0.8f) : colour);
            }
            // The first and last ribs are the two edges of the deck, which rests on the order that
            // Ribs gives. With the keel up this side stays open.
            if (i > 0 && !isKeelUp) Face([before[0], here[0], here[^1], before[^1]], Vector3.UnitY, deck);
            if (i == 0) Face(here, -Vector3.UnitZ, colour.Darker(0.9f));
            // This comes last, because the planks and the deck still need the ring before.
            here.CopyTo(before, 0);
        }
    }

    public void SetSolid(bool isSolid) => sketch.IsSolid = isSolid;

    private static Vector3 Up => Vector3.UnitY;

    private Vector3 At(float x, float y, float z) => Vector3.Transform(new(x, y, z), frame);

    private Vector2 Flat(float x, float z)
    {
        var point = At(x, 0, z);
        return new(point.X, point.Z);
    }

    /// <summary>Half a ship's section and its mirror image: share of the width, share of the height from the deck.</summary>
    private static List<Vector2> Ribs()
    {
        Vector2[] half = [new(1, 0), new(0.99f, 0.2f), new(0.93f, 0.42f), new(0.8f, 0.62f), new(0.58f, 0.79f), new(0.3f, 0.9f), new(0.05f, 0.94f), new(0.05f, 1)];
        var ribs = new List<Vector2>(half);
        // The mirror image is added backwards, so the sixteen points run in one line from the
        // right edge of the deck round the keel to the left edge.
        for (int i = half.Length - 1; i >= 0; i--) ribs.Add(new(-half[i].X, half[i].Y));
        return ribs;
    }
}
