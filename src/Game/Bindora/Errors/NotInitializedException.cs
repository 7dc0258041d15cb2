/*
 * Thrown by GlobalContext.Instance while no world runs or no global context lives.
 */
namespace Halyard.Game.Bindora;

public sealed class NotInitializedException(string message, Exception? inner = null) : BindoraException(message, inner);
