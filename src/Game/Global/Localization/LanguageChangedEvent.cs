using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Localization;

/// <summary>All texts are in another language now.</summary>
public abstract class LanguageChangedEvent : BaseEvent;
