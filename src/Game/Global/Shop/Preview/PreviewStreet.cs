/*
 * Builds the street in one pass under the object that AddTo receives, and returns the stage on
 * which the caller puts what it shows. AddTo first has Preload request the files, then adds houses
 * and ground, trees and lamps, props and bystanders, the moving traffic and the gulls. Put is the
 * common way to place a model by name, and AddActor gives a person an animator. After that the
 * components that were added keep the street moving by themselves.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Timelines;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>Builds the shop's set: a section of the street behind the menu, with parked cars, passers-by and gulls. It runs along x.</summary>
internal static class PreviewStreet
{
    /// <summary>
    /// Ends of the house rows along x, and the z of the road's centre line, in metres. The two
    /// lanes at z 3.2 and 10.8 lie 3.8 m to either side of Middle.
    /// </summary>
    private const float From = -118, To = 32, Middle = 7;

    private static readonly string[] Cars =
        ["vehicles/sedan_a", "vehicles/taxi", "vehicles/van", "vehicles/sedan_c", "vehicles/coupe_a", "vehicles/offroad"];

    private static readonly string[] People = [Civilian("m", 1), Civilian("w", 2), Civilian("m", 3), Civilian("w", 4), Civilian("m", 6), Civilian("w", 8)];

    /// <summary>Props on the pavement in sight of the stage.</summary>
    private static readonly (string Model, float X, float Z, float Yaw)[] Things =
    [
        ("bench", -1.5f, 15.7f, 0), ("tied_pram", -17, 15.6f, 200), ("postbox", -6.2f, 15.1f, 0), ("walking_pigeons", 1, 16.6f, 70),
        ("table", -9, 18, 20), ("floating_cup", -9, 18, 50), ("bin", -12.5f, 15, 0), ("planter", -25, 18.4f, 90), ("bicycles", -30, 15.6f, 0),
    ];

    /// <summary>People who stand there, and their clips.</summary>
    private static readonly (string Model, float X, float Z, float Yaw, string Clip)[] Bystanders =
    [
        (Civilian("w", 5), -4.2f, 17.6f, 100, "Phone"), (Civilian("m", 8), -10.2f, 17.1f, 40, "Read"), (Civilian("w", 3), -15.2f, 17, 60, "Talk"),
        (Civilian("m", 5), -14.4f, 17.9f, -125, "IdleShift"), (Civilian("w", 7), -27, 16.8f, 90, "IdleLook"), (Civilian("m", 2), -58, -2.4f, 80, "Talk"),
        (Civilian("w", 6), -57, -2.2f, -90, "IdleHips"),
    ];

    /// <summary>Loads the set's files in parallel, which building it would wait for in turn.</summary>
    public static void Preload(World world)
    {
        // The names must match those that AddTo puts, including the "city/" prefix of the props. A
        // model missing here is loaded only when Put asks for it.
        world.Preload.Models(["city/surfaces", "city/poplar", "city/lime", "city/lamp", "city/gull_level", "people/hero", .. Cars, .. People,
            .. Things.Select(thing => "city/" + thing.Model), .. Bystanders.Select(person => person.Model)]);
        world.Preload.Machines(Acting.Machine);
        world.Companion<StreetSigns>().Read(world.Content);
    }

    /// <returns>The stage: the middle of the road, facing away from the street's end.</returns>
    public static SceneObject AddTo(SceneObject set)
    {
        Preload(set.World);
        var houses = new StreetHouses(set.World);
        var models = houses.Row(From, To, true).Concat(houses.Row(From, To, false)).Select(house => house.Model);
        // StreetHouses makes these models for this set, so their renderers are marked as owners.
        // Those in Put are looked up by name in World.Models and are not.
        foreach (var model in models.Append(houses.Ground(From, To + 24)).Append(houses.End(From)))
            set.AddChild(model.Name).Add(new ModelRenderer { Model = model, OwnsModel = true });

        foreach (var (kerb, turn) in ((float, float)[])[(StreetHouses.NorthKerb - 1.3f, 0), (StreetHouses.SouthKerb + 1.3f, 180)])
        {
            // Trees stand 10 m apart from x = -12 to -102, every third one a poplar. Every second
            // tree has a lamp 5 m further on, midway to the next. The 77 degrees per tree show
            // another side of the same model each time.
            for (int i = 0; i < 10; i++)
            {
                Put(set, i % 3 == 2 ? "city/poplar" : "city/lime", new(-12 - i * 10, StreetHouses.KerbHeight, kerb), i * 77 + turn);
                if (i % 2 == 0) Put(set, "city/lamp", new(-17 - i * 10, StreetHouses.KerbHeight, kerb), turn);
            }
        }
        // The place is converted to world coordinates once, here, so the set must already be at
        // its final position when AddTo is called.
        set.Add(new Surroundings { Places = [set.Transform.ToWorld(new(-8, 3.5f, Middle))] });
        foreach (var (model, x, z, yaw) in Things) Put(set, "city/" + model, Pavement(x, z), yaw);
        // The fraction of x sets where the clip starts, so two people with the same clip need not
        // move in step: x = -15.2 gives 0.2, and -58 gives 0.
        foreach (var (model, x, z, yaw, clip) in Bystanders) AddActor(Put(set, model, Pavement(x, z), yaw)).Act(clip, over: 0, from: MathF.Abs(x) % 1);

        // Each side of the street has a life of its own.
        AddLife(People[..3], (new(To, 0, 3.2f), new(From + 4, 0, 3.2f)), (Pavement(-8, -3.4f), Pavement(-90, -3.4f)), 1.1f, -90);
        AddLife(People[3..], (new(From + 4, 0, 10.8f), new(To, 0, 10.8f)), (Pavement(-64, 16.4f), Pavement(8, 16.4f)), 12.9f, 90);
        for (int i = 0; i < 3; i++)
        {
            var circle = set.AddChild("Circling gull");
            (circle.Transform.LocalPosition, circle.Transform.LocalRotation) = (new(-12 - i * 5, 5 + i * 0.9f, Middle), Rotations.Yaw(i * 130));
            // The pivot turns and carries its gull around at 3.5 to 4.5 m. At 44, 37 and 30
            // degrees a second a round takes about 8, 10 and 12 seconds, so the gulls drift apart.
            circle.Add(new RotatingPreviewObjectForUpdate { RotateVector = Vector3.UnitY, Speed = 44 - i * 7 });
            Put(circle, "city/gull_level", new(-3.5f - i * 0.5f, 0, 0), 0).Transform.LocalRotation = Rotations.Euler(0, 0, -22);
        }
        var stage = set.AddChild("Stage");
        (stage.Transform.LocalPosition, stage.Transform.LocalRotation) = (new(10, 0, Middle), Rotations.Yaw(90));
        return stage;

        // Adds one controller for one side, so each side has at most one car and one person under
        // way. Its four parking points are at x = -22, -31, -40 and -49, of which two get a car.
        void AddLife(string[] people, (Vector3, Vector3) road, (Vector3, Vector3) footpath, float kerb, float yaw)
            => set.Add(new PreviewObjectsMovingController
            {
                Cars = Cars, NPCs = people, Roads = [road], Footpaths = [footpath],
                ParkingPoints = [.. Enumerable.Range(0, 4).Select(i => (new Vector3(-22 - i * 9, 0, kerb), yaw))],
            });

        static Vector3 Pavement(float x, float z) => new(x, StreetHouses.KerbHeight, z);
    }

    /// <summary>Adds an animator that also runs in a pause.</summary>
    public static Animator AddActor(SceneObject person)
        => person.Add(new Animator { Machine = person.World.Animation.GetMachine(Acting.Machine), Timing = AnimatorTiming.UnscaledFrames });

    private static string Civilian(string sex, int number) => $"people/skin_type_civilian_{sex}_v{number}";

    public static SceneObject Put(SceneObject set, string model, Vector3 place, float yaw)
    {
        var thing = set.AddChild(model);
        (thing.Transform.LocalPosition, thing.Transform.LocalRotation) = (place, Rotations.Yaw(yaw));
        thing.Add(new ModelRenderer { Model = set.World.Models.Get(model) });
        return thing;
    }
}
