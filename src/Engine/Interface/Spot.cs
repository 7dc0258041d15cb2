namespace Halyard.Engine.Interface;

/// <summary>Nine places to hold on to.</summary>
public enum Spot { UpperLeft, Upper, UpperRight, Left, Middle, Right, LowerLeft, Lower, LowerRight }
