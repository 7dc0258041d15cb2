using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.World.Ambient;

/// <summary>Something is heard here now and then.</summary>
public sealed class SoundPlace : Component
{
    public required string Sound { get; init; }
}
