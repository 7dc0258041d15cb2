/*
 * Control.State yields the first that applies: Disabled, Pressed, Focused, else Rest.
 */
namespace Halyard.Engine.Interface;

public enum ControlState { Rest, Focused, Pressed, Disabled }
