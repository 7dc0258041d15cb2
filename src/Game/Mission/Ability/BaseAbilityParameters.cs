using Halyard.Game.Content;

namespace Halyard.Game.Mission.Ability;

/// <summary>Base of the settings of the abilities. Each controller reads only its own kind.</summary>
[Database("ability-parameters", "AbilityParameters")]
public class BaseAbilityParameters : ContentInfo;
