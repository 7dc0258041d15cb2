using Halyard.Game.Content;

namespace Halyard.Game.Global.Interface.Skills;

/// <summary>A category whose skills need a certain form of the hero.</summary>
public readonly record struct ArchetypeSkillContainer(string ArchetypeName, ShopCategory Category);
