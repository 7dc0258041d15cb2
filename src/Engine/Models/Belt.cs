using Halyard.Engine.Picture;

namespace Halyard.Engine.Models;

/// <summary>Which texture offset of the renderer scrolls a material, as the belts of a tank do.</summary>
public enum Belt
{
    None,

    /// <summary>Scrolled by <see cref="LookNames.PictureOffset"/>.</summary>
    First,

    /// <summary>Scrolled by <see cref="LookNames.SecondPictureOffset"/>.</summary>
    Second,
}
