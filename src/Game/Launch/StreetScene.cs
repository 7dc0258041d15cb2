/*
 * Builds a street from ready-made models in a Scene, either through Blueprint or directly through
 * BuildOn. The constructor calls the Add methods in turn, and each places its things by arithmetic
 * on x and z through Put for models and AddLamp for lights. Positions are mostly written with x
 * negated, so rising counters run towards the far end at negative x. Nothing is kept afterwards
 * but the objects in the scene.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;

namespace Halyard.Game.Launch;

/// <summary>
/// A street to look at: every kind of thing that the renderer draws, on one block. It runs along x; the evening sun stands at its end.
/// </summary>
internal sealed class StreetScene
{
    /// <summary>
    /// North is a distance and is negated where it is used, so the rows stand at z = -5.5 and z =
    /// 19.5. Their middle is 7, the line that parts the two directions of traffic.
    /// </summary>
    private const float North = 5.5f, South = 19.5f, KerbHeight = 0.15f;

    private readonly Scene scene;
    private readonly World world;

    private StreetScene(Scene scene)
    {
        (this.scene, world) = (scene, scene.World);
        AddEye();
        AddGround();
        AddHouses(isNorth: true);
        AddHouses(isNorth: false);
        AddFurniture(isNorth: true);
        AddFurniture(isNorth: false);
        AddTraffic();
        AddPeople();
        AddShow();
    }

    public static SceneBlueprint Blueprint => new("Street", BuildOn);

    /// <summary>
    /// The constructor does all the work by adding to the scene, so the new object itself can be
    /// dropped.
    /// </summary>
    public static void BuildOn(Scene scene) => _ = new StreetScene(scene);

    private void AddEye()
    {
        var eye = scene.AddObject("Eye");
        eye.Add<Eye>();
        eye.Add(new FreeEye
        {
            Outlooks =
            [
                new("street", new(17, 1.9f, 5.2f), new(-2, 2.7f, 3.2f), 37.3f),
                new("pavement", new(9.6f, 1.7f, 2.2f), new(3, 1.25f, -1.6f), 29.9f),
                new("roof", new(44, 21, 9), new(-4, 2, 5.5f), 39.8f),
                new("show", new(108, 2.4f, 10), new(95, 1.7f, 6.5f), 42),
            ],
        });
        var middles = scene.AddObject("Surroundings");
        middles.Add(new Surroundings { Places = [.. Enumerable.Range(-9, 16).Select(i => new Vector3(-8 - i * 32, 3.5f, 7))] });
    }

    private void AddGround()
    {
        // Four pieces of 144 each, placed at x = 144, 0, -144 and -288.
        for (int block = -1; block <= 2; block++) Put("city/street", new(-block * 144, 0, 0), 0);
    }

    private void AddHouses(bool isNorth)
    {
        (string Name, float Width)[] kinds = [("city/brick_flats", 19.2f), ("city/plaster_house", 12.8f), ("city/glass_office", 19.2f)];
        // Runs in the opposite direction to the street's x. One round of the three kinds with
        // their gaps is 52.1 long, and three rounds before -62 give -218.3, so the first house
        // begins at street x = 218.3.
        float x = -62 - 3 * (19.2f + 12.8f + 19.2f + 0.9f);
        // Once i is positive, each multiple of 4 is left out (3 is followed by 5), which breaks
        // the regular round of kinds. For negative i the remainder is never 3, so nothing is
        // skipped there.
        for (int i = isNorth ? -9 : -8; x < 350; i += i % 4 == 3 ? 2 : 1)
        {
            // Adding 9 keeps the index from going negative. North starts with kind 0 and south
            // with kind 1, so the rows don't begin with the same house on both sides.
            var (name, width) = kinds[(i + 9) % 3];
            // The model is placed by its middle, half a width past the running edge x, and the
            // south row is turned round to face the road.
            Put(name, new(-x - width / 2, 0.1f, isNorth ? -North : South), isNorth ? 0 : 180);
            // Light from the shop windows falls on the pavement.
            for (float u = 3.2f; u < width; u += 6.4f)
            {
                var toStreet = new Vector3(0, -0.5f, isNorth ? 1 : -1);
                AddLamp(new(-x - u, 2.1f, isNorth ? -4.7f : 18.7f), toStreet, new Vector3(1, 0.72f, 0.42f) * 0.5f, reach: 6, cone: 190);
            }
            // The 0.3 is the gap between neighbours; three of them make up the 0.9 in the starting
            // value above.
            x += width + 0.3f;
        }
        // The end belongs to both rows, so it is added with only one of them.
        if (isNorth) AddFarEnd();
    }

    /// <summary>The far end is closed, as streets in a city are, and towers look over the roofs.</summary>
    private void AddFarEnd()
    {
        // Side by side, these three houses cover z from -17.6 to 34.6 with gaps of 0.5, which is
        // wider than the street with both its pavements.
        Put("city/brick_flats", new(-372, 0.1f, 25), 90);
        Put("city/plaster_house", new(-372, 0.1f, 8.5f), 90);
        Put("city/brick_flats", new(-372, 0.1f, -8), 90);
        // The towers are enlarged offices behind the rows. Their yaw is the same number as their
        // x, which turns each a different way.
        Put("city/glass_office", new(-250, 0, -62), -250, 1.7f);
        Put("city/glass_office", new(-330, 0, 75), -330, 2.1f);
        Put("city/glass_office", new(-470, 0, -70), -470, 2.4f);
        Put("city/glass_office", new(-170, 0, 66), -170, 1.5f);
        Put("city/glass_office", new(-450, 0, 80), -450, 1.9f);
    }

    private void AddFurniture(bool isNorth)
    {
        // With this sign one formula serves both sides: adding toRoad moves a thing over the road,
        // subtracting it moves the thing away from it.
        float kerb = isNorth ? -1.3f : 15.3f, toRoad = isNorth ? 1 : -1;
        for (int i = -18; i <= 34; i++)
        {
            // Comparing with zero works for negative i too, where an odd number leaves -1. The yaw
            // differs from tree to tree, and the size goes through 0.9, 0.97 and 1.04.
            Put(i % 2 != 0 ? "city/tree1" : "city/tree2", new(-i * 10 - 3, KerbHeight, kerb), -i * 77, 0.9f + 0.07f * Wrap(i, 3));
            if (Wrap(i, 3) == 0) Put("city/bin", new(-i * 10 - 0.3f, KerbHeight, kerb - 0.2f * toRoad), 0);
            if (Wrap(i, 4) == 1) Put("city/hydrant", new(-i * 10 + 1.5f, KerbHeight, kerb), 0);
            // Trees have a step of 10 and lamps one of 20, so lamps stop at i = 17 (x = -338),
            // close to the last tree at x = -343.
            if (i is < -9 or > 17) continue;
            Put("city/lamp", new(-i * 20 + 2, KerbHeight, kerb + 0.5f * toRoad), isNorth ? 180 : 0);
            AddLamp(new(-i * 20 + 2, 5.95f, kerb + 2 * toRoad), -Vector3.UnitY, new Vector3(1, 0.70f, 0.40f) * 80, reach: 24, cone: 147, casts: true);
        }
    }

    private void AddTraffic()
    {
        (float X, float Z, Vector3 Paint)[] cars =
        [
            (8, 3.6f, new(0.52f, 0.03f, 0.03f)), (-7.5f, 10.4f, new(0.75f, 0.40f, 0.02f)), (-24, 3.6f, new(0.52f, 0.03f, 0.03f)), (-52, 10.4f, new(0.13f, 0.2f, 0.4f)),
            (-78, 3.6f, new(0.6f, 0.62f, 0.64f)), (-96, 10.4f, new(0.75f, 0.76f, 0.78f)), (-140, 3.6f, new(0.05f, 0.06f, 0.08f)),
            (-165, 10.4f, new(0.75f, 0.40f, 0.02f)), (52, 3.6f, new(0.75f, 0.76f, 0.78f)), (70, 10.4f, new(0.13f, 0.2f, 0.4f)),
        ];
        foreach (var (x, z, paint) in cars)
        {
            // They keep to the right.
            float way = z < 7 ? -1 : 1;
            // All cars share one model, which is why the lamps below can use fixed distances from
            // its middle. For the car at x = 8, facing -x, the headlights sit at 5.7 and the tail
            // light at 10.5.
            var car = Put("vehicles/sedan_a", new(x, 0, z), way * 90);
            car.Get<ModelRenderer>().Values.Set(LookNames.FirstPaint, new Vector4(paint, 1));
            foreach (float side in (ReadOnlySpan<float>)[-0.62f, 0.62f])
                AddLamp(new(x + way * 2.3f, 0.65f, z + side), new(way, -0.09f, 0), new Vector3(0.95f, 0.97f, 1) * 14, reach: 24, cone: 57);
            AddLamp(new(x - way * 2.5f, 0.8f, z), new(-way, 0, 0), new Vector3(1, 0.05f, 0.03f) * 0.7f, reach: 4, cone: 180);
        }
    }

    private void AddPeople()
    {
        (string Name, float Pace, float X, float Z, float Yaw)[] people =
        [
            ("people/hero", 1, 5.2f, 7.2f, 75), ("people/police2_weak", 0, 0.8f, -0.9f, 20), ("people/police2_weak", 0.25f, 3.2f, -2.6f, -75),
            ("people/police2_weak", 0.25f, 6.5f, -3.6f, 80), ("people/police2_weak", 0.25f, -16, -3.4f, 85), ("people/hero", 0.25f, -21, -2.9f, -95),
            ("people/police2_weak", 0, -31, -4, -10), ("people/police2_weak", 0.25f, -12, 17, -88), ("people/police2_weak", 0.25f, -34, 17.5f, 92),
        ];
        foreach (var (name, pace, x, z, yaw) in people)
        {
            // The height follows from z: outside 0 to 14 a person stands on the raised pavement,
            // otherwise on the road.
            var person = Put(name, new(x, z is < 0 or > 14 ? KerbHeight : 0, z), yaw);
            var animator = person.Add<Animator>();
            animator.Machine = world.Animation.GetMachine("people/on-foot");
            // The pace is a parameter of the machine, so the machine is assigned first.
            animator.Set("Forward", pace);
        }
    }

    private void AddShow()
    {
        var show = scene.AddObject("Show");
        show.Transform.Position = new(95, 0.01f, 7);
        show.Add<StreetShow>();
        (string Look, Vector4 Value)[] looks = [(LookNames.Freeze, Vector4.One), (LookNames.Heat, new(0.8f, 0, 0, 0)), (LookNames.Shield, new(0.5f, 0, 0, 0)), (LookNames.Colour, new(1, 1, 1, 0.4f))];
        for (int i = 0; i < looks.Length; i++)
        {
            // The heroes stand in a line along z, from 3.5 to 7.4, and each one gets a single
            // entry of the table.
            var person = Put("people/hero", new(99, 0, 3.5f + i * 1.3f), 60);
            person.Get<ModelRenderer>().Values.Set(looks[i].Look, looks[i].Value);
            person.Add<Animator>().Machine = world.Animation.GetMachine("people/on-foot");
        }
    }

    /// <summary>
    /// Returns the new object in either case. Without a model file it has its name only: no size,
    /// place or renderer.
    /// </summary>
    private SceneObject Put(string model, Vector3 place, float yaw, float size = 1)
    {
        var thing = scene.AddObject(model);
        // The kit still grows: what nobody has made yet is left out.
        if (!File.Exists(world.Content.PathOf($"models/{model}.glb"))) return thing;
        thing.Transform.LocalScale = new(size);
        thing.Transform.Place(place, Rotations.Yaw(yaw));
        thing.Add(new ModelRenderer { Model = world.Models.Get(model) });
        return thing;
    }

    /// <summary>
    /// Shop windows, street lamps and car lights all come through here and so all count as street
    /// lamps; they differ only in the arguments.
    /// </summary>
    private void AddLamp(Vector3 place, Vector3 toward, Vector3 colour, float reach, float cone, bool casts = false)
    {
        var lamp = scene.AddObject("Lamp");
        lamp.Transform.Place(place, Rotations.Look(toward));
        lamp.Add(new Lamp { Colour = colour, Reach = reach, ConeDegrees = cone, IsStreetLamp = true, CastsShadow = casts });
    }

    /// <summary>
    /// Plain % keeps the sign of the number, so -1 % 4 is -1; adding the count and taking the
    /// remainder again gives 3.
    /// </summary>
    private static int Wrap(int number, int count) => (number % count + count) % count;
}
