using Halyard.City.Look;
using Halyard.City.Plan;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>States of the stolen hill, in the order of the story. Held means that its ropes are tied to a tennis net.</summary>
public enum HillState { Gone, Adrift, Held, Moored, Park }

/// <summary>The top of Crown Hill in its present state.</summary>
public sealed class MissingHill(HillParts parts) : Component
{
    /// <summary>Height above the sea, in metres.</summary>
    public const float Height = 250;

    /// <summary>Says after which quests it changes.</summary>
    public required AloftPlan Plan { get; init; }

    public required HillState State
    {
        get;
        set
        {
            field = value;
            parts.Ground.IsActive = value != HillState.Gone;
            parts.Ropes.IsActive = value >= HillState.Held;
            parts.Knot.IsActive = value == HillState.Held;
            parts.Complaints.IsActive = value is not (HillState.Gone or HillState.Park);
            parts.Park.IsActive = value == HillState.Park;
        }
    }
}
