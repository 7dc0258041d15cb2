/*
 * Adds no fields to ContentInfo; guns and hazard zones name their effect by a typed key to it.
 */
namespace Halyard.Game.Content;

[Database("status-effects", "StatusEffect")]
public sealed class StatusEffectInfo : ContentInfo;
