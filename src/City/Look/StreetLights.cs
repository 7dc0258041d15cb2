using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.City.Look;

/// <summary>The lights of the city's things. Each can be switched off, with its glow, whether or not its tile is shown.</summary>
public sealed class StreetLights(StreetLight[] all) : Component
{
    private readonly Dictionary<Vector3, Lamp> lamps = [];
    private readonly HashSet<Vector3> dark = [];
    private readonly Glow[] glows = Array.ConvertAll(all, light => new Glow(light.Place, light.Plan.Colour));
    private LampGlows? lampGlows;

    /// <summary>Adds lamps that live as long as their parent.</summary>
    public void AddLamps(SceneObject parent, StreetLight[] lights)
    {
        foreach (var (place, plan) in lights)
        {
            var lamp = parent.AddChild("lamp");
            lamp.Transform.Place(place, Rotations.Look(-Vector3.UnitY));
            var colour = plan.Colour.Light.AsVector3() * plan.Power;
            lamps[place] = lamp.Add(new Lamp
            {
                IsStreetLamp = true, Colour = colour, Reach = plan.Reach, ConeDegrees = plan.Cone, CastsShadow = plan.Cone > 0,
                IsEnabled = !dark.Contains(place),
            });
        }
    }

    public void RemoveLamps(StreetLight[] lights)
    {
        foreach (var light in lights) lamps.Remove(light.Place);
    }

    public void SetLit(Vector3 place, bool isLit)
    {
        if (isLit) dark.Remove(place);
        else dark.Add(place);
        if (lamps.TryGetValue(place, out var lamp)) lamp.IsEnabled = isLit;
        lampGlows?.SetLit(Array.FindIndex(glows, glow => glow.Place == place), isLit);
    }

    protected override void OnCreate() => lampGlows = Object.Add(new LampGlows(glows));
}
