namespace Halyard.Game.Global.Effects;

/// <summary>An effect was handed a record that doesn't tell what it needs to know.</summary>
public sealed class WrongVFXParametersException(Type refusing) : VFXException($"Wrong parameters for VFX: {refusing.FullName}")
{
    /// <summary>The record as the class that is needed.</summary>
    internal static T Expect<T>(VFXParameters parameters, object refusing) where T : VFXParameters
        => parameters as T ?? throw new WrongVFXParametersException(refusing.GetType());
}
