using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Cityscape;

public enum HillState { Gone, Adrift, Moored }

/// <summary>The top of Crown Hill in its present state: gone, adrift over the sea, or moored there for good.</summary>
public sealed class MissingHill(SceneObject hill, SceneObject ropes) : Component
{
    /// <summary>Height above the sea, in metres.</summary>
    public const float Height = 250;

    /// <summary>The place where one comes up, from the middle of its plateau.</summary>
    public static readonly Vector3 Arrival = new(-5, 0, -32);

    public required HillState State
    {
        get;
        set => (field, hill.IsActive, ropes.IsActive) = (value, value != HillState.Gone, value == HillState.Moored);
    }
}
