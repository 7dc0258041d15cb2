using System.Numerics;
using Halyard.City;
using Halyard.City.Blocks;
using Halyard.City.Checks;
using Halyard.City.Look;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Common;
using Halyard.Game.Mission.Cityscape;

namespace Halyard.Game.Tests.Mission.Cityscape;

/// <summary>Goes over the finished city tile by tile and feels it with rays, as wheels and feet will.</summary>
internal sealed class CitySurvey : IDisposable
{
    /// <summary>Metres between two rays along a way.</summary>
    private const float Stride = 2;

    /// <summary>A car that is further above or below its lane drops out of the traffic.</summary>
    private const float LaneTolerance = 0.5f;

    private const float PavementTolerance = 1, ThingTolerance = 0.35f;
    private const float HalfCar = 0.95f, Bumper = 0.6f, VanRoof = 2.6f, Head = 1.6f;

    private readonly TestWorld test = new();
    private readonly CityContent city;
    private readonly List<(string Rule, Vector3 Spot, string What)> faults = [];

    public CitySurvey(CityContent city)
    {
        this.city = city;
        test.World.Picture.IsDrawn = false;
        var scene = new CityScene(city);
        test.World.Scenes.Register(new("City", scene.Build) { Prepare = scene.Prepare });
        test.World.Scenes.Load("City", LoadMode.Alone);
        test.World.Frame(0);
        test.World.Scenes.FindComponent<CityWalkways>()!.IsEnabled = false;
    }

    private PhysicsSpace Physics => test.World.Physics;

    public IEnumerable<BrokenRule> Broken()
    {
        var eye = test.AddObject("Eye").Add(new Eye()).Transform;
        var lanes = LinksOf(city.Cars);
        var pavements = LinksOf(city.People);
        for (int i = 0; i < city.Tiles.Length; i++)
        {
            // Up one column and down the next, so that most of what is needed is there already.
            int column = i / Tile.Side, row = i % Tile.Side;
            var tile = new Tile(column, column % 2 == 0 ? row : Tile.Side - 1 - row);
            eye.Position = new(tile.Centre.X, 0, tile.Centre.Y);
            test.Step(2);
            foreach (var (from, to) in lanes[tile]) Drive(from, to);
            foreach (var (from, to) in pavements[tile]) Walk(from, to);
            CheckFeet(city.Tiles[tile.Index]);
            foreach (var thing in city.Tiles[tile.Index].Things) Touch(thing);
        }
        return faults.GroupBy(fault => fault.Rule, fault => $"{fault.What} {fault.Spot:F1}").Select(rule => new BrokenRule(rule.Key, [.. rule]));
    }

    public void Dispose() => test.Dispose();

    private static ILookup<Tile, (Vector3 From, Vector3 To)> LinksOf(RoadMap map) => Enumerable.Range(0, map.Count)
        .SelectMany(i => map[i].LinkedPointIndexes.Select(link => (From: map[i].Point, To: map[link].Point)))
        .ToLookup(link => Tile.At(new(link.From.X, link.From.Z)));

    private void Drive(Vector3 from, Vector3 to)
    {
        CheckGround("every lane lies on its road", from, to, LaneTolerance);
        var aside = Vector3.Cross(Vector3.UnitY, to - from).Unit() * HalfCar;
        foreach (var offset in (Vector3[])[aside + Vector3.UnitY * Bumper, Vector3.UnitY * Bumper - aside, Vector3.UnitY * VanRoof])
            if (!CheckRoom("nothing stands in a lane", from + offset, to + offset, MissionLayers.Ground(test.World.Layers))) return;
    }

    /// <summary>People step round a bench or a post, but not round a house.</summary>
    private void Walk(Vector3 from, Vector3 to)
    {
        CheckGround("every pavement lies on the ground", from, to, PavementTolerance);
        CheckRoom("no pavement leads through a wall", from + Vector3.UnitY * Head, to + Vector3.UnitY * Head, MissionLayers.Cover(test.World.Layers));
    }

    private void CheckGround(string rule, Vector3 from, Vector3 to, float tolerance)
    {
        int strides = (int)(Vector3.Distance(from, to) / Stride) + 1;
        for (int i = 0; i < strides; i++)
        {
            var spot = Vector3.Lerp(from, to, i / (float)strides);
            if (HasGround(spot, tolerance)) continue;
            var ground = Physics.Ray(spot + Vector3.UnitY * 3, -Vector3.UnitY, 30, MissionLayers.Ground(test.World.Layers));
            faults.Add((rule, spot, ground.Found ? $"{ground.Point.Y - spot.Y:F1} m to {ground.Collider!.Object.Name}" : "no ground"));
            return;
        }
    }

    private bool CheckRoom(string rule, Vector3 from, Vector3 to, QueryFilter obstacles)
    {
        var hit = Physics.Ray(from, to - from, Vector3.Distance(from, to), obstacles);
        if (hit.Found) faults.Add((rule, hit.Point, $"{hit.Substance} of {hit.Collider!.Object.Name} on the way from {from:F0} to {to:F0}"));
        return !hit.Found;
    }

    private void CheckFeet(TileContent tile)
    {
        foreach (var thing in tile.Things)
            if (city.Plan.Things[thing.Kind].On is Mount.Ground or Mount.Road) Stand(thing.Kind, CityCopies.PlaceOf(thing, city).Translation);
        foreach (var building in tile.Buildings)
        {
            // The upper bodies of a tower stand on the lower ones.
            if (building.Form is BuildingForm.Shaft or BuildingForm.Crown) continue;
            foreach (var corner in building.Corners)
            {
                float ground = city.Ground.Heights.At(corner);
                if (ground < building.Bottom) faults.Add(("no house floats", new(corner.X, building.Bottom - ground, corner.Y), building.Form.ToString()));
                // A ground floor that is dug into a slope has a blank wall there.
                if (ground > building.Floor + BuildingModeller.GroundFloor)
                    faults.Add(("no house sinks", new(corner.X, ground - building.Floor, corner.Y), building.Form.ToString()));
            }
        }

        void Stand(string kind, Vector3 foot)
        {
            if (!HasGround(foot, ThingTolerance, test.World.Layers.Mask("Terrain"))) faults.Add(("nothing floats or sinks", foot, kind));
        }
    }

    /// <summary>From above and from the front; only firm things may stop the camera.</summary>
    private void Touch(Thing thing)
    {
        const float gap = 0.05f;
        var kind = city.Plan.Things[thing.Kind];
        // Props are solid only in a mission, around its hero.
        if (kind.Prop != null || kind.Boxes is not [var (foot, size), ..]) return;
        var place = CityCopies.PlaceOf(thing, city);
        var layer = test.World.Layers.Mask(kind.Solid == Solidity.Thin ? [MissionLayers.Thin] : [MissionLayers.Default, MissionLayers.Furniture]);
        var middle = foot + Vector3.UnitY * size.Y / 2;
        foreach (var outside in (Vector3[])[new(0, size.Y / 2 + gap, 0), new(0, 0, size.Z / 2 + gap)])
        {
            Vector3 from = Vector3.Transform(middle + outside, place), way = Vector3.Transform(middle, place) - from;
            if (!Physics.Ray(from, way, way.Length(), layer).Found) faults.Add(("solid things can be felt", from, thing.Kind));
        }
    }

    private bool HasGround(Vector3 spot, float tolerance, QueryFilter? ground = null)
    {
        var filter = ground ?? MissionLayers.Ground(test.World.Layers);
        // A ray may slip down the hairline between two kinds of ground.
        return Finds(spot) || Finds(spot + new Vector3(0.02f, 0, 0.01f));

        bool Finds(Vector3 place) => Physics.Ray(place + Vector3.UnitY * tolerance, -Vector3.UnitY, 2 * tolerance, filter).Found;
    }
}
