using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Location.Ambient;

/// <summary>A position of occasional sounds.</summary>
public sealed class SoundPlace : Component
{
    public required string Sound { get; init; }
}
