using System.Numerics;

namespace Halyard.Game.Mission.Things.Props;

/// <summary>What has an engine that can push against things.</summary>
public interface IStraining
{
    /// <summary>Whether its engine pushes it toward a place, and does not move it.</summary>
    bool StrainsAgainst(Vector3 place);
}
