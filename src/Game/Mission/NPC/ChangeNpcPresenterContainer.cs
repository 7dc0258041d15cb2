using Halyard.Engine.Objects;
using Halyard.Game.Common.Facts;

namespace Halyard.Game.Mission.NPC;

/// <summary>Somebody got a new body in the scene.</summary>
public readonly record struct ChangeNpcPresenterContainer(int Id, Transform Transform) : IFact;
