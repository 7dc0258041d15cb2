using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.City.Look;

/// <summary>The lights of the city's things. Each can be switched off, with its glow, whether or not its tile is shown.</summary>
public sealed class StreetLights(StreetLight[] all) : Component
{
    /// <summary>Number of lamps round a place where they stand closest.</summary>
    private const int MostLamps = 2100;

    private readonly Dictionary<Vector3, Lamp> lamps = new(MostLamps);
    private readonly Stack<Lamp> spare = new(MostLamps);
    private readonly HashSet<Vector3> dark = [];
    private readonly Glow[] glows = Array.ConvertAll(all, light => new Glow(light.Place, light.Plan.Colour));
    private LampGlows? lampGlows;

    /// <summary>Switches the lamps of a tile on. PERF: they are taken from a stock, so that driving through the city makes no garbage.</summary>
    public void AddLamps(StreetLight[] lights)
    {
        foreach (var (place, plan) in lights)
        {
            if (lamps.ContainsKey(place)) continue;
            if (!spare.TryPop(out var lamp)) lamp = MakeLamp();
            lamp.Transform.Place(place, Rotations.Look(-Vector3.UnitY));
            (lamp.Colour, lamp.Reach) = (plan.Colour.Light.AsVector3() * plan.Power, plan.Reach);
            (lamp.ConeDegrees, lamp.CastsShadow, lamp.IsEnabled) = (plan.Cone, plan.Cone > 0, !dark.Contains(place));
            lamps.Add(place, lamp);
        }
    }

    public void RemoveLamps(StreetLight[] lights)
    {
        foreach (var light in lights)
        {
            if (!lamps.Remove(light.Place, out var lamp)) continue;
            lamp.IsEnabled = false;
            spare.Push(lamp);
        }
    }

    public void SetLit(Vector3 place, bool isLit)
    {
        if (isLit) dark.Remove(place);
        else dark.Add(place);
        if (lamps.TryGetValue(place, out var lamp)) lamp.IsEnabled = isLit;
        lampGlows?.SetLit(Array.FindIndex(glows, glow => glow.Place == place), isLit);
    }

    protected override void OnCreate()
    {
        lampGlows = Object.Add(new LampGlows(glows));
        while (spare.Count < Math.Min(MostLamps, glows.Length)) spare.Push(MakeLamp());
    }

    private Lamp MakeLamp() => Object.AddChild("lamp").Add(new Lamp { IsEnabled = false, IsStreetLamp = true });
}
