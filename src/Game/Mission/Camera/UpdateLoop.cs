namespace Halyard.Game.Mission.Camera;

/// <summary>Phase of the frame in which a camera is updated.</summary>
public enum UpdateLoop
{
    Frame = 0,

    /// <summary>Once a frame, also in a pause.</summary>
    UnscaledFrame = 2,
}
