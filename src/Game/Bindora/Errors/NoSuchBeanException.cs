/*
 * Thrown by PrototypePools when no prepared template holds the wanted bean type.
 */
namespace Halyard.Game.Bindora;

public sealed class NoSuchBeanException(string message, Exception? inner = null) : BindoraException(message, inner);
