using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;

namespace Halyard.City.Look;

/// <summary>A map of a single structure: its model seen from above, cut open at a height so that no ceiling hides the floor.</summary>
public sealed class FloorPlan
{
    /// <summary>Upward part of the normal from which a face counts as floor and not as wall.</summary>
    private const float LeastUpward = 0.4f;

    /// <summary>Metres above the floor at which a face has the colour of houses; lower ones lie between it and the colour of pavements.</summary>
    private const float Tall = 2.5f;

    /// <summary>Width in metres of a wall that was cut.</summary>
    private const float WallWidth = 0.35f;

    /// <summary>How much more of its own colour a floor keeps than a house in the city.</summary>
    private const float OwnColour = 2;

    private readonly Face[] faces;
    private readonly List<(Vector2 From, Vector2 To)> walls = [];

    /// <param name="model">In the place's own space.</param>
    /// <param name="heightOf">Height of a point above the floor, which may lean.</param>
    /// <param name="cut">Metres above the floor from which everything is left out.</param>
    public FloorPlan(Model model, Func<Vector3, float> heightOf, float cut = float.PositiveInfinity)
    {
        var found = new List<Face>();
        foreach (var part in model.Parts) Read(part.Levels[0], model.Materials, heightOf, cut, found);
        faces = [.. found.OrderBy(face => face.Height)];
    }

    /// <summary>One corner after the other, as seen from above.</summary>
    private readonly record struct Face(Vector2 A, Vector2 B, Vector2 C, float Height, PaintColour Tint, string Surface);

    /// <summary>False where there is water all round.</summary>
    public bool IsOnLand { get; init; }

    public PaintColour BackgroundOf(MapInk ink) => IsOnLand ? ink.Grass : ink.Sea;

    /// <summary>Renders a square around a centre. Any thread may call it.</summary>
    public Image Paint(Vector2 middle, float halfSide, int side, MapInk ink)
    {
        using var canvas = new MapRaster(middle, halfSide, side, BackgroundOf(ink));
        PaintOn(canvas, ink);
        return new() { Name = "map", Width = side, Height = side, Pixels = canvas.Develop() };
    }

    internal void PaintOn(MapRaster canvas, MapInk ink)
    {
        foreach (var face in faces)
        {
            var colour = face.Surface switch
            {
                Surfaces.Water => ink.Sea,
                Surfaces.Grass => ink.Grass,
                _ => ink.Pavement.Towards(ink.House, Math.Clamp(face.Height / Tall, 0, 1)).Towards(face.Tint, ink.OwnColour * OwnColour),
            };
            canvas.Fill([face.A, face.B, face.C], colour);
        }
        foreach (var (from, to) in walls)
        {
            var (along, wall) = ((to - from).Unit() * (WallWidth / 2), ink.Landmark.Darker(0.8f));
            var aside = new Vector2(along.Y, -along.X);
            canvas.Fill([from - along - aside, from - along + aside, to + along + aside, to + along - aside], wall);
        }
    }

    private void Read(Mesh mesh, Material[] materials, Func<Vector3, float> heightOf, float cut, List<Face> found)
    {
        var vertices = mesh.PackedFrom(0, new Vertex[mesh.VertexCount]).ToArray();
        float[] heights = Array.ConvertAll(vertices, vertex => heightOf(vertex.Position));
        int[] indices = mesh.IndexSpan.ToArray();
        foreach (var part in mesh.Parts)
            for (int i = part.FirstIndex; i < part.FirstIndex + part.IndexCount; i += 3)
            {
                var (a, b, c) = (indices[i], indices[i + 1], indices[i + 2]);
                float top = Math.Max(heights[a], Math.Max(heights[b], heights[c])), bottom = Math.Min(heights[a], Math.Min(heights[b], heights[c]));
                if (MeshSketch.NormalOf([vertices[a].Position, vertices[b].Position, vertices[c].Position]).Y > LeastUpward && top < cut)
                {
                    var tint = PaintColour.OfLight(Numbers.UnpackShares(vertices[a].Colour));
                    found.Add(new(Above(a), Above(b), Above(c), (heights[a] + heights[b] + heights[c]) / 3, tint, materials[part.Material].Name));
                }
                else if (bottom < cut && top > cut) Cut(a, b, c);
            }

        Vector2 Above(int corner) => new(vertices[corner].Position.X, vertices[corner].Position.Z);

        void Cut(int a, int b, int c)
        {
            Span<Vector2> ends = stackalloc Vector2[3];
            int count = 0;
            foreach (var (from, to) in (ReadOnlySpan<(int, int)>)[(a, b), (b, c), (c, a)])
                if (heights[from] < cut != heights[to] < cut) ends[count++] = Vector2.Lerp(Above(from), Above(to), (cut - heights[from]) / (heights[to] - heights[from]));
            if (count == 2 && ends[0] != ends[1]) walls.Add((ends[0], ends[1]));
        }
    }
}
