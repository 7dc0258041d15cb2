using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>
/// Builds a pitched roof over any straight-walled outline. Every wall with eaves raises a plane inwards, and the lowest plane is the roof. That holds
/// for convex outlines, so an L is covered by its two wings, which overlap: seen together they have the right valley.
/// </summary>
internal static class RoofShape
{
    /// <summary>Slope of the roof: metres up per metre inwards.</summary>
    public const float Pitch = 0.62f;

    private const int MostWings = 3, PiecesOfGable = 12;

    /// <summary>A wall as a line with the side that the house lies on.</summary>
    private readonly record struct Wall(Vector2 At, Vector2 Inwards, bool IsGable)
    {
        public float Away(Vector2 point) => Vector2.Dot(point - At, Inwards);
    }

    private readonly record struct Corner(Vector2 At, Wall Wall);

    private sealed record Wing(List<Vector2> Area, List<Wall> Eaves)
    {
        /// <summary>Distance from the eaves to a point on the lowest plane above it.</summary>
        public float InwardsAt(Vector2 point, float most)
        {
            float inwards = Eaves.Count == 0 ? 0 : most;
            foreach (var wall in Eaves) inwards = Math.Min(inwards, wall.Away(point));
            return inwards;
        }
    }

    public static List<RoofFace> Over(Building building)
    {
        var faces = new List<RoofFace>();
        if (building.RoofHeight <= 0) return faces;
        var corners = building.Corners;
        var outline = new List<Corner>();
        for (int i = 0; i < corners.Length; i++)
        {
            var along = Vector2.Normalize(corners[(i + 1) % corners.Length] - corners[i]);
            outline.Add(new(corners[i], new(corners[i], -Lines.Right(along), building.Gables[i])));
        }
        var outlines = new List<List<Corner>>();
        DivideIntoWings(outline, 0, outlines);
        var wings = outlines.ConvertAll(wing => new Wing(
            wing.ConvertAll(corner => corner.At), [.. wing.Select(corner => corner.Wall).Where(wall => !wall.IsGable).Distinct()]));

        float most = building.RoofHeight / Pitch;
        for (int i = 0; i < wings.Count; i++) AddSlopes(wings[i], building.Top + 0.02f * i, most, faces);
        for (int i = 0; i < corners.Length; i++)
            if (building.Gables[i]) AddGable(corners[i], corners[(i + 1) % corners.Length], building.Top, wings, most, faces);
        return faces;
    }

    /// <summary>The height of the roof at a position; null beside it.</summary>
    public static float? HeightAt(List<RoofFace> faces, Vector3 place)
    {
        var point = new Vector2(place.X, place.Z);
        float? highest = null;
        foreach (var face in faces)
            for (int i = 2; i < face.Corners.Length && !face.IsGable; i++)
            {
                Vector3 first = face.Corners[0], one = face.Corners[i - 1] - first, other = face.Corners[i] - first;
                Vector2 flatOne = new(one.X, one.Z), flatOther = new(other.X, other.Z), off = point - new Vector2(first.X, first.Z);
                float size = Lines.Cross(flatOne, flatOther), u = Lines.Cross(off, flatOther) / size, v = Lines.Cross(flatOne, off) / size;
                if (u >= 0 && v >= 0 && u + v <= 1) highest = Math.Max(highest ?? float.MinValue, first.Y + u * one.Y + v * other.Y);
            }
        return highest;
    }

    /// <summary>Adds the sloping faces. Where two wings share a slope, one lies a finger above the other; the caller lifts them apart.</summary>
    private static void AddSlopes(Wing wing, float eavesHeight, float most, List<RoofFace> faces)
    {
        foreach (var wall in wing.Eaves)
        {
            var slope = Cut(wing.Area, point => most - wall.Away(point));
            foreach (var other in wing.Eaves)
                if (other != wall) slope = Cut(slope, point => other.Away(point) - wall.Away(point));
            AddFace(slope, point => eavesHeight + Math.Max(0, wall.Away(point)) * Pitch, wall.Inwards);
        }
        var top = wing.Area;
        foreach (var wall in wing.Eaves) top = Cut(top, point => wall.Away(point) - most);
        if (wing.Eaves.Count > 0) AddFace(top, _ => eavesHeight + most * Pitch, wing.Eaves[0].Inwards);

        void AddFace(List<Vector2> area, Func<Vector2, float> heightAt, Vector2 inwards)
        {
            DropShortEdges(area);
            if (area.Count > 2) faces.Add(new([.. area.Select(point => new Vector3(point.X, heightAt(point), point.Y))], Lines.Right(inwards), false));
        }
    }

    /// <summary>Adds the upright triangle that closes the roof towards a neighbour.</summary>
    private static void AddGable(Vector2 from, Vector2 to, float eavesHeight, List<Wing> wings, float most, List<RoofFace> faces)
    {
        var corners = new List<Vector3> { new(from.X, eavesHeight, from.Y), new(to.X, eavesHeight, to.Y) };
        // Where the gable of a longer wall is divided, it is high at the division, too.
        for (int i = PiecesOfGable; i >= 0; i--)
        {
            var point = Vector2.Lerp(from, to, i / (float)PiecesOfGable);
            float inwards = 0;
            foreach (var wing in wings)
                if (wing.Eaves.TrueForAll(wall => wall.Away(point) > -0.01f)) inwards = Math.Max(inwards, wing.InwardsAt(point, most));
            corners.Add(new(point.X, eavesHeight + inwards * Pitch, point.Y));
        }
        DropStraightCorners(corners);
        faces.Add(new([.. corners], Vector2.Normalize(to - from), true));
    }

    private static void DropStraightCorners(List<Vector3> gable)
    {
        for (int i = gable.Count - 1; i > 1 && gable.Count > 3; i--)
            if (Vector3.Cross(gable[i] - gable[i - 1], gable[(i + 1) % gable.Count] - gable[i]).Length() < 0.01f) gable.RemoveAt(i);
    }

    /// <summary>
    /// Splits a concave outline into convex wings: at an inward corner the house goes on behind either wall, and each way is a wing.
    /// </summary>
    private static void DivideIntoWings(List<Corner> outline, int depth, List<List<Corner>> wings)
    {
        int count = outline.Count, inward = -1;
        for (int i = 0; i < count && inward < 0; i++)
            if (outline[(i + count - 1) % count].Wall.Away(outline[(i + 1) % count].At) < -0.2f) inward = i;
        if (inward < 0 || depth > MostWings)
        {
            wings.Add(outline);
            return;
        }
        DivideIntoWings(CutOff(outline, outline[inward].Wall), depth + 1, wings);
        DivideIntoWings(CutOff(outline, outline[(inward + count - 1) % count].Wall), depth + 1, wings);
    }

    private static List<Corner> CutOff(List<Corner> outline, Wall by)
    {
        var kept = new List<Corner>();
        for (int i = 0; i < outline.Count; i++)
        {
            Corner from = outline[i], to = outline[(i + 1) % outline.Count];
            float at = by.Away(from.At) + 0.001f, next = by.Away(to.At) + 0.001f;
            if (at >= 0) kept.Add(from);
            if (at >= 0 != next >= 0) kept.Add(new(Vector2.Lerp(from.At, to.At, at / (at - next)), at >= 0 ? by : from.Wall));
        }
        // A wall that the cut left without length carries no roof.
        var whole = new List<Corner>();
        for (int i = 0; i < kept.Count; i++)
            if (Vector2.Distance(kept[i].At, kept[(i + 1) % kept.Count].At) > 0.05f) whole.Add(kept[i]);
        return whole;
    }

    /// <summary>Clips a polygon to the side where a linear function is not negative.</summary>
    public static List<Vector2> Cut(List<Vector2> area, Func<Vector2, float> value)
    {
        var kept = new List<Vector2>();
        for (int i = 0; i < area.Count; i++)
        {
            Vector2 from = area[i], to = area[(i + 1) % area.Count];
            float at = value(from), next = value(to);
            if (at >= 0) kept.Add(from);
            if (at >= 0 != next >= 0) kept.Add(Vector2.Lerp(from, to, at / (at - next)));
        }
        return kept;
    }

    private static void DropShortEdges(List<Vector2> area)
    {
        for (int i = area.Count - 1; i >= 0 && area.Count > 2; i--)
            if (Vector2.Distance(area[i], area[(i + 1) % area.Count]) <= 0.05f) area.RemoveAt(i);
    }
}
