namespace Halyard.Game.Global.Effects;

/// <summary>Thrown when an effect gets parameters of the wrong class.</summary>
public sealed class WrongVFXParametersException(Type refusing) : VFXException($"Wrong parameters for VFX: {refusing.FullName}")
{
    /// <summary>Casts parameters to the class that an effect needs.</summary>
    internal static T Expect<T>(VFXParameters parameters, object refusing) where T : VFXParameters
        => parameters as T ?? throw new WrongVFXParametersException(refusing.GetType());
}
