namespace Halyard.Game.Content;

/// <summary>How large flames and the like are on a body.</summary>
public enum EffectSize { Default = 0, Medium = 10, Large = 20, Huge = 30 }
