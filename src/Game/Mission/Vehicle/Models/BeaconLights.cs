/*
 * Flashes two roof beacons in turn by showing a halo with a lamp and swapping the glass material
 * of the lit one. Switch turns the pair on or off, Process moves a shared clock on, and both end
 * in Show, which derives the picture from IsOn and that clock.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>The two alternating beacons on a roof.</summary>
public sealed class BeaconLights
{
    private readonly ModelRenderer renderer;
    private readonly float frequency;
    private readonly Beacon[] beacons;
    /// <summary>
    /// Place in the current round, from 0 up to but not including 1.
    /// </summary>
    private float localTime;

    /// <param name="renderer">Holds the glasses, which give the lights their colours.</param>
    /// <param name="parts">Say where the lights are.</param>
    /// <param name="frequency">Rounds of the two lights in a second.</param>
    public BeaconLights(ModelRenderer renderer, ModelParts parts, float frequency)
    {
        (this.renderer, this.frequency) = (renderer, frequency);
        // Make reads the renderer field, so this has to follow its assignment.
        beacons = [Make(parts, "BeaconL"), Make(parts, "BeaconR")];
    }

    public bool IsOn { get; private set; }

    /// <summary>Share of their speed that is left to them: frost slows them down.</summary>
    public float SpeedRatio { get; set; } = 1;

    public void Switch(bool isOn)
    {
        IsOn = isOn;
        // The next start then begins with the left beacon.
        if (!isOn) localTime = 0;
        Show();
    }

    public void Process(float deltaTime)
    {
        if (!IsOn) return;
        localTime = (localTime + frequency * SpeedRatio * deltaTime) % 1;
        Show();
    }

    private void Show()
    {
        for (int i = 0; i < beacons.Length; i++)
        {
            var beacon = beacons[i];
            // Each beacon has an equal share of the round: a localTime of 0.3 gives 0.6, cut to 0
            // for BeaconL, and 0.7 gives 1.4, cut to 1 for BeaconR.
            bool isLit = IsOn && (int)(localTime * beacons.Length) == i;
            beacon.Halo.IsActive = isLit;
            var glass = isLit ? beacon.Lit : beacon.Dark;
            // Show runs on every Process, but the glass changes only when the light passes on.
            if (renderer.MaterialAt(beacon.Slot) != glass) renderer.Replace(beacon.Slot, glass);
        }
    }

    private Beacon Make(ModelParts parts, string name)
    {
        // The glass material must bear the same name as the part; without one the slot is -1 and
        // the next line throws.
        int slot = Array.FindIndex(renderer.Model!.Materials, material => material.Name == name);
        var own = renderer.Model.Materials[slot];
        // Scales the strongest channel to 1, so a dark glass still gives a full light: (0.5, 0.1,
        // 0) becomes (1, 0.2, 0).
        var tint = own.Colour.AsVector3() / MathF.Max(own.Colour.X, MathF.Max(own.Colour.Y, own.Colour.Z));
        var halo = parts.Get(name).AddChild("Halo");
        halo.Transform.LocalPosition = Vector3.UnitY * 0.12f;
        halo.Add(new SpriteRenderer { Colour = new(tint, 1), Size = new(1.2f, 0.8f), Blend = Blend.Add, Glow = 3, Softness = 0.2f });
        halo.Add(new Lamp { Colour = tint * 14, Reach = 14 });
        return new(slot, halo, Glass(Vector3.Zero), Glass(tint * 8));

        // Both glasses are made once, here, and differ only in their glow.
        Material Glass(Vector3 glow) => new() { Name = name, Colour = own.Colour, Roughness = own.Roughness, Glow = glow };
    }

    private readonly record struct Beacon(int Slot, SceneObject Halo, Material Dark, Material Lit);
}
