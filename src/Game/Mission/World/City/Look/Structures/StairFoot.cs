using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.World.City.Look.Structures;

/// <summary>Marks where straight stairs begin, looking up them.</summary>
internal sealed class StairFoot(Vector3 head) : Component
{
    /// <summary>Where they end, in the world.</summary>
    public Vector3 Head => head;
}
