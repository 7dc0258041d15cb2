using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.Engine.Picture;

/// <summary>Draws instances of one small model that move in each frame: rubble, splinters, cartridge cases.</summary>
public sealed class PiecesRenderer : Renderer
{
    public required Model Model { get; init; }

    /// <summary>The first <see cref="Count"/> are drawn.</summary>
    public required Piece[] Pieces { get; set; }

    public int Count { get; set; }

    /// <param name="Place">In the world.</param>
    /// <param name="Moved">Metres since the last frame.</param>
    /// <param name="Tint">Multiplies the model's colours.</param>
    public readonly record struct Piece(Matrix4x4 Place, Vector3 Moved, Vector4 Tint);
}
