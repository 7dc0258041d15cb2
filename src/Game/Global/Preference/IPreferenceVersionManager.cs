using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Preference;

/// <summary>Migrates saved games. Beans that read saved values wait for it.</summary>
public interface IPreferenceVersionManager : IBean;
