using Halyard.Engine.Objects;
using Halyard.Game.Common.Facts;

namespace Halyard.Game.Mission.NPC;

/// <summary>A person got another presenter.</summary>
public readonly record struct ChangeNpcPresenterContainer(int Id, Transform Transform) : IFact;
