using System.Numerics;
using Halyard.City.Look.Houses;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Cityscape;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Cityscape;

public sealed class NearestFrontLightsTests
{
    [Fact]
    public void Of_more_lights_than_there_are_lamps_the_nearest_burn_and_none_goes_on_or_out_suddenly()
    {
        using var yard = new Yard();
        var start = yard.Place;
        Lamp[] lamps;
        using (yard.World.Enter())
        {
            var street = yard.World.Scenes.Active.AddObject("Street");
            FrontLights.Light[] lights = [.. Enumerable.Range(-100, 200)
                .Select(i => new FrontLights.Light(start + new Vector3(0, 2, i), Quaternion.Identity, Vector3.One))];
            street.Add(new NearestFrontLights(lights, []));
            yard.Frame();
            lamps = [.. street.AllBelow<Lamp>()];
        }
        var before = Burning();
        float most = 0;
        yard.Hold("W", 3, () =>
        {
            var now = Burning();
            foreach (var place in now.Keys.Union(before.Keys)) most = MathF.Max(most, MathF.Abs(now.GetValueOrDefault(place) - before.GetValueOrDefault(place)));
            before = now;
        });
        Assert.True(Vector3.Distance(yard.Place, start) > 8);
        Assert.InRange(most, 0.001f, 0.08f);
        Assert.True(before.Where(light => Vector3.Distance(light.Key, yard.Eye.Transform.Position) < 15).Min(light => light.Value) > 0.9f);

        Dictionary<Vector3, float> Burning()
            => lamps.Where(lamp => lamp.IsEnabled && lamp.Colour.X > 0).ToDictionary(lamp => lamp.Transform.Position, lamp => lamp.Colour.X);
    }
}
