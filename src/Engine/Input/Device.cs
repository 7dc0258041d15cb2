/*
 * Names the input kind used last; mouse buttons and wheel count as Keyboard.
 */
namespace Halyard.Engine.Input;

public enum Device : byte { Keyboard, Gamepad, Touch }
