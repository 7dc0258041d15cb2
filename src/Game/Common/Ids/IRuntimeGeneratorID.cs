using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Ids;

/// <summary>Generates the ids of all things in the world that others can act upon.</summary>
public interface IRuntimeGeneratorID : IGeneratorID, IBean;
