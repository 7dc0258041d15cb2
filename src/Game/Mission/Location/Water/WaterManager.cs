/*
 * Answers where the player, other people and boats stand in relation to the water of the current
 * location. PostResolved subscribes to location loading, and Take then swaps the list of areas
 * that all the queries walk in order. Body states come from Classify, which compares the feet with
 * the surface height found by IsInWater. Boat effects pass through Describe, which fills a single
 * shared parameter object for the effect manager.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Effects.Kinds;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Location.Water;

[Singleton]
public sealed class WaterManager : Component, IWaterManager, IPostResolved
{
    private readonly List<WaterBounds> waterAreas = [];
    /// <summary>
    /// Shared by play, emit and stop: each call overwrites what the previous one set, so its
    /// contents hold only until the next call.
    /// </summary>
    private readonly BoatEffectsParentedVFXParameters parentedBoatVFXParameters = new();

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IUnderwaterVisualEffect underwaterVisualEffect = null!;
    /// <summary>
    /// Last status passed on. It starts as false, so a first request to switch off does nothing.
    /// </summary>
    private bool currentUnderwaterEffectStatus;

    /// <summary>Shares of a body's height that are under water when it begins to wade, to swim and to dive.</summary>
    public float WalkOffsetPercent { get; init; } = 0.2f;

    public float SwimOffsetPercent { get; init; } = 0.65f;

    public float UnderwaterOffsetPercent { get; init; } = 1.1f;

    /// <summary>Share of his height that may be under water when a swimmer climbs out.</summary>
    public float GetOutOffsetPercent { get; init; } = 0.9f;

    /// <summary>
    /// Classify tests the limits from shallow to deep, so they must not decrease; equal ones are
    /// allowed and merely leave out the state between them.
    /// </summary>
    public void PostResolved()
    {
        if (WalkOffsetPercent > SwimOffsetPercent || SwimOffsetPercent > UnderwaterOffsetPercent)
            throw new InvalidOperationException("WaterManager: incorrect offset parameters");
        loadSceneManager.OnLocation(location => Take(location.Find<WaterHelper>()));
    }

    public WaterInteractionType GetWaterInteractionType(Vector3 position) => GetWaterInteractionType(position, out _);

    public WaterInteractionType GetWaterInteractionType(Vector3 position, out float waterHeight)
        => Classify(position, playerManager.GetModelHeight(), out waterHeight);

    public WaterInteractionType GetNpcWaterInteractionType(Vector3 position) => Classify(position, Person.Height, out _);

    public bool IsInWater(Vector3 position) => IsInWater(position, out _);

    /// <summary>
    /// The out value is the world height of the surface, not a depth. Without water it is 0, which
    /// may also be a real height, so callers have to go by the result.
    /// </summary>
    public bool IsInWater(Vector3 position, out float deepValue)
    {
        foreach (var area in waterAreas)
            if (area.GetWaterInteraction(position, out deepValue)) return true;
        deepValue = 0;
        return false;
    }

    public void AddBounds(WaterBounds bounds) => waterAreas.Add(bounds);

    /// <summary>
    /// Gives the height of the feet at which wading turns into swimming. With the surface at 10 and
    /// a body of 2, that is 10 - 0.65 * 2 = 8.7.
    /// </summary>
    public bool GetWaterLevelWithSwimOffset(Vector3 position, out float waterHeight)
    {
        if (!IsInWater(position, out waterHeight)) return false;
        waterHeight -= SwimOffsetPercent * playerManager.GetModelHeight();
        return true;
    }

    public float GetOutOffset() => GetOutOffsetPercent * playerManager.GetModelHeight();

    public float GetDivingOffset() => UnderwaterOffsetPercent * playerManager.GetModelHeight();

    /// <summary>
    /// Uses the first area that contains the point. Outside all areas the answer is 0, so it does
    /// not tell by itself whether there is water.
    /// </summary>
    public float GetWaterPointDistanceToSurface(Vector3 position, Vector3 direction)
    {
        foreach (var area in waterAreas)
            if (area.ContainsWorldPoint(position)) return area.GetDistanceToSurface(position, direction);
        return 0;
    }

    public void PlayWaterVFX(WaterEffectType effectType, Transform parent, Vector3 velocity)
        => vfxManager.PlayEffect(Describe(effectType, parent, velocity));

    public void EmitWaterVFX(WaterEffectType effectType, Transform parent, Vector3 velocity)
        => vfxManager.EmitEffect(Describe(effectType, parent, velocity));

    public void StopWaterVFX(WaterEffectType effectType, Transform parent) => vfxManager.StopEffect(Describe(effectType, parent, Vector3.Zero));

    public void ToggleUnderwaterEffect(bool status)
    {
        if (status == currentUnderwaterEffectStatus) return;
        currentUnderwaterEffectStatus = status;
        underwaterVisualEffect.ToggleUnderwaterEffect(status);
    }

    /// <summary>
    /// Replaces the whole list, including areas that came through AddBounds; a location without
    /// water leaves it empty.
    /// </summary>
    public void Take(WaterHelper? location)
    {
        waterAreas.Clear();
        if (location != null) waterAreas.AddRange(location.Bounds);
    }

    private BoatEffectsParentedVFXParameters Describe(WaterEffectType effectType, Transform parent, Vector3 velocity)
    {
        string name = effectType switch
        {
            WaterEffectType.WaterTrail => VisualEffectType.BoatTrailEffect,
            WaterEffectType.WaterAerosol => VisualEffectType.BoatWaterSprayEffect,
            _ => VisualEffectType.None,
        };
        parentedBoatVFXParameters.Set(name, parent);
        parentedBoatVFXParameters.Set(velocity);
        return parentedBoatVFXParameters;
    }

    /// <summary>
    /// Sorts by how far the feet are below the surface, in shares of the body. With the surface at
    /// 10 and a body of 2 the limits are 9.6, 8.7 and 7.8: feet at 9 walk, at 8 swim and at 7.5 are
    /// underwater. A position exactly on a limit counts as the deeper state. The surface height is
    /// also returned when the water is too shallow to count.
    /// </summary>
    private WaterInteractionType Classify(Vector3 feet, float bodyHeight, out float waterHeight)
    {
        if (!IsInWater(feet, out waterHeight)) return WaterInteractionType.None;
        if (feet.Y > waterHeight - WalkOffsetPercent * bodyHeight) return WaterInteractionType.None;
        if (feet.Y > waterHeight - SwimOffsetPercent * bodyHeight) return WaterInteractionType.Walking;
        if (feet.Y > waterHeight - UnderwaterOffsetPercent * bodyHeight) return WaterInteractionType.Swimming;
        return WaterInteractionType.Underwater;
    }
}
