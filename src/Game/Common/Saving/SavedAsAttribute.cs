namespace Halyard.Game.Common.Saving;

/// <summary>Allows a class in saved games, under a short name that stays when the class is renamed or moved.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum, Inherited = false)]
public sealed class SavedAsAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
