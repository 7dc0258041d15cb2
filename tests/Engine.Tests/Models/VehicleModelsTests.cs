/*
 * Loads vehicle models from the content folder and compares them with a table of expected sizes
 * and node names. Vehicles feeds the size test directly and, through Names, the wreck test; the
 * last test takes those names away from the folder's files and demands that the rest be parked
 * cars. xUnit constructs the class anew for each case, so the log and the library never carry
 * anything over from another. AssertWithin ends three of the tests by checking the detail levels
 * and the log.
 */
using System.Numerics;
using Halyard.Engine.Content;
using Halyard.Engine.Logging;
using Halyard.Engine.Models;

namespace Halyard.Engine.Tests.Models;

public sealed class VehicleModelsTests
{
    /// <summary>Metres by which a model may differ from its stated size.</summary>
    private const float Leeway = 0.1f;

    /// <summary>
    /// Names are parted by single spaces and later cut up by Split(' '), so the space that ends the
    /// first literal must stay: without it StandR and HeadLightL would be looked up as one node.
    /// </summary>
    private const string CarWithoutDoors = "WheelFL WheelFR WheelRL WheelRR Steering HandL HandR SeatL SeatR StandL StandR "
        + "HeadLightL HeadLightR TailLightL TailLightR BrakeLightL BrakeLightR Engine Exhaust";

    private const string Car = CarWithoutDoors + " DoorFL DoorFR";
    private const string CarWithBeacons = Car + " BeaconL BeaconR";
    private const string Motorbike = "Steering WheelF WheelR SeatF SeatR StandL StandR HandL HandR FootL FootR HeadLight TailLight BrakeLight Engine Exhaust";

    private const string Helicopter = "Rotor TailRotor RotorDisc TailRotorDisc Stick HandL HandR SeatL SeatR StandL StandR MuzzleL "
        + "HeadLightL HeadLightR TailLight Engine Exhaust";

    private const string Tank = "Turret Barrel Muzzle TrackL TrackR WheelL0 WheelL5 WheelR0 WheelR5 IdlerL IdlerR SprocketL SprocketR SeatL HandL HandR "
        + "StandL StandR HeadLightL HeadLightR TailLightL TailLightR BrakeLightL BrakeLightR Engine Exhaust";

    /// <summary>All parts together, from near to far.</summary>
    private static readonly int[] Triangles = [7000, 3000, 1000];

    /// <summary>Hundreds of them are in sight at once, nearly all far away.</summary>
    private static readonly int[] ParkedTriangles = [6500, 1700, 550];

    /// <summary>
    /// The library is given this log and AssertWithin reads it afterwards, so both have to use the
    /// same instance.
    /// </summary>
    private readonly Log log = new();
    private readonly ModelLibrary library;

    public VehicleModelsTests() => library = new(ContentFolder.Find(), log);

    /// <summary>File, width with mirrors, height, length, nodes.</summary>
    public static TheoryData<string, float, float, float, string> Vehicles => new()
    {
        { "sedan_a", 1.88f, 1.58f, 3.8f, Car },
        { "sedan_b", 2.04f, 1.51f, 4.51f, Car },
        { "sedan_c", 2.1f, 1.51f, 5.04f, Car },
        { "quest_car", 2.04f, 1.66f, 4.51f, Car },
        { "van", 2.16f, 2.22f, 5.26f, Car },
        { "lamp_van", 2.16f, 2.52f, 5.26f, Car },
        { "bakery_van", 2.16f, 2.22f, 5.26f, Car },
        { "luxury_a", 2.14f, 1.66f, 5.47f, Car },
        { "coupe_a", 2.1f, 1.34f, 4.2f, Car },
        { "coupe_b", 2.24f, 1.39f, 4.38f, Car },
        { "offroad", 2.06f, 2.17f, 4.64f, Car },
        { "beach_car", 1.88f, 1.78f, 3.82f, CarWithoutDoors },
        { "taxi", 2.06f, 1.88f, 4.46f, Car },
        { "ambulance", 2.16f, 2.42f, 5.44f, CarWithBeacons },
        { "police", 2.04f, 1.65f, 4.51f, CarWithBeacons },
        { "police2", 2.16f, 1.59f, 4.76f, CarWithBeacons },
        { "offroad_with_lights", 2.06f, 2.06f, 4.55f, CarWithBeacons },
        { "kerbside", 1.96f, 1.63f, 4.2f, Car },
        { "diversion", 2.04f, 1.51f, 4.51f, Car },
        { "give_way", 2.24f, 1.39f, 4.38f, Car },
        { "slow", 2.16f, 2.22f, 5.26f, Car },
        { "scenic_route", 2.06f, 2.17f, 4.64f, Car },
        { "under_repair", 2.06f, 2.17f, 4.64f, Car },
        { "moto_chopper", 0.81f, 1.42f, 2.58f, Motorbike },
        { "moto_mountain", 0.82f, 1.23f, 2.21f, Motorbike },
        { "moto_sport", 0.68f, 1.04f, 2.08f, Motorbike },
        { "helicopter", 6.89f, 3.18f, 9.41f, Helicopter + " MuzzleR" },
        { "police_helicopter", 6.89f, 3.18f, 9.41f, Helicopter + " BeaconL BeaconR" },
        { "tank", 3.44f, 3.39f, 7.17f, Tank + " MuzzleL" },
        { "police_tank", 3.44f, 3.39f, 6.59f, Tank + " BeaconL BeaconR" },
        { "main_quest_tank", 3.44f, 3.65f, 7.86f, Tank + " MuzzleL" },
        { "brawl_quest_tank", 3.44f, 3.39f, 7.17f, Tank + " MuzzleL" },
        { "shark_submarine", 4.3f, 3.76f, 10.37f, "Tail Propeller MuzzleL MuzzleR Waterline SeatL StandL HeadLightL HeadLightR Engine" },
        { "speedboat", 2.21f, 1.78f, 6.73f,
            "Propeller Rudder Steering Waterline SeatL SeatR StandL StandR HandL HandR HeadLightL HeadLightR Engine Exhaust" },
        { "plane", 8.48f, 2.73f, 7.35f,
            "Propeller PropellerDisc GearL GearR GearF WheelL WheelR WheelF FlapL FlapR Elevator Rudder Stick SeatL StandL HandL HandR MuzzleL MuzzleR Engine Exhaust" },
        { "mech", 3.02f, 4.36f, 2.72f,
            "Torso ThighL ShinL FootL ThighR ShinR FootR GunL GunR MuzzleL MuzzleR SeatL StandL HandL HandR HeadLightL TailLightL BrakeLightL Engine Exhaust" },
        { "ball", 2.33f, 2.39f, 2.4f, "Shell ShellL ShellR SeatL StandL HandL HandR HeadLight Engine" },
        { "gun_turret", 2.76f, 1.9f, 2.76f, "Lift Lowered Turret Barrel MuzzleL MuzzleR Engine" },
        { "end_of_limit", 2.18f, 1.42f, 4.66f, Car },
        { "hydrant", 2.16f, 2.8f, 5.48f, CarWithBeacons + " Turret Barrel Muzzle" },
        { "filter_lane", 0.78f, 1.38f, 2.3f, Motorbike },
        { "weak_bridge", 3.44f, 3.37f, 6.62f, Tank + " MuzzleL" },
        { "low_flying", 6.89f, 3.18f, 9.41f, "Rotor TailRotor RotorDisc TailRotorDisc SeatL StandL MuzzleL MuzzleR HeadLightL HeadLightR Engine Exhaust" },
        { "side_wind", 7.5f, 3.2f, 8.5f, "GearL GearR GearF WheelL WheelR WheelF FlapL FlapR Elevator Rudder SeatL StandL Muzzle MuzzleL MuzzleR Engine Exhaust" },
        { "roundabout", 2.35f, 2.42f, 2.42f, "Shell ShellL ShellR SeatL StandL Engine" },
        { "deep_water", 4.3f, 3.76f, 10.37f, "Tail Propeller MuzzleL MuzzleR Waterline SeatL StandL HeadLightL HeadLightR Engine" },
        { "bicycle", 0.6f, 1.12f, 1.75f, "Steering WheelF WheelR Crank PedalL PedalR SeatF SeatR StandL StandR HandL HandR FootL FootR Engine" },
    };

    /// <summary>
    /// Takes the first column of Vehicles, so a new row there also needs a model with _wreck added
    /// to its name.
    /// </summary>
    public static TheoryData<string> Names => new(Vehicles.Select(row => row.Data.Item1));

    [Theory]
    [MemberData(nameof(Vehicles))]
    public void A_vehicle_has_its_size_its_nodes_and_few_enough_triangles(string name, float width, float height, float length, string nodes)
    {
        var vehicle = library.Get("vehicles/" + name);

        var size = vehicle.Bounds.Max - vehicle.Bounds.Min;
        // X is width, Y height and Z length, in the order of the table's columns. The sign is
        // dropped, so a model may be too large or too small by less than 0.1: sedan_a passes with
        // a width between 1.78 and 1.98.
        var error = Vector3.Abs(size - new Vector3(width, height, length));
        Assert.True(error is { X: < Leeway, Y: < Leeway, Z: < Leeway }, $"It measures {size}.");
        // FindNode answers with an index, and a negative one means that the name is unknown. Nodes
        // beyond the list are not reported, so a model may have more than its row names.
        Assert.All(nodes.Split(' '), node => Assert.True(vehicle.FindNode(node) >= 0, $"{node} is missing."));
        Assert.Contains(vehicle.Materials, material => material.Paint > 0);
        AssertWithin(Triangles, vehicle);
    }

    [Theory]
    [InlineData("sedan_b", 1.35f, 0.76f, 0.33f)]
    [InlineData("police", 1.35f, 0.76f, 0.33f)]
    [InlineData("coupe_b", 1.3f, 0.8f, 0.33f)]
    [InlineData("van", 1.65f, 0.82f, 0.35f)]
    [InlineData("ambulance", 1.65f, 0.82f, 0.35f)]
    [InlineData("offroad", 1.4f, 0.84f, 0.42f)]
    public void Wheels_stand_on_the_ground_round_the_origin_and_the_driver_sits_on_the_left(string name, float axle, float halfTrack, float radius)
    {
        var car = library.Get("vehicles/" + name);
        var rest = car.RestPose();
        // Uses the node's index in the rest pose, whose entries therefore have to follow the order
        // of the model's nodes.
        Vector3 At(string node) => rest[car.FindNode(node)].Translation;

        // Left is negative X and forward is positive Z. For sedan_b the front left hub belongs at
        // (-0.76, 0.33, 1.35) and the rear right one at (0.76, 0.33, -1.35). A hub as high as the
        // wheel's radius puts the tyre on the ground at Y 0, and two opposite corners pin down the
        // origin between them.
        Assert.True(Vector3.Distance(At("WheelFL"), new(-halfTrack, radius, axle)) < 0.001f, $"The front left hub is at {At("WheelFL")}.");
        Assert.True(Vector3.Distance(At("WheelRR"), new(halfTrack, radius, -axle)) < 0.001f, $"The rear right hub is at {At("WheelRR")}.");
        Assert.Equal(0, car.Bounds.Min.Y, 0.02f);
        Assert.True(At("SeatL").X < 0 && At("Steering").X == At("SeatL").X && At("Steering").Z > At("SeatL").Z);
        Assert.True(At("StandL").X < car.Bounds.Min.X && At("StandR").X > car.Bounds.Max.X);
        Assert.True(At("HeadLightL").Z > axle && At("BrakeLightL").Z < -axle);
        // Assert.Single returns the one match, so this also fails if no material is called Glass,
        // or more than one.
        Assert.Equal(Surface.Glass, Assert.Single(car.Materials, material => material.Name == "Glass").Surface);
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void A_wreck_is_one_piece_and_what_flies_off_without_glass_and_as_long_as_the_vehicle_was(string name)
    {
        var (whole, wreck) = (library.Get("vehicles/" + name), library.Get($"vehicles/{name}_wreck"));

        // Parts whose names begin with Loose are set aside, and exactly one other may remain.
        // AssertWithin asks for a part called Body, so the remaining one has to be that.
        Assert.Single(wreck.Parts, part => !part.Name.StartsWith("Loose", StringComparison.Ordinal));
        Assert.True(wreck.FindNode("Engine") >= 0);
        Assert.DoesNotContain(wreck.Materials, material => material.Surface == Surface.Glass);
        // The ratio is taken from the measured bounds: a vehicle 4 long may leave a wreck between
        // 3.4 and 4.4.
        Assert.InRange((wreck.Bounds.Max.Z - wreck.Bounds.Min.Z) / (whole.Bounds.Max.Z - whole.Bounds.Min.Z), 0.85f, 1.1f);
        AssertWithin(Triangles, wreck);
    }

    [Theory]
    [InlineData("sedan_b")]
    [InlineData("parked_taxi")]
    public void Number_plates_hold_four_digits_for_each_of_three_places_where_the_shader_looks_for_them(string name)
    {
        var mesh = Assert.Single(library.Get("vehicles/" + name).DrawnParts).Levels[0];
        // The texture is treated as a grid of 32 by 16 cells. Multiplying a coordinate by the grid
        // and subtracting the cell gives the place within cell (21, 4), from 0 to 1 across: u =
        // 21.5 / 32 gives 0.5.
        var (cells, cell, height) = (new Vector2(32, 16), new Vector2(21, 4), 0.29f);

        var within = Enumerable.Range(0, mesh.VertexCount).Select(corner => mesh.TexcoordAt(corner) * cells - cell)
            .Where(place => place is { X: > 0 and < 1 } && MathF.Abs(place.Y - height) < 0.01f);

        // The stretch from 0.125 to 0.875 is split into twelve slots, four digits for each of
        // three places; a corner at 0.5 falls into slot 6. Distinct folds corners that share a
        // slot, and the comparison fails if a slot stays empty or a corner lands beyond the last.
        Assert.Equal(Enumerable.Range(0, 12), within.Select(place => (int)((place.X - 0.125f) / 0.75f * 12)).Distinct().Order());
    }

    [Fact]
    public void Every_other_file_is_a_cheap_parked_car_in_one_piece()
    {
        var files = Directory.GetFiles(ContentFolder.Find().PathOf("models/vehicles"), "*.glb").Select(Path.GetFileNameWithoutExtension);
        // Both the vehicle and its wreck are taken out for each row, such as van and van_wreck.
        string?[] others = [.. files.Except(Names.SelectMany(row => (string[])[row.Data, row.Data + "_wreck"]))];

        // An empty list would let the loop below pass without checking a single file.
        Assert.NotEmpty(others);
        foreach (string? name in others)
        {
            Assert.StartsWith("parked_", name);
            var car = library.Get("vehicles/" + name);
            Assert.Single(car.Parts);
            AssertWithin(ParkedTriangles, car);
        }
    }

    /// <summary>
    /// The number of budgets doubles as the number of detail levels that Body must have. The log is
    /// read last, once the model has been loaded, so a message from loading fails the test too.
    /// </summary>
    private void AssertWithin(int[] budgets, Model model)
    {
        Assert.Equal(budgets.Length, Assert.Single(model.Parts, part => part.Name == "Body").Levels.Length);
        ShippedModelsTests.AssertWithin(budgets, model);
        Assert.Empty(log.Recent());
    }
}
