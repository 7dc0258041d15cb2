namespace Halyard.Game.Content;

/// <summary>Condition under which the shop shows an item.</summary>
public enum DisplayType { DontShow = -1, ShowAlways = 0, ShowOnlyIfPurchased = 1, ShowOnRequest = 2 }
