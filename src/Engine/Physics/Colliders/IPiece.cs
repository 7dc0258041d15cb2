namespace Halyard.Engine.Physics;

/// <summary>A shape in the solver that knows whose it is.</summary>
internal interface IPiece
{
    Collider Owner { get; }
}
