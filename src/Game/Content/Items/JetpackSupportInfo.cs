/*
 * Adds an engine sound to the settings shared by worn flying aids.
 */
namespace Halyard.Game.Content;

public sealed class JetpackSupportInfo : SupportItemInfo
{
    public Key<SoundInfo> EngineSound { get; init; }
}
