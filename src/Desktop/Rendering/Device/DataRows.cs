using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Device;

/// <summary>
/// Layout of the frame's data, which C# writes into a <see cref="DataStream"/> and shaders read with <c>dataAt</c>: the offset of each value in its
/// entry, and the size of the entry. Every shader has these constants under the same names. A transform takes three values.
/// </summary>
internal static class DataRows
{
    /// <summary>
    /// A drawn part: its transform now and in the last picture, the indices of its joints, look and morph targets, and its tint. A wire has its radius
    /// below 0 in place of the last index.
    /// </summary>
    public const int PartPlace = 0, PartPlaceBefore = 3, PartLinks = 6, PartTint = 7, PartSize = 8;

    /// <summary>A joint of a skeleton.</summary>
    public const int JointPlace = 0, JointPlaceBefore = 3, JointSize = 6;

    /// <summary>
    /// A renderer's own colours and numbers. State is freeze, heat, progress and glow; offsets shift running pictures, and say how many dents there are and in
    /// which parts; the edge is a rim light's colour and strength; the home gives a car its number; a dent takes two values.
    /// </summary>
    public const int LookFirstPaint = 0, LookSecondPaint = 1, LookState = 2, LookShield = 3, LookHits = 4, LookOffsets = 7, LookEdge = 8, LookHome = 9,
        LookDents = 10, LookSize = LookDents + 2 * LookNames.MostDents;

    /// <summary>A lamp: position and reach, colour and cosine of its cone, direction and shadow map.</summary>
    public const int LampPlace = 0, LampColour = 1, LampAim = 2, LampSize = 3;

    /// <summary>A decal: its box, the matrix into the box, its colour.</summary>
    public const int DecalBox = 0, DecalToBox = 3, DecalColour = 6, DecalSize = 7;

    /// <summary>A sprite: its middle, half its sides, its colour, and the piece of the picture as left, top, width and height.</summary>
    public const int SpriteMiddle = 0, SpriteRight = 1, SpriteUp = 2, SpriteColour = 3, SpritePiece = 4, SpriteSize = 5;

    /// <summary>A point of a ribbon: position and width, colour, distance from the start and normal.</summary>
    public const int PointPlace = 0, PointColour = 1, PointMore = 2, PointSize = 3;
}
