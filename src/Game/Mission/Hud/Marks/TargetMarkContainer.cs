using System.Numerics;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Hud.Marks;

/// <summary>A target marker's data, which its manager shares with the HUD.</summary>
public sealed class TargetMarkContainer(int id, int targetID, Vector3 offset, TargetMarkInfo targetMarkInfo)
{
    /// <summary>Id of the mark and of its icon on the map.</summary>
    public int ID => id;

    public int TargetID => targetID;

    /// <summary>Offset from the target to the mark, in world space.</summary>
    public Vector3 Offset => offset;

    public TargetMarkInfo TargetMarkInfo => targetMarkInfo;

    public string MarkName => targetMarkInfo.GetName();

    /// <summary>
    /// Pixels from the lower left corner; z is the depth, or 0 for a mark that is held at the edge. One that shows a way keeps its negative depth there while
    /// it is behind the camera.
    /// </summary>
    public Vector3 ScreenPosition { get; set; }

    public int DistanceToPlayer { get; set; }

    public Vector3 WorldPosition { get; set; }

    public double LastUpdateTime { get; set; }

    /// <summary>Colour of the sign over somebody who is about to strike, has just done so, or covers himself, which is blue; null without one.</summary>
    public Dye? Alarm { get; set; }

    /// <summary>
    /// Seconds until his blow lands, by which that sign fills and then flashes: infinite as long as he only comes for it, and null for another attack.
    /// </summary>
    public float? BlowIn { get; set; }

    /// <summary>Whether its owner would be in the picture, but is left out of it, since he stands in its way.</summary>
    public bool IsOwnerGone { get; set; }

    /// <summary>Health from 0 to 1.</summary>
    public float HealthPercent { get; set; }
}
