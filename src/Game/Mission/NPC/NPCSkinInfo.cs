/*
 * Adds no members to ContentInfo; only its type and Database attribute distinguish it.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC;

[Database("people-skins", "NPCSkinName")]
public sealed class NPCSkinInfo : ContentInfo;
