using System.Numerics;
using Halyard.City.Blocks;

namespace Halyard.City.Look.Houses;

/// <summary>Places ridges, chimneys, vents and aerials on a pitched roof.</summary>
internal readonly struct PitchedRoofTrimmer(Trimming house, List<RoofFace> faces)
{
    /// <summary>Height in metres above the eaves from which on the next house shows a wall behind a chimney.</summary>
    private const float LeastChimney = 1.5f;

    private readonly Building building = house.Building;

    public void Trim()
    {
        house.Sketch.IsSolid = true;
        AddRidges();
        house.Sketch.IsSolid = false;
        for (int i = 0; i < building.Corners.Length; i++)
        {
            var wall = new HouseWall(building, i);
            if (wall.Rooms == 0) continue;
            new RoofWindows(house, wall, faces).Add();
            if (house.Style.Has(Feature.Chimneys)) AddChimneys(wall);
            if (house.Style.Has(Feature.Stacks) && building.Gables[i] && wall.Rooms > 3 && house.Chance(0.3f))
                ThingsAt(wall.Frame.At(wall.Frame.Length * 0.3f, 0, -2))?.Stack();
            if (house.Style.Has(Feature.Vents) && !building.Gables[i])
                for (int room = 1; room < wall.Rooms - 1; room += 3) ThingsAt(wall.Frame.At(wall.MiddleOf(room), 0, -5.5f))?.Cowl();
        }
        foreach (var face in faces)
            if (face.IsLevel) FurnishLeads(face);
    }

    /// <summary>A drawing frame for things on the roof. Their foot is sunk a little, since the roof slopes.</summary>
    private RoofThings? ThingsAt(Vector3 place)
        => RoofShape.HeightAt(faces, place) is { } height ? new RoofThings(house, place with { Y = height - 0.3f }, 0) : null;

    /// <summary>Places the skylight on the flat top of a deep house.</summary>
    private void FurnishLeads(RoofFace leads)
    {
        const float room = 1.7f;
        var middle = Vector3.Zero;
        foreach (var corner in leads.Corners) middle += corner / leads.Corners.Length;
        bool fits = true;
        for (int i = 0; i < leads.Corners.Length; i++)
        {
            var edge = Vector3.Normalize(leads.Corners[(i + 1) % leads.Corners.Length] - leads.Corners[i]);
            fits &= Vector3.Cross(edge, middle - leads.Corners[i]).Length() > room;
        }
        if (fits) new RoofThings(house, middle, building.FrameOf(building.LongestWall()).Turn).Lantern();
        else if (house.Style.Has(Feature.Chimneys) && !building.StandsAlone) ThingsAt(middle)?.Cowl();
    }

    /// <summary>Places chimneys in party walls, two where these are deep; under a hipped roof behind every wall but the front.</summary>
    private void AddChimneys(HouseWall wall)
    {
        bool isGable = building.Gables[wall.Index], isHipped = building.StandsAlone && !building.Gables.Contains(true);
        if (wall.Rooms < 2 || !isGable && (!isHipped || wall.Use == WallUse.Street) || !house.Chance(0.7f)) return;
        // Where the next house is taller it would stand before that one's windows.
        if (wall.Use == WallUse.Party && wall.HiddenUpTo > building.Top + LeastChimney) return;
        float length = wall.Frame.Length, inwards = isGable ? 0.5f : 2.3f;
        if (wall.Rooms < 4 || !isGable) AddChimney(wall.Frame, length * house.Between(0.35f, 0.65f), inwards, house.Random.Next(2, 4));
        else
            foreach (float share in (ReadOnlySpan<float>)[0.3f, 0.7f]) AddChimney(wall.Frame, length * share, inwards, house.Random.Next(3, 6));
    }

    /// <summary>Adds caps on every edge above the eaves. Two slopes share an edge, so each checks whether an earlier one had it.</summary>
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
                if (Math.Max(from.Y, to.Y) < building.Top + 0.2f || HasEdge(k, from, to)) continue;
                Bodies.Beam(house.Sketch, Surfaces.Paint, colour.Light, from, to, thick, thick);
            }
        }
    }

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

    private void AddChimney(WallFrame frame, float at, float inwards, int pots)
    {
        const float thick = 0.6f, cap = 0.16f, potStep = 0.42f;
        if (RoofShape.HeightAt(faces, frame.At(at, 0, -inwards)) is not { } roof) return;
        float half = pots * potStep / 2 + 0.08f, top = roof + half * RoofShape.Pitch + house.Between(1, 1.7f);
        bool isRendered = house.Style.Roof == Surfaces.Slates && !house.Style.Has(Feature.Porch);
        var (surface, colour) = isRendered ? (house.Style.Plain, building.Wall) : (Surfaces.Brick, Paints.Brick);
        var foot = frame.At(at, roof - 1, -inwards);
        house.Sketch.IsSolid = true;
        house.Sketch.Box(surface, colour.Light, foot, new(2 * half, top - foot.Y, thick), frame.Turn);
        house.Sketch.Box(Surfaces.Paint, Paints.Stone.Light, foot with { Y = top - cap }, new(2 * half + cap, cap + 0.02f, thick + cap), frame.Turn);
        for (int i = 0; i < pots; i++) new RoofThings(house, frame.At(at + (i - (pots - 1) / 2f) * potStep, top, -inwards), 0).ChimneyPot();
        house.Sketch.IsSolid = false;
        if (house.Chance(0.2f)) new RoofThings(house, frame.At(at + half + 0.05f, top - 0.8f, -inwards), house.Between(0, 360)).Aerial();
    }
}
