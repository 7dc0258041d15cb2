using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Forms;

/// <summary>The robot on his feet.</summary>
public interface IDefaultTransformerActor : IPlayerActor;
