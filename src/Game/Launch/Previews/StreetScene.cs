/*
 * Builds the preview street inside a Scene: cameras, houses, street furniture, vehicles, people
 * and the effects show. Blueprint wraps a build step that first runs Preload for the models and
 * the animation machine, then runs the private constructor, which calls the Add methods one after
 * another. Those methods lay things out by arithmetic on x, with z choosing the side of the road,
 * and hand the work to a few helpers: Put for models by name, Show for models made by
 * StreetHouses, AddLamp for lights and AddPerson for animated figures. The object is dropped after
 * construction; only what it added to the scene lives on.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Global.Shop.Preview;

namespace Halyard.Game.Launch.Previews;

/// <summary>
/// A test street with every kind of thing that the renderer draws, on one block. It runs along x; the evening sun stands at its end.
/// </summary>
internal sealed class StreetScene
{
    /// <summary>
    /// Preload and AddCrowd both count with this, and Civilian turns each number below it into a
    /// model name, so raising it needs model files up to that number.
    /// </summary>
    private const int KindsOfPeople = 12;

    /// <summary>
    /// Z decides the direction in AddTraffic: cars at 3.6 face -x and cars at 10.4 face +x. The
    /// models need the lens parts that AddTraffic looks up by name.
    /// </summary>
    private static readonly (string Model, float X, float Z)[] Cars =
    [
        ("sedan_b", 8, 3.6f), ("taxi", -7.5f, 10.4f), ("sedan_a", -24, 3.6f), ("police", -52, 10.4f), ("van", -78, 3.6f),
        ("ambulance", -96, 10.4f), ("luxury_a", -140, 3.6f), ("coupe_b", -165, 10.4f), ("offroad", 52, 3.6f), ("coupe_a", 70, 10.4f),
    ];

    private static readonly string[] Motorbikes = ["moto_chopper", "moto_mountain", "moto_sport", "moto_sport_wreck"];

    private readonly Scene scene;
    private readonly World world;
    private readonly StreetHouses houses;

    private StreetScene(Scene scene)
    {
        (this.scene, world) = (scene, scene.World);
        // AddHouses reads this field, so it must be set before the Add calls.
        houses = new(world);
        AddEye();
        AddHouses();
        AddFurniture(isNorth: true);
        AddFurniture(isNorth: false);
        AddTraffic();
        AddMotorbikes();
        AddPeople();
        AddCrowd();
        AddShow();
    }

    public static SceneBlueprint Blueprint => new("Street", scene =>
    {
        // Must come before the constructor, whose Put calls ask for the same models one at a time.
        Preload(scene.World);
        _ = new StreetScene(scene);
    });

    /// <summary>Loads the street's files in parallel, which building it would wait for in turn.</summary>
    private static void Preload(World world)
    {
        world.Preload.Models("city/surfaces", "city/poplar", "city/lime", "city/bin", "city/hydrant", "city/bench", "city/lamp");
        world.Preload.Machines("people/on-foot");
        world.Preload.Models(Cars.Select(car => car.Model).Concat(Motorbikes).Select(model => "vehicles/" + model));
        // The three named models are those of AddPeople; a person added there under a new name
        // belongs in this list too.
        world.Preload.Models(["people/hero", "people/police2_weak", "people/police1_weak", .. Enumerable.Range(0, KindsOfPeople).Select(Civilian)]);
    }

    private void AddEye()
    {
        var eye = scene.AddObject("Eye");
        eye.Add<Eye>();
        // Each outlook gives a name, the place of the eye, the point it looks at and the field of
        // view in degrees.
        eye.Add(new FreeEye
        {
            Outlooks =
            [
                new("street", new(17, 1.9f, 5.2f), new(-2, 2.7f, 3.2f), 37.3f),
                new("pavement", new(9.6f, 1.7f, 2.2f), new(3, 1.25f, -1.6f), 29.9f),
                new("roof", new(44, 21, 9), new(-4, 2, 5.5f), 39.8f),
                new("show", new(108, 2.4f, 10), new(95, 1.7f, 6.5f), 42),
                new("crowd", new(105, 4.2f, 6.9f), new(114.5f, 0.9f, 6.9f), 34),
            ],
        });
        var middles = scene.AddObject("Surroundings");
        // Range takes a start and a count, so i runs from -9 to 6 and the places lie 32 apart from
        // x = 280 down to x = -200, in the middle of the road.
        middles.Add(new Surroundings { Places = [.. Enumerable.Range(-9, 16).Select(i => new Vector3(-8 - i * 32, 3.5f, 7))] });
    }

    private void AddHouses()
    {
        // Ground and both rows share these limits, so the houses and the ground under them change
        // together.
        const float from = -352, to = 160;
        Show("Ground", houses.Ground(from, to), isGround: true);
        Show("End", houses.End(from));
        foreach (bool isNorth in (ReadOnlySpan<bool>)[true, false])
        {
            foreach (var (model, x, width) in houses.Row(from, to, isNorth))
            {
                Show("House", model);
                // Light from the shop windows falls on the pavement.
                for (float along = 3.2f; along < width; along += 6.4f)
                {
                    // Points from the house front to the road and a little down: +z for the north
                    // row, -z for the south row.
                    var toStreet = new Vector3(0, -0.5f, isNorth ? 1 : -1);
                    AddLamp(new(x + along, 2.1f, isNorth ? -4.7f : 18.7f), toStreet, new Vector3(1, 0.72f, 0.42f) * 0.5f, reach: 6, cone: 190);
                }
            }
        }
    }

    private void AddFurniture(bool isNorth)
    {
        // The road lies between the two kerbs, so toRoad is the sign that moves a thing from its
        // kerb towards the road; subtracting it moves the thing back onto the pavement.
        float kerb = isNorth ? -1.3f : 15.3f, toRoad = isNorth ? 1 : -1;
        // Trees stand 10 apart from x = 147 to x = -343, which keeps them within the rows of
        // houses.
        for (int i = -15; i <= 34; i++)
        {
            // One tree in three is a poplar. The index starts below zero, hence Wrap: for i = -1
            // it gives 2, where % alone would give -1.
            string tree = Wrap(i, 3) == 2 ? "city/poplar" : "city/lime";
            Put(tree, new(-i * 10 - 3, StreetHouses.KerbHeight, kerb), -i * 77, 0.9f + 0.07f * Wrap(i, 3));
            if (Wrap(i, 3) == 0) Put("city/bin", new(-i * 10 - 0.3f, StreetHouses.KerbHeight, kerb - 0.2f * toRoad), 0);
            if (Wrap(i, 4) == 1) Put("city/hydrant", new(-i * 10 + 1.5f, StreetHouses.KerbHeight, kerb), 0);
            if (Wrap(i, 4) == 3) Put("city/bench", new(-i * 10 + 2.2f, StreetHouses.KerbHeight, kerb), isNorth ? 180 : 0);
            // Lamps stand 20 apart, twice the step of the trees, so only i from -7 to 17 (x = 142
            // to -338) gets one. Whatever is added below this line is skipped for the other
            // indices.
            if (i is < -7 or > 17) continue;
            Put("city/lamp", new(-i * 20 + 2, StreetHouses.KerbHeight, kerb + 0.5f * toRoad), isNorth ? 0 : 180);
            // The light hangs 1.5 further over the road than the post. These are the only lamps
            // here that cast shadows.
            AddLamp(new(-i * 20 + 2, 5.95f, kerb + 2 * toRoad), -Vector3.UnitY, new Vector3(1, 0.70f, 0.40f) * 80, reach: 24, cone: 147, casts: true);
        }
    }

    private void AddTraffic()
    {
        foreach (var (model, x, z) in Cars)
        {
            // They keep to the right.
            float way = z < 7 ? -1 : 1;
            // Put has already placed and turned the car, so the lens positions read below are
            // places in the street.
            var car = Put("vehicles/" + model, new(x, 0, z), way * 90).Add<ModelParts>();
            foreach (string lens in (ReadOnlySpan<string>)["HeadLightL", "HeadLightR"])
                AddLamp(car.Get(lens).Transform.Position, new(way, -0.09f, 0), new Vector3(0.95f, 0.97f, 1) * 14, reach: 24, cone: 57);
            // One wide lamp serves both tail lights: it takes x and height from the left lens,
            // moves 0.25 behind it and sits on the car's centre line.
            var tail = car.Get("TailLightL").Transform.Position;
            AddLamp(new(tail.X - way * 0.25f, tail.Y, z), new(-way, 0, 0), new Vector3(1, 0.05f, 0.03f) * 0.7f, reach: 4, cone: 180);
        }
    }

    private void AddMotorbikes()
    {
        for (int i = 0; i < Motorbikes.Length; i++) Put("vehicles/" + Motorbikes[i], new(24 + i * 1.7f, 0, 1.2f), yaw: 35);
    }

    private void AddPeople()
    {
        AddPerson("people/hero", new(5.2f, 0, 7.2f), yaw: 75, pace: 1);
        AddPerson("people/police2_weak", new(0.8f, StreetHouses.KerbHeight, -0.9f), yaw: 20, pace: 0);
        AddPerson("people/police1_weak", new(-31, StreetHouses.KerbHeight, -4), yaw: -10, pace: 0);
    }

    /// <summary>Adds twelve people in six outfits each: some stroll along both pavements, the others watch the show.</summary>
    private void AddCrowd()
    {
        // The 12 kinds in 6 outfits make 72 people: the first 24 stroll, six to a lane, and the
        // other 48 stand in six rows of eight.
        const int outfits = 6, strolling = 24, inRow = 8;
        const float stroll = 0.25f;
        (float Z, float Yaw)[] lanes = [(-2.5f, 90), (-3.7f, -90), (16.5f, -90), (17.7f, 90)];
        // The fixed seed gives the same crowd on each run. Adding, removing or reordering calls on
        // it changes everyone who comes after.
        var chance = new Random(1);
        int[] order = [.. Enumerable.Range(0, KindsOfPeople * outfits)];
        chance.Shuffle(order);
        for (int i = 0; i < order.Length; i++)
        {
            // Each number stands for one pair of outfit and kind, so no pair occurs twice: 29
            // gives outfit 2 and kind 5.
            var (outfit, kind) = Math.DivRem(order[i], KindsOfPeople);
            string name = Civilian(kind);
            // Shifts a person by up to 0.3 along x and z, so that lanes and rows don't look ruled.
            var aside = new Vector3(chance.NextSingle() - 0.5f, 0, chance.NextSingle() - 0.5f) * 0.6f;
            var (z, yaw) = lanes[i % lanes.Length];
            // Counts from the first spectator: i = 24 gives row 0, seat 0 and i = 71 gives row 5,
            // seat 7. For strollers the values are negative and not used.
            var (row, seat) = Math.DivRem(i - strolling, inRow);
            var person = i < strolling
                ? AddPerson(name, new Vector3(6 - i * 1.6f, StreetHouses.KerbHeight, z) + aside, yaw, stroll)
                : AddPerson(name, new Vector3(112 + row * 1.3f, 0, 3 + seat * 1.1f) + aside, yaw: -90, pace: 0);
            person.Outfit = outfit;
        }
    }

    private ModelRenderer AddPerson(string model, Vector3 place, float yaw, float pace)
    {
        var person = Put(model, place, yaw);
        var animator = person.Add<Animator>();
        animator.Machine = world.Animation.GetMachine("people/on-foot");
        animator.Set("Forward", pace);
        // Starts each figure at a point of the cycle taken from the fraction of its x, so that
        // neighbours don't move in step: x = 5.2 starts at 0.2. Abs keeps the result from going
        // below zero for negative x.
        animator.Play("Ground", progress: Math.Abs(place.X) % 1);
        return person.Get<ModelRenderer>();
    }

    private void AddShow()
    {
        var show = scene.AddObject("Show");
        // StreetShow reads this position when it aims its camera, so it is set before the
        // component is added.
        show.Transform.Position = new(95, 0.01f, 7);
        show.Add<StreetShow>();
        (string Look, Vector4 Value)[] looks =
        [
            (LookNames.Freeze, Vector4.One), (LookNames.Heat, new(0.8f, 0, 0, 0)), (LookNames.Shield, new(0.5f, 0, 0, 0)),
            (LookNames.Colour, new(1, 1, 1, 0.4f)),
        ];
        // Each look gets a hero of its own, 1.3 apart along z, so a new entry in the table
        // lengthens the line.
        for (int i = 0; i < looks.Length; i++)
            AddPerson("people/hero", new(99, 0, 3.5f + i * 1.3f), yaw: 60, pace: 0).Values.Set(looks[i].Look, looks[i].Value);
    }

    private SceneObject Put(string model, Vector3 place, float yaw, float size = 1)
    {
        var thing = scene.AddObject(model);
        thing.Transform.LocalScale = new(size);
        thing.Transform.Place(place, Rotations.Yaw(yaw));
        thing.Add(new ModelRenderer { Model = world.Models.Get(model) });
        return thing;
    }

    /// <summary>
    /// Marks the renderer as owner of the model it is given, which Put does not do for models from
    /// world.Models.
    /// </summary>
    private void Show(string name, Model model, bool isGround = false)
        => scene.AddObject(name).Add(new ModelRenderer { Model = model, OwnsModel = true, IsGround = isGround });

    private void AddLamp(Vector3 place, Vector3 toward, Vector3 colour, float reach, float cone, bool casts = false)
    {
        var lamp = scene.AddObject("Lamp");
        lamp.Transform.Place(place, Rotations.Look(toward));
        lamp.Add(new Lamp { Colour = colour, Reach = reach, ConeDegrees = cone, IsStreetLamp = true, CastsShadow = casts });
    }

    /// <summary>
    /// Even kinds take the letter m and odd ones w, and the file numbers start at 1: kind 0 gives
    /// m_v1 and kind 11 gives w_v12.
    /// </summary>
    private static string Civilian(int kind) => $"people/skin_type_civilian_{(kind % 2 == 0 ? 'm' : 'w')}_v{kind + 1}";

    /// <summary>
    /// Remainder that stays within 0 to count - 1 for negative numbers too: Wrap(-7, 3) goes from
    /// -1 to 2. The count must be positive.
    /// </summary>
    private static int Wrap(int number, int count) => (number % count + count) % count;
}
