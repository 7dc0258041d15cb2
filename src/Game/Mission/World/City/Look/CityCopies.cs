using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Mission.World.City.Blocks;
using Halyard.Game.Mission.World.City.Paths;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>Trees, lamps and what else stands in the city a thousand times: one renderer for each kind.</summary>
internal static class CityCopies
{
    /// <summary>Metres from which on things of the street are left out.</summary>
    private const float Reach = 420;

    /// <summary>Where the light of a street lamp shines, just below its glass, as seen from its foot.</summary>
    public static readonly Vector3 LampHead = new(0, 5.78f, 1.5f);

    /// <summary>The models of trees are about this high.</summary>
    private const float TreeHeight = 7;

    public static void Add(Scene scene, CityContent city)
    {
        var places = new SortedDictionary<string, List<Matrix4x4>>();
        var tints = new Dictionary<string, List<Vector4>>();
        foreach (var tile in city.Tiles)
        {
            foreach (var tree in tile.Trees) AddTree(tree);
            foreach (var thing in tile.Things)
                if (TileModeller.Modelled.Contains(thing.Kind) && thing.Kind != "car") AddPlace(thing.Kind, PlaceOf(thing, city), Vector4.One);
        }
        foreach (var (kind, copies) in places)
        {
            bool isTree = !TileModeller.Modelled.Contains(kind);
            scene.AddObject(kind).Add(new CopiesRenderer
            {
                Model = scene.World.Models.Get("city/" + kind),
                Places = [.. copies],
                Tints = [.. tints[kind]],
                Reach = isTree ? 0 : Reach,
            });
        }

        ParkedCars.Add(scene, city);

        void AddTree(Tree tree)
        {
            float size = tree.Height / TreeHeight, spin = tree.At.X * 37 + tree.At.Y * 91, shade = 0.86f + 0.28f * MathF.Abs(MathF.Sin(spin));
            var ground = new Vector3(tree.At.X, city.Ground.At(tree.At), tree.At.Y);
            AddPlace(tree.Kind, Rotations.Compose(ground, Rotations.Yaw(spin), new(size, size * (0.92f + 0.16f * shade), size)), new(shade * 0.62f, shade * 0.68f, shade * 0.6f, 1));
        }

        void AddPlace(string kind, Matrix4x4 place, Vector4 tint)
        {
            if (!places.TryGetValue(kind, out var copies))
            {
                places[kind] = copies = [];
                tints[kind] = [];
            }
            copies.Add(place);
            tints[kind].Add(tint);
        }
    }

    /// <summary>Where all street lamps shine from.</summary>
    public static Vector3[] LampsOf(CityContent city)
    {
        var lamps = city.Tiles.SelectMany(tile => tile.Things).Where(thing => thing.Kind == "lamp");
        return [.. lamps.Select(lamp => Vector3.Transform(LampHead, PlaceOf(lamp, city)))];
    }

    public static Matrix4x4 PlaceOf(Thing thing, CityContent city)
    {
        float height = city.Ground.At(thing.At) + FootWays.KerbHeight;
        // The arm of a lamp reaches over the road, which lies to the left of its direction.
        float turn = thing.Kind == "lamp" ? thing.Turn - 90 : thing.Turn;
        return Rotations.Compose(new(thing.At.X, height, thing.At.Y), Rotations.Yaw(turn), Vector3.One);
    }
}
