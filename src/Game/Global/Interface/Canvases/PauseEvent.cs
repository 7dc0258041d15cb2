/*
 * Common base of the events for pausing and resuming a mission.
 */
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Interface.Canvases;

public abstract class PauseEvent : BaseEvent;
