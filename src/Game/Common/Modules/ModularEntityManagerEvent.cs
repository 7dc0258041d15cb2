/*
 * Types by which a manager announces that it gained or lost an entity; Connect listens for both.
 */
using Halyard.Game.Common.Events;

namespace Halyard.Game.Common.Modules;

public abstract class ModularEntityManagerEvent : BaseEvent;

public abstract class EntityControlAddedEvent : ModularEntityManagerEvent;

public abstract class EntityControlRemovedEvent : ModularEntityManagerEvent;
