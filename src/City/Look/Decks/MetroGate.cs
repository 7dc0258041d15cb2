using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.City.Look.Decks;

/// <summary>An entrance of the metro. Its object stands on the threshold and faces the street.</summary>
public sealed class MetroGate : Component
{
    public required string Station { get; init; }

    /// <summary>Width in metres.</summary>
    public required float Width { get; init; }

    /// <summary>Inner and outer end of the way through it, in local space.</summary>
    public required (Vector3 Inside, Vector3 Outside) Way { get; init; }

    /// <summary>The solid bars, active while the entrance is shut.</summary>
    public required SceneObject Grille { get; init; }
}
