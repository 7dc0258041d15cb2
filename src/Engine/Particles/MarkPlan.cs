using System.Numerics;
using Halyard.Engine.Content;
using Halyard.Engine.Models;

namespace Halyard.Engine.Particles;

/// <summary>A decal that an effect leaves on the ground for a while.</summary>
/// <param name="Image">None for a soft round spot.</param>
/// <param name="Size">Metres across.</param>
/// <param name="Seconds">Until it has faded.</param>
/// <param name="Colour">At first.</param>
public sealed record MarkPlan(Image? Image, float Size, float Seconds, Vector4 Colour)
{
    public static MarkPlan Read(DataValue data, ImageFinder images) => new(
        data.Find("image") is { } image ? images(image, ImageUse.Colour) : null,
        data.Get("size").Number(), data.Get("seconds").Number(), EmitterPlan.ReadColour(data.Get("colour")));
}
