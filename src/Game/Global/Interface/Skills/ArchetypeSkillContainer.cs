using Halyard.Game.Content;

namespace Halyard.Game.Global.Interface.Skills;

/// <summary>The skills of a category need a hero form.</summary>
public readonly record struct ArchetypeSkillContainer(string ArchetypeName, ShopCategory Category);
