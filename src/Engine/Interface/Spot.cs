namespace Halyard.Engine.Interface;

/// <summary>The anchor point of an element in its parent.</summary>
public enum Spot { UpperLeft, Upper, UpperRight, Left, Middle, Right, LowerLeft, Lower, LowerRight }
