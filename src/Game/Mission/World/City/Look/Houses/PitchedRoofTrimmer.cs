/*
 * Adds the small things to a pitched roof whose faces are already worked out. Trim caps the edges
 * first, then goes round the walls and lets the house's style, the kind of wall and chance decide
 * on windows, chimneys, stacks and vents. Whatever stands on the roof asks RoofShape for the
 * height at its spot and is left out where there is none.
 */
using System.Numerics;
using Halyard.Game.Mission.World.City.Blocks;

namespace Halyard.Game.Mission.World.City.Look.Houses;

/// <summary>Ridges, chimneys, vents and aerials.</summary>
internal readonly struct PitchedRoofTrimmer(Trimming house, List<RoofFace> faces)
{
    private readonly Building building = house.Building;

    public void Trim()
    {
        AddRidges();
        int chimneys = 0;
        for (int i = 0; i < building.Corners.Length; i++)
        {
            var wall = new HouseWall(building, i);
            if (wall.Rooms == 0) continue;
            new RoofWindows(house, wall, faces).Add();
            // Gables qualify, and so do walls of a detached house that don't face the street. One
            // room is too narrow.
            bool hasFlue = wall.Rooms > 1 && (building.Gables[i] || building.StandsAlone && wall.Use != WallUse.Street);
            // The odds stay at 0.85 until a chimney really stands, then fall to 0.4. TryAddChimney
            // comes last because it builds.
            if (house.Style.Has(Feature.Chimneys) && hasFlue && house.Chance(chimneys == 0 ? 0.85f : 0.4f) && TryAddChimney(wall)) chimneys++;
            if (house.Style.Has(Feature.Stacks) && building.Gables[i] && wall.Rooms > 3 && house.Chance(0.3f))
                AddOnRoof(wall.Frame.At(wall.Frame.Length * 0.3f, 0, -2), isStack: true);
            // Every third room, never the first or last: a wall of 8 rooms gets vents over rooms 1
            // and 4.
            if (house.Style.Has(Feature.Vents) && !building.Gables[i])
                for (int room = 1; room < wall.Rooms - 1; room += 3) AddOnRoof(wall.Frame.At(wall.MiddleOf(room), 0, -5.5f), isStack: false);
        }
    }

    private void AddOnRoof(Vector3 above, bool isStack)
    {
        if (RoofShape.HeightAt(faces, above) is not { } height) return;
        // Sunk 0.3 m into the roof, so no gap shows on the downhill side.
        var things = new RoofThings(house, above with { Y = height - 0.3f }, 0);
        if (isStack) things.Stack();
        else things.Cowl();
    }

    /// <summary>Caps on every edge above the eaves. Two slopes share an edge, so each looks whether an earlier one had it.</summary>
    private void AddRidges()
    {
        const float thick = 0.17f;
        var colour = house.Style.Roof == Surfaces.Slates && !building.StandsAlone ? Paints.Zinc : building.Tint.Darker(0.85f);
        for (int k = 0; k < faces.Count; k++)
        {
            var corners = faces[k].Corners;
            for (int i = 0; i < corners.Length && !faces[k].IsGable; i++)
            {
                Vector3 from = corners[i], to = corners[(i + 1) % corners.Length];
                // Edges along the eaves lie at building.Top and are skipped; one raised end is
                // enough for a cap.
                if (Math.Max(from.Y, to.Y) < building.Top + 0.2f || HasEdge(k, from, to)) continue;
                Bodies.Beam(house.Sketch, Surfaces.Paint, colour.Light, from, to, thick, thick);
            }
        }
    }

    /// <summary>
    /// Two corners of one earlier face near the ends mean a shared edge, whichever way round it
    /// runs. The 0.1 m absorbs rounding.
    /// </summary>
    private bool HasEdge(int before, Vector3 from, Vector3 to)
    {
        for (int k = 0; k < before; k++)
        {
            int ends = 0;
            foreach (var corner in faces[k].Corners)
                if (Vector3.Distance(corner, from) < 0.1f || Vector3.Distance(corner, to) < 0.1f) ends++;
            if (ends > 1) return true;
        }
        return false;
    }

    private bool TryAddChimney(HouseWall wall)
    {
        const float half = 0.7f, thick = 0.6f, cap = 0.16f, potStep = 0.42f;
        var frame = wall.Frame;
        // On a gable the stack's outer face is 0.15 m behind the wall, elsewhere 2 m.
        float at = frame.Length * house.Between(0.35f, 0.65f), inwards = (building.Gables[wall.Index] ? 0.15f : 2) + thick / 2;
        if (RoofShape.HeightAt(faces, frame.At(at, 0, -inwards)) is not { } roof) return false;
        float top = roof + house.Between(1.2f, 1.9f);
        bool isRendered = house.Style.Roof == Surfaces.Slates && !house.Style.Has(Feature.Porch);
        var (surface, colour) = isRendered ? (house.Style.Plain, building.Wall) : (Surfaces.Brick, Paints.Brick);
        // Starts 1 m below the roof, so the slope never bares its foot.
        var foot = frame.At(at, roof - 1, -inwards);
        house.Sketch.IsSolid = true;
        house.Sketch.Box(surface, colour.Light, foot, new(2 * half, top - foot.Y, thick), frame.Turn);
        house.Sketch.IsSolid = false;
        // Overhangs by 8 cm all round and rises 2 cm above the shaft, which keeps their tops out
        // of one plane.
        house.Sketch.Box(Surfaces.Paint, Paints.Stone.Light, foot with { Y = top - cap }, new(2 * half + cap, cap + 0.02f, thick + cap), frame.Turn);
        for (int i = -1; i <= 1; i++) new RoofThings(house, frame.At(at + i * potStep, top, -inwards), 0).ChimneyPot();
        if (house.Chance(0.35f)) new RoofThings(house, frame.At(at + half + 0.05f, top - 0.8f, -inwards), house.Between(0, 360)).Aerial();
        return true;
    }
}
