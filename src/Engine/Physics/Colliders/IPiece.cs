namespace Halyard.Engine.Physics;

/// <summary>A shape in the solver that knows its collider.</summary>
internal interface IPiece
{
    Collider Owner { get; }
}
