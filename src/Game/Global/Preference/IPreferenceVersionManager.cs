using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Preference;

/// <summary>Whoever reads saved values waits for it, so that they have the form of this version of the game.</summary>
public interface IPreferenceVersionManager : IBean;
