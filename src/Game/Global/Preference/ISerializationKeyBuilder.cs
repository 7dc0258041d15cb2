using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Preference;

/// <summary>Builds the keys of saved values in the file.</summary>
public interface ISerializationKeyBuilder : IBean
{
    /// <summary>The key of the list of all names.</summary>
    string GetSerializationPostfix();

    string BuildKey(string name);
}
