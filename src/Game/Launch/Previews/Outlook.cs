using System.Numerics;

namespace Halyard.Game.Launch.Previews;

/// <summary>A place to look from, and what one looks at.</summary>
internal sealed record Outlook(string Name, Vector3 Place, Vector3 To, float FieldOfView = 50);
