using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Vehicle.Driving;

namespace Halyard.Game.Mission.Vehicle.Effects;

/// <summary>
/// What a helicopter does to the ground below: its rotor blows dust off it and ripples over water, and while it sinks, a ring shows where it will stand.
/// </summary>
internal sealed class Downwash
{
    /// <summary>Height in metres below which the rotor stirs up the ground, and seconds from one gust to the next there and right above the ground.</summary>
    private const float WashHeight = 6, RareGusts = 0.45f, DenseGusts = 0.12f;

    /// <summary>Height in metres from which the ring is seen, its width, and the depth of what it covers, so that it also lies on a roof.</summary>
    private const float RingHeight = 40, RingSize = 6, RingDepth = 3;

    /// <summary>Shares of its colour by which the ring comes and goes in a second, and height in metres below which it stands and needs none.</summary>
    private const float RingRate = 2.5f, Standing = 0.4f;

    private static readonly Vector4 Firm = new(1, 0.7f, 0.12f, 0.9f), TooSteep = new(0.9f, 0.16f, 0.1f, 0.9f);

    private readonly SimplePointVFXParameters dust = new(VisualEffectType.DownwashDust);
    private readonly SimpleDirectedVFXParameters ripples = new(VisualEffectType.DownwashRipples);
    private readonly VehicleContainer vehicle;
    private readonly IVFXManager vfxManager;
    private readonly IWaterManager waterManager;
    private readonly Decal ring;
    private float shown;
    private double nextGust;

    public Downwash(VehicleContainer vehicle, IVFXManager vfxManager, IWaterManager waterManager)
    {
        (this.vehicle, this.vfxManager, this.waterManager) = (vehicle, vfxManager, waterManager);
        var world = vehicle.Body.World;
        ring = vehicle.Model.Object.AddChild("LandingRing").Add(new Decal
        {
            Image = world.Effects.GetPicture("landing"), Size = new(RingSize, RingSize, RingDepth), IsEnabled = false,
        });
    }

    /// <summary>Shows it for one frame.</summary>
    /// <param name="turns">Whether the rotor does.</param>
    public void Show(bool turns, bool sinks)
    {
        var (body, place) = (vehicle.Body, vehicle.Transform.ShownPosition);
        var below = new QueryFilter(MissionLayers.FixedGround(body.World.Layers), Except: body.Object);
        var ground = body.World.Physics.Ray(place + Vector3.UnitY, -Vector3.UnitY, RingHeight + 1, below);
        bool isWater = waterManager.IsInWater(ground.Found ? ground.Point : place - Vector3.UnitY * WashHeight, out float surface);
        float height = isWater ? place.Y - surface : ground.Found ? ground.Distance - 1 : RingHeight;
        if (turns && height < WashHeight) Blow(place.WithY(place.Y - height), height / WashHeight, isWater);

        shown = Numbers.Toward(shown, sinks && ground.Found && !isWater && height > Standing ? 1 : 0, RingRate * body.Clock.Delta);
        ring.IsEnabled = shown > 0 && ground.Found;
        if (!ring.IsEnabled) return;
        ring.Transform.Place(ground.Point, Rotations.Euler(90, 0, 0));
        var colour = HelicopterVehicleParent.CanStandOn(ground.Normal) ? Firm : TooSteep;
        ring.Colour = colour with { W = colour.W * shown };
    }

    public void Remove() => ring.Object.Destroy();

    private void Blow(Vector3 ground, float height, bool isWater)
    {
        if (vehicle.Body.Clock.Now < nextGust) return;
        nextGust = vehicle.Body.Clock.Now + Numbers.Lerp(DenseGusts, RareGusts, Math.Clamp(height, 0, 1));
        dust.Set(ground);
        ripples.Set(ground, Vector3.UnitZ);
        vfxManager.EmitEffect(isWater ? ripples : dust);
    }
}
