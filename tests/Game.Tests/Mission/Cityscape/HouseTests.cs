using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Look;
using Halyard.City.Look.Houses;
using Halyard.City.Plan;
using Halyard.Engine.Content;
using Halyard.Engine.Models;
using Halyard.Engine.Physics;

namespace Halyard.Game.Tests.Mission.Cityscape;

public sealed class HouseTests : IDisposable
{
    private const float Wide = 25.6f, Deep = 12;

    private static readonly CityPlan Plan = CityPlan.Parse(File.ReadAllBytes(ContentFolder.Find().PathOf("city/city.json")));
    private static readonly ShopSigns Signs = new(Plan);

    private readonly TestWorld test = new();

    public void Dispose() => test.Dispose();

    [Fact]
    public void Every_front_of_the_plan_can_be_built_and_shows_rooms()
    {
        var kinds = Plan.Kinds.Values.Where(kind => kind.Form != BlockForm.Stack);
        foreach (string facade in kinds.SelectMany(kind => kind.Facades ?? []).Distinct())
            foreach (float roof in (float[])[0, 3])
            {
                using var sketch = Draw(House(0, 5) with { Facade = facade, RoofHeight = roof, HasShops = true });
                var model = sketch.Build(facade, Surfaces());
                var mesh = model.Parts[0].Levels[0];
                Assert.All(mesh.Indices, index => Assert.True(float.IsFinite(mesh.PositionAt(index).LengthSquared()), facade));
                Assert.Contains(model.Materials, material => material.Name == facade && material.GlowImage != null);
                Assert.Contains(model.Materials, material => material.Interior == Interior.Shops);
            }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void On_a_slope_every_door_is_a_step_above_the_pavement(bool hasShops)
    {
        var wall = new HouseWall(House(0, 3) with { Pavement = [-3, -Building.Doorstep, 0, -3], HasShops = hasShops }, 0);
        var steps = new List<float>();
        foreach (var frontage in wall.Frontages)
            if (frontage.Door >= 0) steps.Add(frontage.Floor - wall.PavementAt(wall.MiddleOf(frontage.Door)));
        Assert.True(steps.Count >= 2);
        Assert.All(steps, step => Assert.InRange(step, 0, 0.5f));
    }

    [Theory]
    [InlineData(Wide, 2, 2)]
    [InlineData(Wide, 7, 6)]
    [InlineData(Wide + 5, 7, 0)]
    public void A_side_wall_is_blank_only_as_far_as_a_neighbour_hides_it(float neighbourAt, int neighbourStoreys, int blankStoreys)
    {
        Building house = House(0, 6), neighbour = House(neighbourAt, neighbourStoreys);
        Assert.Equal(blankStoreys, new HouseWall(PartyWalls.Measure(house, [house, neighbour]), 1).FirstFreeStorey);
    }

    [Fact]
    public void A_side_wall_goes_on_with_windows_behind_a_shallower_neighbour()
    {
        const float shallow = 5;
        Building house = House(0, 3), neighbour = House(Wide, 6);
        neighbour = neighbour with { Corners = [.. neighbour.Corners.Select(corner => corner with { Y = Math.Min(corner.Y, shallow) })] };
        var measured = PartyWalls.Measure(house, [house, neighbour]);
        Assert.Equal([WallUse.Street, WallUse.Party, WallUse.Court, WallUse.Court, WallUse.Court], measured.Walls);
        Assert.Equal(shallow, measured.Corners[2].Y, 1f);
        Assert.Equal([3, 0], [new HouseWall(measured, 1).FirstFreeStorey, new HouseWall(measured, 2).FirstFreeStorey]);
    }

    [Fact]
    public void No_large_blind_wall_stays_bare()
    {
        const float painted = 0.01f, leastShare = 0.4f;
        int blind = 0;
        foreach (string facade in Plan.Kinds.Values.Where(kind => kind.Form == BlockForm.Row).SelectMany(kind => kind.Facades ?? []).Distinct())
            for (float left = 0; left < 60; left += 3)
            {
                var house = House(left, 6) with { Facade = facade, Walls = [WallUse.Street, WallUse.Court, WallUse.Court, WallUse.Party] };
                var wall = new HouseWall(house, 1);
                if (!wall.BearsPicture) continue;
                using var sketch = Draw(house);
                var mesh = sketch.Build(facade, Surfaces()).Parts[0].Levels[0];
                float covered = 0;
                foreach (var corners in mesh.Indices.Select(index => mesh.PositionAt(index)).Chunk(3))
                {
                    var span = Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]) / 2;
                    if (corners.All(corner => corner.X > left + Wide + painted)) covered += MathF.Abs(span.X);
                }
                Assert.True(covered > leastShare * Deep * house.Top, $"{facade} at {left}: {covered / (Deep * house.Top):P0}");
                blind++;
            }
        Assert.True(blind > 40);
    }

    [Theory]
    [InlineData(1.6f, 1.6f, true)]
    [InlineData(0.3f, 1.6f, false)]
    [InlineData(1.6f, 0.3f, false)]
    public void A_shot_finds_the_glass_between_the_bricks(float right, float up, bool isPane)
    {
        var house = House(0, 4) with { Facade = "shutters" };
        var wall = new HouseWall(house, 0);
        Assert.Equal(isPane, new WindowPanes([house]).IsAt(wall.Frame.At(2 * wall.RoomWidth + right, wall.FloorOf(1) + up)));
    }

    /// <summary>Aerials, pots and ridge caps are too thin to count.</summary>
    [Theory]
    [InlineData("sash", 3.4f)]
    [InlineData("works", 0)]
    [InlineData("hotel", 0)]
    public void Feet_find_what_the_eye_sees_on_a_roof(string facade, float roof)
    {
        const float wideEnough = 0.25f, tolerance = 0.2f;
        var house = House(0, 4) with { Facade = facade, RoofHeight = roof };
        using var sketch = Draw(house);
        var mesh = sketch.Build(facade, Surfaces()).Parts[0].Levels[0];
        test.AddObject("House").Add(new MeshCollider { Mesh = sketch.BuildSolid()! });
        test.Step(1);
        int felt = 0;
        foreach (var corners in mesh.Indices.Select(index => mesh.PositionAt(index)).Chunk(3))
        {
            Vector3 middle = (corners[0] + corners[1] + corners[2]) / 3, span = Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]);
            float longest = Enumerable.Range(0, 3).Max(i => Vector3.Distance(corners[i], corners[(i + 1) % 3]));
            if (middle.Y <= house.Top + tolerance || span.Y / longest < wideEnough) continue;
            var hit = test.World.Physics.Ray(middle + Vector3.UnitY * 20, -Vector3.UnitY, 20 + tolerance, test.World.Layers.Mask("Default"));
            Assert.True(hit.Found, $"Nothing to stand on at {middle}.");
            felt++;
        }
        Assert.True(felt > 10);
    }

    [Fact]
    public void A_house_that_nobody_will_look_at_is_as_solid_as_one_that_is_drawn()
    {
        using MeshSketch drawn = Draw(House(0, 3)), unseen = Draw(House(0, 3), isDrawn: false);
        SolidMesh whole = drawn.BuildSolid()!, same = unseen.BuildSolid()!;
        Assert.Equal((whole.TriangleCount, whole.Bounds), (same.TriangleCount, same.Bounds));
        Assert.Equal((false, true), (drawn.IsEmpty, unseen.IsEmpty));
    }

    /// <summary>In a row along the x axis, its front to the south.</summary>
    private static Building House(float left, int storeys) => new(
        [new(left, 0), new(left + Wide, 0), new(left + Wide, Deep), new(left, Deep)], BuildingForm.Row,
        Bottom: -4, Floor: 0, Top: storeys * Building.Storey + Building.TallerGroundFloor, RoofHeight: 0, "sash", PaintColour.White, PaintColour.White,
        [WallUse.Street, WallUse.Party, WallUse.Court, WallUse.Party], [false, true, false, true], HasShops: false);

    private static MeshSketch Draw(Building house, bool isDrawn = true)
    {
        var sketch = new MeshSketch(isDrawn);
        new BuildingModeller(sketch, Signs).AddBody(house);
        new BuildingTrimmer(sketch, Signs).Trim(house);
        return sketch;
    }

    private Surfaces Surfaces() => new(test.World.Models.Get("city/surfaces"));
}
