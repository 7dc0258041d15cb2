/*
 * Collects what is drawn for one camera, reusable because Clear empties View and Overlays in
 * place.
 */
using Halyard.Desktop.Rendering.Passes;
using Halyard.Desktop.Rendering.Things;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering;

/// <summary>Everything that one camera sees in this frame.</summary>
internal sealed class EyePicture(Overlays overlays)
{
    public Eye Eye { get; set; } = null!;
    public Camera Camera { get; set; }
    public View View { get; } = new();
    public Overlays Overlays { get; } = overlays;
    public ViewData Data;

    /// <summary>
    /// Eye is null afterwards, while Camera and Data keep their old values.
    /// </summary>
    public void Clear()
    {
        Eye = null!;
        View.Clear();
        Overlays.Clear();
    }
}
