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

    /// <summary>Angle by which a machine in the air looks for the ground, in degrees, and how far, in metres.</summary>
    private const float SearchPitch = 28, SearchReach = 90;

    /// <summary>Strength of the lit glasses while somebody drives. Their own would not stand out below street lamps.</summary>
    private const float DrivingGlow = 2;

    private static readonly Vector3 Beam = new(170, 156, 124), BrakeGlow = new(1.6f, 0.06f, 0.03f);

    private readonly ModelRenderer renderer;
    private readonly Lamp? beam;
    private readonly Lamp? brakeLamp;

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
                : new() { Colour = Beam, Reach = 40, ConeDegrees = 60 });
            if (!isOverhead) beam.Transform.LocalPosition += Vector3.UnitY * BeamRise;
            beam.Transform.LocalRotation = Rotations.Euler(isOverhead ? SearchPitch : 5, 0, 0);
        }
        Brakes = Find(parts, "BrakeLight", "BrakeLightL", "BrakeLightR");
        if (Brakes.Length > 0) brakeLamp = AddLamp(Brakes, ahead: -0.5f, new() { Colour = BrakeGlow, Reach = 5 });
    }

    public SceneObject[] Heads { get; }

    public SceneObject[] Tails { get; }

    public SceneObject[] Brakes { get; }

    public bool IsOn { get; private set; }

    public bool IsBraking
    {
        get;
        set
        {
            field = value;
            brakeLamp?.IsEnabled = value;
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
        beam?.IsEnabled = isOn;
        if (!isOn) IsBraking = false;
    }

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
