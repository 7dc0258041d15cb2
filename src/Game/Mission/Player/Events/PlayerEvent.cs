/*
 * Names the kinds of event that concern the hero. The classes are abstract and empty, so they
 * serve only as type arguments that choose an event when it is raised or listened to, and the data
 * travels separately in PlayerEventParameters.
 */
using Halyard.Game.Common.Events;

namespace Halyard.Game.Mission.Player.Events;

/// <summary>
/// VitalDisplay.Listen accepts only types derived from this, so a new event must inherit it to
/// reach the displays.
/// </summary>
public abstract class PlayerEvent : BaseEvent;

/// <summary>Raised when the hero got another presenter, or the same one was set up anew.</summary>
public abstract class PlayerPresenterChangeEvent : PlayerEvent;

public abstract class PlayerHPChangeEvent : PlayerEvent;

public abstract class PlayerStaminaChangeEvent : PlayerEvent;

public abstract class PlayerBreathChangeEvent : PlayerEvent;

public abstract class PlayerArmorChangeEvent : PlayerEvent;

public abstract class PlayerHitEvent : PlayerEvent;

public abstract class PlayerDieEvent : PlayerEvent;

public abstract class PlayerResurrectEvent : PlayerEvent;

public abstract class PlayerArrestEvent : PlayerEvent;

public abstract class PlayerExitJailEvent : PlayerEvent;

public abstract class PlayerInteractVehicleEvent : PlayerEvent;

public abstract class PlayerLevelUpEvent : PlayerEvent;

public abstract class PlayerAddExpEvent : PlayerEvent;
