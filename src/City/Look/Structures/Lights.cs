using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.City.Look.Structures;

/// <summary>Places lamps and light fittings.</summary>
internal static class Lights
{
    private const float BulbSpacing = 1.5f, LeastGlowingBulb = 0.34f;

    /// <summary>Brightness that a floodlight gives a white target, and its range as a multiple of the target's distance.</summary>
    private const float FloodBrightness = 1.1f, FloodReach = 2.4f;

    /// <summary>How much brighter those on masts are: an eye that is used to lamps sees little of weak light on the ground.</summary>
    private const float OnGroundBelow = 10;

    private static readonly Vector3 Warm = new(1, 0.72f, 0.42f), Pale = new(1, 0.88f, 0.7f);

    /// <summary>A point light with a range in metres, lit at night.</summary>
    public static void Glow(this Draft at, float reach, Vector3? tint = null)
        => at.Fit(body => AddLamp(body, (tint ?? Warm) * (reach * reach * 0.11f), reach, 0));

    /// <summary>A point light that is lit by day too.</summary>
    public static void Burn(this Draft at, float reach)
        => at.Fit(body => body.AddChild("lamp").Add(new Lamp { Colour = Pale * (reach * reach * 0.11f), Reach = reach }).Object);

    /// <summary>A spotlight that lights a target.</summary>
    public static void Shine(this Draft at, Vector3 target, float coneDegrees = 90, float strength = 1)
    {
        at.Drawing.IsFloodlit = true;
        var colour = Pale * (target.LengthSquared() * FloodBrightness * strength);
        at.Towards(target).Fit(body => AddLamp(body, colour, target.Length() * FloodReach, coneDegrees));
    }

    /// <summary>A floodlight on the ground, aimed at a target.</summary>
    public static void Floodlight(this Draft at, Vector3 target, float coneDegrees = 100)
    {
        var lamp = at.OnGround.Up(0.35f);
        lamp.Fine.Up(-0.6f).Post(Finish.Iron, 0.14f, 0.6f);
        lamp.Fine.Towards(target).Projector(0.45f);
        lamp.Ahead(0.1f).Shine(target, coneDegrees);
    }

    /// <summary>The housing of a floodlight that faces ahead.</summary>
    public static void Projector(this Draft at, float size)
    {
        at.Tipped(-90).Box(Finish.Iron, size, size * 0.6f, size * 0.8f, taper: 0.6f);
        at.Up(-size * 0.33f).Decal(Finish.WhiteLight, Outlines.Rectangle(size * 0.86f, size * 0.66f));
    }

    /// <summary>A lattice mast with floodlights aimed at a target.</summary>
    public static void LightMast(this Draft at, float height, Vector3 target, float strength = 1)
    {
        float size = height / 16;
        at.Lattice(Finish.Steel, new(0, -1, 0), new(0, height, 0), size * 1.3f, size * 0.7f);
        var way = target - Vector3.UnitY * height;
        var bank = at.Loose.Up(height).Towards(way).Ahead(size * 1.1f);
        bank.At(0, -size, -size * 0.6f).Box(Finish.Iron, size * 3.5f, size * 2, 0.1f);
        foreach (var column in bank.Row(3, size * 1.1f))
            foreach (int row in (int[])[-1, 1]) column.Fine.Up(row * size / 2).Projector(size);
        bank.Ahead(size / 2).Bulb(Finish.WhiteLight, size * 0.4f);
        bank.Ahead(size).Shine(Vector3.UnitZ * way.Length(), coneDegrees: 100, strength * OnGroundBelow);
    }

    /// <summary>A standing lantern.</summary>
    public static void Lantern(this Draft at, Finish? glass = null)
    {
        at.Fine.Box(glass ?? Finish.WarmLight, 0.24f, 0.42f, 0.24f, taper: 1.4f);
        at.Fine.Up(0.42f).Box(Finish.Iron, 0.44f, 0.2f, 0.44f, taper: 0.1f);
        at.Fine.Up(-0.06f).Box(Finish.Iron, 0.27f, 0.06f, 0.27f);
    }

    /// <summary>Two lanterns on brackets beside a door, with their light.</summary>
    public static void DoorLamps(this Draft wall, float apart, Finish? glass = null)
    {
        const float height = 2.6f, arm = 0.55f;
        foreach (var bracket in wall.Up(height).Row(2, apart))
        {
            bracket.Fine.Beam(Finish.Iron, new(0, -0.45f, 0), new(0, -0.05f, arm), 0.06f);
            bracket.Ahead(arm).Lantern(glass);
        }
        wall.At(0, height + 0.4f, 2).Glow(13);
    }

    /// <param name="reach">Metres that its light reaches; 0 for one that only glows.</param>
    public static void LampPost(this Draft at, Finish finish, float reach = 16)
    {
        const float height = 3.8f;
        at.Small.Post(finish, 0.1f, height);
        at.Fine.Box(finish, 0.28f, 0.9f, 0.28f, taper: 0.5f);
        at.Up(height).Stretched(1.3f, 1.3f, 1.3f).Lantern();
        at.Drawing.Glows.Add(new(at.ToWorld(new(0, height + 0.3f, 0)), Finish.WarmLight.Colour));
        if (reach > 0) at.Up(height + 1).Glow(reach);
    }

    /// <summary>A bulb; larger from afar, or it would be lost between the pixels.</summary>
    public static void Bulb(this Draft at, Finish light, float size = 0.22f)
    {
        if (size >= LeastGlowingBulb) at.Drawing.Glows.Add(new(at.Frame.Translation, light.Colour));
        float half = size * (at.IsNear ? 0.6f : 1.3f);
        at.Loose.Lathe(light, [new(0, -half), new(half, 0), new(0, half)], sides: at.IsNear ? 5 : 3);
    }

    public static void StringOfBulbs(this Draft at, Vector3 from, Vector3 to, float sag)
    {
        at.Fine.Line(Finish.Iron, from, to, 0.03f, sag);
        int count = Math.Max(2, (int)(Vector3.Distance(from, to) / BulbSpacing / (at.IsNear ? 1 : 2)));
        foreach (var (i, place) in Solids.Sag(from, to, sag, count).Skip(1).Index())
            at.At(place).Up(-0.12f).Bulb(Finish.WarmLight, i % 4 == 0 ? LeastGlowingBulb : 0.22f);
    }

    private static SceneObject AddLamp(SceneObject body, Vector3 colour, float reach, float coneDegrees)
        => body.AddChild("lamp").Add(new Lamp { Colour = colour, Reach = reach, ConeDegrees = coneDegrees, IsStreetLamp = true }).Object;
}
