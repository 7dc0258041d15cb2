using Halyard.Engine.Objects;

namespace Halyard.Game.Common.Facts;

/// <summary>Somebody got a new body in the scene.</summary>
public readonly record struct ChangeNpcPresenterContainer(int Id, Transform Transform) : IFact;
