using System.Numerics;

namespace Halyard.Game.Launch.Previews;

/// <summary>A named viewpoint.</summary>
internal sealed record Outlook(string Name, Vector3 Place, Vector3 To, float FieldOfView = 50);
