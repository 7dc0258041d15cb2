/*
 * Identifies the event for newly loaded parameters; it carries no values itself.
 */
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.RemoteConfig;

public abstract class OnLoadRemoteConfigEvent : BaseEvent;

public readonly record struct OnLoadRemoteConfigEventParameters;
