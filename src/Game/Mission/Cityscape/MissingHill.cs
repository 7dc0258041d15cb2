using Halyard.City.Plan;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Cityscape;

public enum HillState { Gone, Adrift, Moored }

/// <summary>The top of Crown Hill in its present state: gone, adrift over the sea, or moored there for good.</summary>
public sealed class MissingHill(SceneObject hill, SceneObject ropes) : Component
{
    /// <summary>Height above the sea, in metres.</summary>
    public const float Height = 250;

    /// <summary>Says after which quests it appears and is moored.</summary>
    public required AloftPlan Plan { get; init; }

    public required HillState State
    {
        get;
        set => (field, hill.IsActive, ropes.IsActive) = (value, value != HillState.Gone, value == HillState.Moored);
    }
}
