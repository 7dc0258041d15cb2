namespace Halyard.Game.Content.Tables;

/// <summary>Limits a string to the keys of some lists; see <see cref="KeyLists"/>. For the names of records use <see cref="Key{T}"/>.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Parameter)]
public sealed class SelectiveStringAttribute(params string[] validTagsContainerName) : Attribute
{
    public IReadOnlyList<string> ValidTagsContainerName { get; } = validTagsContainerName;
}
