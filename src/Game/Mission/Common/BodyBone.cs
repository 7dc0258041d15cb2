using Halyard.Engine.Animation;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Common;

/// <summary>One bone of one body.</summary>
public sealed record BodyBone(HumanBone BoneType, Transform Transform);
