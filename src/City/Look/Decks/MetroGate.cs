using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.City.Look.Decks;

/// <summary>A way into the metro. Its object stands on the threshold and looks out to the street.</summary>
public sealed class MetroGate : Component
{
    public required string Station { get; init; }

    /// <summary>Metres from side to side.</summary>
    public required float Width { get; init; }

    /// <summary>The ends of the free way through it, in its own space.</summary>
    public required (Vector3 Inside, Vector3 Outside) Way { get; init; }

    /// <summary>Solid bars across it, while active.</summary>
    public required SceneObject Grille { get; init; }
}
