using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>The paints of a model, for renderers that choose none: a colour each, with the roughness as its fourth number.</summary>
internal sealed record PaintColours(Vector4 First, Vector4 Second)
{
    public PaintColours(Material? first, Material? second) : this(Of(first), Of(second)) { }

    private static Vector4 Of(Material? paint) => paint == null ? default : paint.Colour with { W = paint.Roughness };
}
