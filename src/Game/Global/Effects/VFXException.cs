/*
 * Base for errors in the use of effects, such as wrong parameters.
 */
namespace Halyard.Game.Global.Effects;

public class VFXException : Exception
{
    public VFXException() { }

    public VFXException(string message) : base(message) { }

    public VFXException(string message, Exception inner) : base(message, inner) { }
}
