using Halyard.Engine.Picture;

namespace Halyard.Engine.Models;

/// <summary>Which number of the renderer makes the pictures of a material run, as the belts of a tank do.</summary>
public enum Belt
{
    None,

    /// <summary><see cref="LookNames.PictureOffset"/>.</summary>
    First,

    /// <summary><see cref="LookNames.SecondPictureOffset"/>.</summary>
    Second,
}
