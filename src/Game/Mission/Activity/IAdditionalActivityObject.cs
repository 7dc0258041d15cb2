using Halyard.Game.Mission.Activity.Places;

namespace Halyard.Game.Mission.Activity;

/// <summary>A place where a small game can be played: a cash machine, a treadmill.</summary>
public interface IAdditionalActivityObject : IActivityObject;
