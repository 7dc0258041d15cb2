using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.World.Ambient;

/// <summary>A position of occasional sounds.</summary>
public sealed class SoundPlace : Component
{
    public required string Sound { get; init; }
}
