using Halyard.Game.Common.Saving;

namespace Halyard.Game.Content;

/// <summary>The bodies that the player can choose for the hero.</summary>
[SavedAs("body")]
public enum PersType { None = -1, Default = 0, First = 1, Second = 2, Third = 3, Forth = 4, Fifth = 5 }
