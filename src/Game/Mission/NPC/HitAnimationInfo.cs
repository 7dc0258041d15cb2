/*
 * Gives hit animations their own content type, with no members beyond ContentInfo's.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC;

[Database("hit-animations", "HitAnimation")]
public sealed class HitAnimationInfo : ContentInfo;
