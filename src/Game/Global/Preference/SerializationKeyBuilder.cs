/*
 * Makes a key for the store by putting Prefix before a name; Postfix is the name of the list of
 * names.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Preference;

[Singleton]
public sealed class SerializationKeyBuilder : Component, ISerializationKeyBuilder
{
    public string Prefix { get; init; } = "";
    public string Postfix { get; init; } = "";

    public string GetSerializationPostfix() => Postfix;

    public string BuildKey(string name) => Prefix + name;
}
