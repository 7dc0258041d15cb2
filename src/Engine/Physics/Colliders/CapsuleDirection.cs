namespace Halyard.Engine.Physics;

/// <summary>The long axis of a capsule.</summary>
public enum CapsuleDirection { X = 0, Y = 1, Z = 2 }
