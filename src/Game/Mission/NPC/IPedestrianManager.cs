using Halyard.Game.Bindora;
using Halyard.Game.Common.Dialing;

namespace Halyard.Game.Mission.NPC;

/// <summary>People in the street.</summary>
public interface IPedestrianManager : IBean, ICheckID;
