/*
 * Turns the line of a road above or below the ground into plates and beams in a mesh sketch. Add
 * keeps the road in two fields and walks its line piece by piece, from point i to point i + 1,
 * giving each piece to the builder for a tunnel, railway, pier or bridge, and setting pillars at
 * intervals. The builders place things through At, in metres beside the middle and above the deck,
 * so neighbouring pieces share a cross-section and meet. They switch the sketch's IsSolid on for
 * some surfaces and must switch it off again, because the setting outlives the piece.
 */
using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Mission.World.City.Land;
using Halyard.Game.Mission.World.City.Paths;
using Halyard.Game.Mission.World.City.Plan;
using Halyard.Game.Mission.World.City.Streets;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>Bridges, viaducts, piers, the metro's stilts and tunnels.</summary>
internal sealed class DeckModeller(MeshSketch sketch, IReadOnlyList<Vector2> stations, Clearways ways)
{
    /// <summary>
    /// Metres, except PillarSpacing, which is added to an index and so counts points of the line.
    /// Thickness is how far the body of a deck hangs below its surface.
    /// </summary>
    private const float ParapetHeight = 1, ParapetWidth = 0.3f, Thickness = 1.2f, PillarSpacing = 5, TunnelHeight = 5.6f;

    private static readonly Vector4 Asphalt = GroundCover.Road.Tint.Light, Concrete = Colour.Parse("#cfc9bb").Light, Planks = Colour.Parse("#b08f66").Light;
    private static readonly Vector4 Lilac = Colour.Parse("#7a4fb5").Light, PaleLilac = Colour.Parse("#b9aecb").Light, RailSteel = Colour.Parse("#d9d4e0").Light;
    private static readonly Vector4 White = Colour.Parse("#f6f4ee").Light, DarkTiles = Colour.Parse("#8f9aa0").Light;

    /// <summary>
    /// Add sets this and aside before anything else runs; the other methods read them without a
    /// check, so they work only during a call of Add, one road at a time.
    /// </summary>
    private RoadDeck deck = null!;
    private Vector3[] aside = [];

    public void Add(RoadDeck road)
    {
        deck = road;
        aside = road.Aside;
        // The first two points get no pillars, and the next try waits for this index.
        int nextPillars = 2;
        for (int i = 0; i < road.Line.Length - 1; i++)
        {
            // The order decides: a railway in a tunnel is built as a tunnel, not as a viaduct.
            if (road.IsTunnel) AddTunnel(i);
            else if (road.IsRail) AddRailway(i);
            else if (road.IsPier) AddPier(i);
            else AddBridge(i);
            // A failed try leaves nextPillars alone, so the next point is tried at once. If 7
            // fails and 8 succeeds, the next try is at 13.
            if (!road.IsTunnel && i >= nextPillars && TryAddPillars(i)) nextPillars = i + (int)PillarSpacing;
        }
    }

    /// <summary>
    /// With a pavement the parapet takes up the pavement's outer 0.3 m. Without one it stands
    /// outside the road and doesn't narrow it: a half width of 4 gives an edge at 4.3 and an inner
    /// face at 4.
    /// </summary>
    private float Edge => deck.HalfWidth + deck.Pavement + (deck.Pavement > 0 ? 0 : ParapetWidth);

    /// <summary>A band along one piece of the road, from one distance beside its middle to another.</summary>
    private void AddBand(string surface, Vector4 colour, int i, float from, float to, float height, Vector3 towards)
        => sketch.Plate(surface, colour, [At(i, from, height), At(i + 1, from, height), At(i + 1, to, height), At(i, to, height)], towards);

    /// <summary>
    /// Only the sign of looks counts for the direction: 1 faces along aside, -1 against it. It
    /// doesn't follow from right, since a wall right of the middle may face either way.
    /// </summary>
    private void AddSide(string surface, Vector4 colour, int i, float right, float low, float high, float looks)
        => sketch.Plate(surface, colour, [At(i, right, low), At(i, right, high), At(i + 1, right, high), At(i + 1, right, low)], aside[i] * looks);

    /// <summary>
    /// Negative values of right lie on the other side of the middle. Callers ask for i + 1 too, so
    /// aside needs an entry for every point of the line.
    /// </summary>
    private Vector3 At(int i, float right, float height) => deck.Line[i] + aside[i] * right + new Vector3(0, height, 0);

    private void AddBridge(int i)
    {
        float road = deck.HalfWidth, edge = Edge, kerb = FootWays.KerbHeight;
        sketch.IsSolid = true;
        AddBand(Surfaces.Asphalt, Asphalt, i, -road, road, 0, Vector3.UnitY);
        // Multiplying by side mirrors the distances, which also reverses the order of the corners;
        // the direction handed over with each plate stays explicit for that reason.
        foreach (int side in (int[])[-1, 1])
        {
            if (deck.Pavement > 0)
            {
                AddBand(Surfaces.Paving, GroundCover.Pavement.Tint.Light, i, side * road, side * edge, kerb, Vector3.UnitY);
                // The kerb's face looks towards the road, hence -side.
                AddSide(Surfaces.Masonry, Concrete, i, side * road, 0, kerb, -side);
            }
            AddParapet(i, side, edge, Concrete);
        }
        sketch.IsSolid = false;
        AddBody(i, edge, Concrete);
    }

    /// <summary>The two sides and the underside.</summary>
    private void AddBody(int i, float edge, Vector4 colour)
    {
        AddSide(Surfaces.Masonry, colour, i, edge, -Thickness, 0, 1);
        AddSide(Surfaces.Masonry, colour, i, -edge, -Thickness, 0, -1);
        AddBand(Surfaces.Masonry, colour, i, -edge, edge, -Thickness, -Vector3.UnitY);
    }

    private void AddParapet(int i, int side, float edge, Vector4 colour)
    {
        float inner = side * (edge - ParapetWidth), outer = side * edge;
        // The gap is as long as the whole piece, even if the crossing way touches only part of it.
        if (IsInJunction(i, (inner + outer) / 2, ParapetWidth)) return;
        AddSide(Surfaces.Paint, colour, i, outer, 0, ParapetHeight, side);
        AddSide(Surfaces.Paint, colour, i, inner, 0, ParapetHeight, -side);
        AddBand(Surfaces.Paint, colour, i, inner, outer, ParapetHeight, Vector3.UnitY);
    }

    /// <summary>Whether cars or people cross a line beside the middle of the road.</summary>
    private bool IsInJunction(int i, float right, float thickness) => ways.AreBlockedBy(At(i, right, 0), At(i + 1, right, 0), thickness, ParapetHeight);

    private void AddPier(int i)
    {
        float edge = deck.HalfWidth;
        (sketch.IsSolid, sketch.MadeOf) = (true, Substance.Wood);
        AddBand(Surfaces.Earth, Planks, i, -edge, edge, 0, Vector3.UnitY);
        (sketch.IsSolid, sketch.MadeOf) = (false, null);
        // The underside lies only 0.3 m down, as a pier has no body of the usual thickness.
        AddBand(Surfaces.Earth, Planks, i, -edge, edge, -0.3f, -Vector3.UnitY);
        foreach (int side in (int[])[-1, 1])
        {
            AddSide(Surfaces.Earth, Planks, i, side * edge, -0.3f, 0, side);
            foreach (float height in (float[])[0.5f, 1])
                Bodies.Beam(sketch, Surfaces.Paint, White, At(i, side * (edge - 0.1f), height), At(i + 1, side * (edge - 0.1f), height), 0.08f, 0.08f);
            // One post at the near end is enough, because the following piece begins with its own.
            Bodies.Beam(sketch, Surfaces.Paint, White, At(i, side * (edge - 0.1f), 0), At(i, side * (edge - 0.1f), 1.05f), 0.12f, 0.12f);
        }
    }

    private void AddRailway(int i)
    {
        float edge = deck.HalfWidth;
        sketch.IsSolid = true;
        AddBand(Surfaces.Paving, PaleLilac, i, -edge, edge, 0, Vector3.UnitY);
        sketch.IsSolid = false;
        AddBody(i, edge, PaleLilac);
        foreach (int side in (int[])[-1, 1])
        {
            // The bands stand 2 cm outside the body, so the two faces don't lie in one plane and
            // flicker.
            AddSide(Surfaces.Paint, Lilac, i, side * (edge + 0.02f), -Thickness * 0.75f, 0.5f, side);
            AddSide(Surfaces.Paint, Lilac, i, side * (edge - 0.15f), 0, 0.5f, -side);
            AddBand(Surfaces.Paint, Lilac, i, side * (edge - 0.15f), side * (edge + 0.02f), 0.5f, Vector3.UnitY);
        }
        // Two tracks, each with its rails 1.4 m apart, centred 1.65 m left and right of the
        // middle.
        foreach (float rail in (float[])[-2.35f, -0.95f, 0.95f, 2.35f]) AddBand(Surfaces.Metal, RailSteel, i, rail - 0.06f, rail + 0.06f, 0.08f, Vector3.UnitY);
        // Measured on the map, without height, from the start of the piece only. Pieces starting
        // within 27 m of a station get platforms, so a straight line has them for about 54 m.
        if (stations.Any(station => Vector2.Distance(station, new(deck.Line[i].X, deck.Line[i].Z)) < 27)) AddPlatforms(i, edge);
    }

    /// <summary>On both sides, under a roof on posts.</summary>
    private void AddPlatforms(int i, float edge)
    {
        const float width = 3, height = 1, roof = 4.4f;
        foreach (int side in (int[])[-1, 1])
        {
            // The platform begins where the deck ends and widens the viaduct by 3 m on each side;
            // the roof reaches 0.6 m further in, over the track side.
            float inner = side * edge, outer = side * (edge + width);
            sketch.IsSolid = true;
            AddBand(Surfaces.Paving, White, i, inner, outer, height, Vector3.UnitY);
            AddSide(Surfaces.Paint, PaleLilac, i, inner, 0, height, -side);
            AddSide(Surfaces.Paint, Lilac, i, outer, -0.4f, height + 1.1f, side);
            AddSide(Surfaces.Paint, White, i, outer - side * 0.1f, height, height + 1.1f, -side);
            sketch.IsSolid = false;
            AddBand(Surfaces.Paint, PaleLilac, i, inner, outer, -0.4f, -Vector3.UnitY);
            AddBand(Surfaces.Paint, White, i, inner - side * 0.6f, outer + side * 0.3f, roof, -Vector3.UnitY);
            AddBand(Surfaces.Paint, Lilac, i, inner - side * 0.6f, outer + side * 0.3f, roof + 0.2f, Vector3.UnitY);
            AddSide(Surfaces.Paint, White, i, inner - side * 0.6f, roof, roof + 0.2f, -side);
            AddSide(Surfaces.Paint, White, i, outer + side * 0.3f, roof, roof + 0.2f, side);
            Bodies.Beam(sketch, Surfaces.Paint, Lilac, At(i, outer - side * 0.5f, height), At(i, outer - side * 0.5f, roof), 0.2f, 0.2f);
        }
    }

    /// <summary>False where they would stand in a street.</summary>
    private bool TryAddPillars(int i)
    {
        // Height of the foot relative to the deck, 1.5 m below the floor so that uneven ground
        // doesn't bare it. With the deck 6 m above the floor it is -7.5.
        float foot = deck.Floor[i] - deck.Line[i].Y - 1.5f;
        // A deck less than 3 m above the floor needs no pillars. This still counts as success, so
        // the caller waits the full spacing before it looks again.
        if (foot > -4.5f) return true;
        var colour = deck.IsRail ? PaleLilac : deck.IsPier ? Planks : Concrete;
        float thick = deck.IsPier ? 0.4f : 1.5f, beside = deck.IsPier ? deck.HalfWidth - 0.4f : deck.HalfWidth * 0.72f;
        bool standsInStreet = deck.IsRail && deck.Floor[i] > 0.2f;
        // Over a street the metro stands on its pavements.
        if (standsInStreet) beside = 10.6f;
        // Both sides are tested before either is built, otherwise a blocked second side would
        // leave a lone pillar. The height tested ends 2.4 m below the deck: for a foot at -7.5 it
        // is 5.1 m.
        foreach (int side in (int[])[-1, 1])
            if (ways.AreBlockedBy(At(i, side * beside, foot), At(i, side * beside, foot), thick, -foot - 2 * Thickness)) return false;
        sketch.IsSolid = true;
        foreach (int side in (int[])[-1, 1])
            Bodies.Beam(sketch, deck.IsPier ? Surfaces.Earth : Surfaces.Masonry, colour, At(i, side * beside, foot), At(i, side * beside, -Thickness * 0.9f), thick, thick);
        sketch.IsSolid = false;
        // A crossbeam joins the two pillars and reaches 0.7 m past each, so it grows with beside
        // where the metro straddles a street.
        if (!deck.IsPier)
            Bodies.Beam(sketch, Surfaces.Masonry, colour, At(i, -beside - 0.7f, -Thickness - 0.6f), At(i, beside + 0.7f, -Thickness - 0.6f), 1.3f, 1.3f);
        return true;
    }

    private void AddTunnel(int i)
    {
        float road = deck.HalfWidth, wall = road + RoadDeck.WallWidth;
        // The lower cover of the two ends decides for the whole piece: 7 m and 9 m count as 7.
        // Where it is too little for a roof, the road runs in an open cutting.
        float cover = Math.Min(deck.Land[i] - deck.Line[i].Y, deck.Land[i + 1] - deck.Line[i + 1].Y);
        bool hasRoof = cover >= RoadDeck.TunnelCover;
        sketch.IsSolid = true;
        // The floor reaches below the walls to their outer faces, with a roof or without.
        AddBand(Surfaces.Asphalt, Asphalt, i, -wall, wall, 0, Vector3.UnitY);
        if (hasRoof)
        {
            AddBand(Surfaces.Paint, White, i, -road, road, TunnelHeight, -Vector3.UnitY);
            AddSide(Surfaces.Render, DarkTiles, i, road, 0, TunnelHeight, -1);
            AddSide(Surfaces.Render, DarkTiles, i, -road, 0, TunnelHeight, 1);
            // Hangs 5 cm below the ceiling to stay clear of its plane.
            AddBand(Surfaces.Lamplight, new(1, 0.82f, 0.5f, 1), i, -0.25f, 0.25f, TunnelHeight - 0.05f, -Vector3.UnitY);
        }
        else AddRetainingWalls(i, road, wall);
        sketch.IsSolid = false;
        // A mouth is where this piece and the one before differ in having a roof. Before the first
        // piece there counts as open, so a line that starts under a roof gets a portal at point 0.
        // The test must stay the same as for hasRoof.
        bool isPortal = hasRoof != (i > 0 && Math.Min(deck.Land[i - 1] - deck.Line[i - 1].Y, deck.Land[i] - deck.Line[i].Y) >= RoadDeck.TunnelCover);
        if (isPortal) AddPortal(i, wall, hasRoof ? -1 : 1);
    }

    /// <summary>They grow with the ground on either side and stand a little above it.</summary>
    private void AddRetainingWalls(int i, float road, float wall)
    {
        // Heights belong to points, so the tops of neighbouring pieces meet. Ground 2 m above the
        // road gives a wall of 2.8 m; ground below the road counts as 0 and gives 0.8 m.
        float here = Math.Max(deck.Land[i] - deck.Line[i].Y, 0) + 0.8f, next = Math.Max(deck.Land[i + 1] - deck.Line[i + 1].Y, 0) + 0.8f;
        foreach (int side in (int[])[-1, 1])
        {
            if (IsInJunction(i, side * (road + wall) / 2, wall - road)) continue;
            sketch.Plate(Surfaces.Masonry, Concrete,
                [At(i, side * road, 0), At(i, side * road, here), At(i + 1, side * road, next), At(i + 1, side * road, 0)], -aside[i] * side);
            // The outer face starts 3 m below the top, not at the road, as the rest would be
            // buried.
            sketch.Plate(Surfaces.Masonry, Concrete,
                [At(i, side * wall, here - 3), At(i, side * wall, here), At(i + 1, side * wall, next), At(i + 1, side * wall, next - 3)], aside[i] * side);
            sketch.Plate(Surfaces.Paint, White,
                [At(i, side * road, here), At(i + 1, side * road, next), At(i + 1, side * wall, next), At(i, side * wall, here)], Vector3.UnitY);
        }
    }

    /// <summary>The face of the hill above the mouth.</summary>
    private void AddPortal(int i, float wall, int looks)
    {
        // Point i belongs to the roofed piece at either kind of mouth, so the ground here is at
        // least TunnelCover above the road. The 0.8 m matches the retaining walls, whose tops meet
        // this edge.
        float high = deck.Land[i] - deck.Line[i].Y + 0.8f;
        var ahead = Vector3.Cross(aside[i], Vector3.UnitY) * looks;
        sketch.Plate(Surfaces.Masonry, Concrete,
            [At(i, -wall, TunnelHeight), At(i, -wall, high), At(i, wall, high), At(i, wall, TunnelHeight)], ahead);
        // The same face once more, looking the other way, so it is seen from both sides.
        sketch.Plate(Surfaces.Masonry, Concrete,
            [At(i, -wall, TunnelHeight), At(i, -wall, high), At(i, wall, high), At(i, wall, TunnelHeight)], -ahead);
    }
}
