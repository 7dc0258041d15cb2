using Halyard.Game.Mission.Activity.Places;

namespace Halyard.Game.Mission.Activity;

/// <summary>A place of a mini-game: a cash machine, a treadmill.</summary>
public interface IAdditionalActivityObject : IActivityObject;
