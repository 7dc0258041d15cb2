namespace Halyard.Game.Mission.Common;

/// <summary>Tells of a thing with one plain collider whether its model is as solid.</summary>
public interface ISolid
{
    /// <summary>Whether it is made of rails or bars, between which one hits whoever stands behind it.</summary>
    bool HasGaps { get; }
}
