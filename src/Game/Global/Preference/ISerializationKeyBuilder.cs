using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Preference;

/// <summary>Under which names saved values stand in the file.</summary>
public interface ISerializationKeyBuilder : IBean
{
    /// <summary>The name of the list of all names.</summary>
    string GetSerializationPostfix();

    string BuildKey(string name);
}
