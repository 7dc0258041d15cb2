using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Ids;

/// <summary>Numbers all things in the world that others can act upon.</summary>
public interface IRuntimeGeneratorID : IGeneratorID, IBean;
