using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>Head, tail and brake lights. The beam on the road is on when the street lamps are.</summary>
public sealed class CarLights
{
    /// <summary>Height above the head lights from which the road is lit, in metres. From their own height light only grazes it.</summary>
    private const float BeamRise = 0.9f;

    /// <summary>
    /// The full beam of the hero's car: the strength compared with that of others, the reach and the height above the head lights in metres, and the angles of its
    /// cone and downwards in degrees. At 90 km/h he has to see the road for two seconds ahead. Only he has one, since each costs time all over the ground it lights.
    /// </summary>
    private const float FullStrength = 32, FullReach = 80, FullRise = 1.9f, FullCone = 88, FullPitch = 14;

    /// <summary>Reach of other beams in metres, and the angles of their cone and downwards in degrees.</summary>
    private const float Reach = 40, Cone = 60, Pitch = 5;

    /// <summary>Angle by which a machine in the air looks for the ground, in degrees, and how far, in metres.</summary>
    private const float SearchPitch = 28, SearchReach = 90;

    /// <summary>Strength of the lit glasses while somebody drives. Their own would not stand out below street lamps.</summary>
    private const float DrivingGlow = 2;

    private static readonly Vector3 Beam = new(170, 156, 124), FullBeam = new Vector3(170, 160, 136) * FullStrength, BrakeGlow = new(1.6f, 0.06f, 0.03f);

    private readonly ModelRenderer renderer;
    private readonly Lamp? beam;
    private readonly Lamp? brakeLamp;

    /// <summary>Null for a beam that has no other strength.</summary>
    private readonly float? headHeight;

    /// <param name="isOverhead">It shines on what lies below it.</param>
    public CarLights(ModelRenderer renderer, ModelParts parts, bool isOverhead = false)
    {
        this.renderer = renderer;
        // A plane has its landing light on the leg of its nose wheel.
        Heads = parts.Has("GearF") ? [parts.Get("GearF")] : Find(parts, "HeadLight", "HeadLightL", "HeadLightR");
        Tails = Find(parts, "TailLight", "TailLightL", "TailLightR");
        if (Heads.Length > 0)
        {
            beam = AddLamp(Heads, ahead: 0.3f, isOverhead
                ? new() { Colour = Beam * 3, Reach = SearchReach, ConeDegrees = 56 }
                : new());
            beam.Transform.LocalRotation = Rotations.Euler(SearchPitch, 0, 0);
            headHeight = isOverhead ? null : beam.Transform.LocalPosition.Y;
            IsFull = false;
        }
        Brakes = Find(parts, "BrakeLight", "BrakeLightL", "BrakeLightR");
        if (Brakes.Length > 0) brakeLamp = AddLamp(Brakes, ahead: -0.5f, new() { Colour = BrakeGlow, Reach = 5 });
    }

    public SceneObject[] Heads { get; }

    public SceneObject[] Tails { get; }

    public SceneObject[] Brakes { get; }

    public bool IsOn { get; private set; }

    /// <summary>Whether the beam is that of the hero's own car. It ends with the lights.</summary>
    public bool IsFull
    {
        get;
        set
        {
            field = value;
            if (beam == null || headHeight is not { } height) return;
            (beam.Colour, beam.Reach, beam.ConeDegrees) = value ? (FullBeam, FullReach, FullCone) : (Beam, Reach, Cone);
            beam.Transform.LocalPosition = beam.Transform.LocalPosition with { Y = height + (value ? FullRise : BeamRise) };
            beam.Transform.LocalRotation = Rotations.Euler(value ? FullPitch : Pitch, 0, 0);
        }
    }

    public bool IsBraking
    {
        get;
        set
        {
            field = value;
            brakeLamp?.IsEnabled = value && IsAnyWhole(Brakes);
        }
    }

    /// <summary>Puts out the lights of vehicles that are only scenery.</summary>
    public static void Darken(Renderer scenery) => scenery.Values.Set(LookNames.Glow, 0);

    /// <param name="isOn">Somebody drives.</param>
    /// <param name="hasBeaconOn">All that glows on a model goes on together.</param>
    public void Switch(bool isOn, bool hasBeaconOn)
    {
        IsOn = isOn;
        renderer.Values.Set(LookNames.Glow, isOn ? DrivingGlow : hasBeaconOn ? 1 : 0);
        beam?.IsEnabled = isOn && IsAnyWhole(Heads);
        if (!isOn) IsBraking = IsFull = false;
    }

    /// <summary>Tells which lamps are broken. One of a pair still lights the road.</summary>
    /// <param name="isBroken">Asked with the place of each, in the model's space.</param>
    public void Break(Predicate<Vector3> isBroken)
    {
        foreach (var lamps in (ReadOnlySpan<SceneObject[]>)[Heads, Tails, Brakes])
            foreach (var lamp in lamps) lamp.IsActive = !isBroken(renderer.Transform.ToLocal(lamp.Transform.Position));
        beam?.IsEnabled = IsOn && IsAnyWhole(Heads);
        brakeLamp?.IsEnabled = IsBraking && IsAnyWhole(Brakes);
    }

    private static bool IsAnyWhole(SceneObject[] lamps) => Array.Exists(lamps, static lamp => lamp.IsActive);

    private static SceneObject[] Find(ModelParts parts, params ReadOnlySpan<string> names)
    {
        int count = 0;
        foreach (string name in names) count += parts.Has(name) ? 1 : 0;
        var found = new SceneObject[count];
        foreach (string name in names)
            if (parts.Has(name)) found[^count--] = parts.Get(name);
        return found;
    }

    /// <summary>Adds a lamp. One between a pair of lights does for both.</summary>
    private Lamp AddLamp(SceneObject[] lights, float ahead, Lamp lamp)
    {
        var place = renderer.Object.AddChild("Lamp");
        place.Transform.LocalPosition = renderer.Transform.ToLocal(lights[0].Transform.Position) * new Vector3(0, 1, 1) + Vector3.UnitZ * ahead;
        lamp.IsStreetLamp = true;
        return place.Add(lamp);
    }
}
