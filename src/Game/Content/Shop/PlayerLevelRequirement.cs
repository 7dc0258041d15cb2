/*
 * Carries the hero level that a condition asks for; creation must set it.
 */
namespace Halyard.Game.Content;

public sealed class PlayerLevelRequirement : SpecialRequirement
{
    public required int RequiredLevel { get; init; }
}
