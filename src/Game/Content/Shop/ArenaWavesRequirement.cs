/*
 * Carries the wave count that an arena condition asks for; creation must set it.
 */
namespace Halyard.Game.Content;

public sealed class ArenaWavesRequirement : SpecialRequirement
{
    public required int RequiredWavesCount { get; init; }
}
