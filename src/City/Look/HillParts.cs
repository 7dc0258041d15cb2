using Halyard.Engine.Objects;

namespace Halyard.City.Look;

/// <summary>The objects of the stolen hill.</summary>
/// <param name="Ropes">From its mooring rings down to the shore.</param>
/// <param name="Knot">Their upper ends while they are tied to the tennis net.</param>
/// <param name="Complaints">Things that its residents put up as long as nobody answers.</param>
/// <param name="Park">Things of the public park.</param>
public sealed record HillParts(SceneObject Ground, SceneObject Ropes, SceneObject Knot, SceneObject Complaints, SceneObject Park);
