using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Picture;

/// <summary>The subject of a camera, which must stay in sight, with its bounding sphere.</summary>
public readonly record struct Followed(SceneObject Object, Vector3 Centre, float Radius);
