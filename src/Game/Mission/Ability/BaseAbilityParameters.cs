using Halyard.Game.Content;

namespace Halyard.Game.Mission.Ability;

/// <summary>The base of the abilities' settings. Each controller reads only its own kind.</summary>
[Database("ability-parameters", "AbilityParameters")]
public class BaseAbilityParameters : ContentInfo;
