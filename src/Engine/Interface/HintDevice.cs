namespace Halyard.Engine.Interface;

/// <summary>What the player held last, and so whose keys are named in hints.</summary>
public enum HintDevice { Keyboard, Gamepad, Touch }
