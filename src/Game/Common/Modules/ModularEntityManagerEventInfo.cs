/*
 * Carries the entity that Connect passes on to its modules.
 */
namespace Halyard.Game.Common.Modules;

public readonly record struct ModularEntityManagerEventInfo<T>(T Entity);
