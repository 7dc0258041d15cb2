/*
 * Adds no fields to ContentInfo; weapon families point to it through a typed key.
 */
namespace Halyard.Game.Content;

[Database("weapon-mod-lines", "ModsCompositions")]
public sealed class ModsComposition : ContentInfo;
