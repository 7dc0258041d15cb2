using Halyard.Game.Bindora;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Crowd;

/// <summary>People in the street.</summary>
public interface IPedestrianManager : IBean, ICheckID;
