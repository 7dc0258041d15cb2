/*
 * Gives weapon mods a content type of their own, with no fields beyond ContentInfo's.
 */
namespace Halyard.Game.Content;

[Database("weapon-mods", "Mods")]
public sealed class BaseMod : ContentInfo;
