namespace Halyard.Game.Content;

/// <summary>Size of effects such as flames on a body.</summary>
public enum EffectSize { Default = 0, Medium = 10, Large = 20, Huge = 30 }
