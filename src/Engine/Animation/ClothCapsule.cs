using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Animation;

/// <summary>A round body that cloth lies on, between two points that follow the picture and not the physics.</summary>
/// <param name="From">One end's object; the offset is in its space.</param>
/// <param name="To">The other end's object.</param>
/// <param name="Radius">In metres.</param>
public readonly record struct ClothCapsule(SceneObject From, Vector3 FromOffset, SceneObject To, Vector3 ToOffset, float Radius);
