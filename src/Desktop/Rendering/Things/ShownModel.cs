using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>Render data of a model: its meshes, their rest transforms, and the bounding sphere.</summary>
internal sealed class ShownModel
{
    /// <summary>Factor on the bounding sphere for moving limbs and open doors.</summary>
    private const float RoomToMove = 1.35f;

    /// <summary>Number of values for the palette swaps of one colour variant, four in each.</summary>
    private const int OutfitSize = Outfit.MostSwaps / 4;

    /// <summary>Number of cells in the palette. One number holds both cells of a swap, as <c>surface.vert</c> reads it; 0 changes nothing.</summary>
    private const int Cells = 512;

    /// <summary>Thickness in metres up to which a thing can be a wire, and how high its sag may be as a part of its length.</summary>
    private const float WireThickness = 0.05f, WireSag = 0.04f;

    private readonly Vector4[] outfits;

    public ShownModel(Model model, Matrix4x4[] rest, ShownPart[] parts)
    {
        (Model, Parts, Rest) = (model, parts, rest);
        Centre = model.Bounds.Centre;
        Radius = model.Bounds.Size.Length() / 2 * (model.Nodes.Length > 1 ? RoomToMove : 1);
        foreach (var way in model.Ways)
            foreach (var stop in way.Stops) Radius = Math.Max(Radius, Vector3.Distance(stop.Position, Centre) + 1);
        foreach (var part in parts)
            foreach (var level in part.Levels) ShapeCount = Math.Max(ShapeCount, level.Stored.Mesh.Shapes.Length);
        outfits = Pack(model.Outfits);
        var size = model.Bounds.Size;
        if (ShapeCount == 0 && size.Z < WireThickness && size.Y > size.Z && size.Y < size.X * WireSag) WireRadius = size.Z / 2;
    }

    public Model Model { get; }
    public ShownPart[] Parts { get; }
    public Matrix4x4[] Rest { get; }
    public Vector3 Centre { get; }
    public float Radius { get; }

    /// <summary>
    /// Radius in metres of a wire that hangs along its x axis, 0 for all else. Where pictures are smoothed, it is never drawn thinner than a pixel, but paler.
    /// </summary>
    public float WireRadius { get; }

    public Skin? Skin => Model.Joined?.Skin ?? Model.Skin;

    /// <summary>Largest number of morph targets of any mesh.</summary>
    public int ShapeCount { get; }

    public ReadOnlySpan<Vector4> OutfitAt(int number) => outfits.AsSpan((int)((uint)number % Model.Outfits.Length) * OutfitSize, OutfitSize);

    private static Vector4[] Pack(Outfit[] all)
    {
        var packed = new Vector4[all.Length * OutfitSize];
        for (int i = 0; i < all.Length; i++)
        {
            var swaps = all[i].Swaps;
            for (int k = 0; k < swaps.Length; k++) packed[i * OutfitSize + k / 4][k % 4] = swaps[k].From * Cells + swaps[k].To;
        }
        return packed;
    }
}
