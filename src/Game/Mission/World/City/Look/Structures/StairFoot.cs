using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.World.City.Look.Structures;

/// <summary>Marks where straight stairs begin, looking up them.</summary>
internal sealed class StairFoot(float rise) : Component
{
    /// <summary>Metres to their head.</summary>
    public float Rise => rise;
}
