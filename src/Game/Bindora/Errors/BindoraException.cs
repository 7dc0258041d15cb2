/*
 * Base of the container's errors, so one catch covers the derived ones too.
 */
namespace Halyard.Game.Bindora;

public class BindoraException(string message, Exception? inner = null) : Exception(message, inner);
