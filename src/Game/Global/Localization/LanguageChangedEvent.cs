using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Localization;

/// <summary>Raised when the language has changed.</summary>
public abstract class LanguageChangedEvent : BaseEvent;
