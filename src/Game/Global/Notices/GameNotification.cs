namespace Halyard.Game.Global.Notices;

/// <summary>Stays on the screen as long as something runs. Name and text are keys.</summary>
public readonly record struct GameNotification(int Id, string Icon, string Name, string Text, string TimerText);
