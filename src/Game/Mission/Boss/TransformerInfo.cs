/*
 * Declares a content type for the "transformers" table, adding no members to ContentInfo.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Boss;

[Database("transformers", "Transformer")]
public sealed class TransformerInfo : ContentInfo;
