using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Location.Water;

/// <summary>Knows where water is. Bodies are asked about by the place of their feet.</summary>
public interface IWaterManager : IBean
{
    WaterInteractionType GetWaterInteractionType(Vector3 position);

    /// <param name="position">Of the feet.</param>
    /// <param name="waterHeight">Of the surface there; 0 where there is no water.</param>
    WaterInteractionType GetWaterInteractionType(Vector3 position, out float waterHeight);

    WaterInteractionType GetNpcWaterInteractionType(Vector3 position);

    bool IsInWater(Vector3 position);

    /// <param name="position">Of any point.</param>
    /// <param name="deepValue">Height of the surface there; 0 where there is no water.</param>
    bool IsInWater(Vector3 position, out float deepValue);

    void AddBounds(WaterBounds bounds);

    /// <param name="position">Of the feet.</param>
    /// <param name="waterHeight">At which the feet of the swimming player are; 0 where there is no water.</param>
    bool GetWaterLevelWithSwimOffset(Vector3 position, out float waterHeight);

    /// <summary>The depth of the feet at which the player can still climb out, in metres.</summary>
    float GetOutOffset();

    /// <summary>The depth of the feet from which on the player is under water, in metres.</summary>
    float GetDivingOffset();

    /// <summary>Minus the metres to where a way leaves the water; 0 outside it.</summary>
    float GetWaterPointDistanceToSurface(Vector3 position, Vector3 direction);

    /// <summary>Starts a wake or spray that goes along with a boat until it is stopped.</summary>
    void PlayWaterVFX(WaterEffectType effectType, Transform parent, Vector3 velocity);

    void EmitWaterVFX(WaterEffectType effectType, Transform parent, Vector3 velocity);

    void StopWaterVFX(WaterEffectType effectType, Transform parent);

    /// <summary>Switches on how the picture looks to somebody under water.</summary>
    void ToggleUnderwaterEffect(bool status);
}
