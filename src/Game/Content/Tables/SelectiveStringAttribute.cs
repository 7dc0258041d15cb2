namespace Halyard.Game.Content.Tables;

/// <summary>The text is a key out of one of these lists; see <see cref="KeyLists"/>. For the names of records use <see cref="Key{T}"/>.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Parameter)]
public sealed class SelectiveStringAttribute(params string[] validTagsContainerName) : Attribute
{
    public IReadOnlyList<string> ValidTagsContainerName { get; } = validTagsContainerName;
}
