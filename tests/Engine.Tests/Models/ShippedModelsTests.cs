using System.Numerics;
using System.Text.Json;
using Halyard.Engine.Animation;
using Halyard.Engine.Content;
using Halyard.Engine.Logging;
using Halyard.Engine.Models;

namespace Halyard.Engine.Tests.Models;

/// <summary>Whatever lies in the folders of content/models is read with the game's loader and measured. Vehicles have a test of their own.</summary>
public sealed class ShippedModelsTests : IDisposable
{
    /// <summary>An open parachute is worn too, and is larger than anything else that is.</summary>
    private const float WidestCanopy = 6.5f;

    /// <summary>Only the hero has one, so it is never seen from afar.</summary>
    private static readonly int[] Canopy = [2100, 2100, 2100];

    private static readonly ContentFolder Content = ContentFolder.Find();

    /// <summary>Triangles of all parts together, from near to far.</summary>
    private static readonly int[] Hero = [8000, 3000, 1400], Person = [6000, 2500, 1000], Tree = [1800, 600, 100];

    /// <summary>The hero in his human forms and bodies, and a boss.</summary>
    private static readonly string[] Rich = ["people/hero", "people/bearing_up", "people/skyrigger", "people/stevedore", "people/courier",
        "people/boss_coffin", "people/boss_coffin_awake", "people/boss_coffin_beaten"];

    private const int Prop = 500;

    private static readonly string[] Trees = ["apple", "cherry", "lime", "palm", "pine", "plane", "poplar"];

    /// <summary>Models that show several things, and how many.</summary>
    private static readonly Dictionary<string, int> Groups = new()
    {
        ["bicycles"] = 2, ["creels"] = 3, ["drums"] = 4, ["sacks"] = 4, ["hats_on_strings"] = 4, ["washing"] = 7, ["roof_washing"] = 7, ["lanterns"] = 12,
        ["bonfire"] = 4, // and three logs to sit on
        ["chimney_scarecrow"] = 2,
        ["floating_cup"] = 3, // with table and chair
        ["fountain"] = 2, // and its anchor
        ["laden_van"] = 2, // and its sack
        ["line"] = 2, ["linen_line"] = 2, ["work_line"] = 2, ["upward_washing"] = 2, // posts, and what hangs between them
        ["moored_piano"] = 2, // and the box that it is moored to
        ["metro_carriage"] = 2, // and its benches and straps
        ["mooring"] = 2, // and a coil of rope
        ["tideline"] = 2, // weed, and the shells in it
        ["pickup_hook"] = 2, ["pickup_whistle"] = 2, // and the label or cord of whoever lost it
        ["pickup_knot"] = 3, // strands
        ["pickup_strongman"] = 3, // with weight and stand
        ["sacks_in_rows"] = 60,
        ["stall"] = 5, // and four trays of fruit
        ["gift_stall"] = 5, // and six cups, five dolls, a case
        ["tied_pram"] = 2, // and its lamp post
        ["works"] = 2, // barriers, and their cones
    };

    private readonly Log log = new();
    private readonly ModelLibrary library;

    public ShippedModelsTests() => library = new(Content, log);

    /// <summary>Files, least and most metres along the longest side, most materials, most triangles if all have the same.</summary>
    public static TheoryData<string, float, float, int, int[]?> Families => new()
    {
        { "people/*", 1.5f, 3.1f, 1, Hero },
        { "clothes/*", 0.08f, 1.8f, 1, [5400, 2100, 1000] },
        { "weapons/*", 0.07f, 1.6f, 1, [1200, 500, 400] },
        { "city/*", 0.24f, 45, 3, null },
    };

    public void Dispose() => Assert.Empty(log.Recent());

    [Theory]
    [MemberData(nameof(Families))]
    public void Every_model_has_a_real_size_sound_meshes_few_materials_and_few_enough_triangles(
        string files, float shortest, float longest, int materials, int[]? triangles)
    {
        Assert.All(Load(files), model =>
        {
            var (size, isCanopy) = (model.Bounds.Size, model.Name.Contains("/canopy_"));
            Assert.InRange(MathF.Max(size.X, MathF.Max(size.Y, size.Z)), shortest, isCanopy ? WidestCanopy : longest);
            Assert.InRange(model.Materials.Length, 1, materials);
            Assert.All(model.Materials, material => Assert.True(material.ColourImage != null || material.Paint > 0 || material.Surface != Surface.Solid));
            AssertWithin(isCanopy ? Canopy : triangles ?? BudgetInCity(Path.GetFileName(model.Name)), model);
            foreach (var mesh in model.DrawnParts.SelectMany(part => part.Levels))
            {
                var vertices = mesh.Vertices();
                Assert.True(vertices.All(corner => float.IsFinite(corner.Position.LengthSquared())), $"{mesh.Name} has a corner that lies nowhere.");
                Assert.True(vertices.All(corner => corner.Facing().LengthSquared() > 0.9f), $"{mesh.Name} has a corner that faces nowhere.");
            }
        });
    }

    [Fact]
    public void Everybody_has_the_one_skeleton_and_stands_on_the_ground()
    {
        string[] bones = BoneNames(library.Get("people/hero"));
        Assert.All(Load("people/*"), person =>
        {
            Assert.Equal(bones, BoneNames(person));
            Assert.True(person.FindNode("Grip.L") >= 0 && person.FindNode("Grip.R") >= 0);
            Assert.InRange(person.Bounds.Min.Y, -0.1f, 0.02f);
            if (!Rich.Contains(person.Name)) AssertWithin(Person, person);
        });
    }

    /// <summary>Both halves of a body meet in the middle. Where they don't, one looks through the trousers of whoever runs.</summary>
    [Fact]
    public void Nobody_has_a_hole_between_the_thighs()
    {
        const float fine = 2000; // what lies closer together is one corner
        Assert.All(Load("people/*").Concat(Load("clothes/*")).Where(model => model.Skin != null), model =>
        {
            var mesh = model.Parts[0].Levels[0];
            var places = mesh.Vertices().Select(corner => Vector3.Round(corner.Position * fine)).ToArray();
            var edges = mesh.WithArrays().Indices.Chunk(3).SelectMany(face => new[] { (face[0], face[1]), (face[1], face[2]), (face[2], face[0]) })
                .Select(edge => (From: places[edge.Item1], To: places[edge.Item2])).Where(edge => edge.From != edge.To);
            // Neighbours run along the edge that they share in opposite directions.
            var between = edges.Where(edge => IsBetweenThighs(edge.From) && IsBetweenThighs(edge.To)).ToHashSet();
            int open = between.Count(edge => !between.Contains((edge.To, edge.From)));
            Assert.InRange(open, 0, 3); // a single small triangle is not seen
        });

        static bool IsBetweenThighs(Vector3 place) => MathF.Abs(place.X) < 0.012f * fine && place.Y is > 0.45f * fine and < 0.84f * fine;
    }

    [Fact]
    public void Passers_by_have_outfits_that_all_differ_and_exchange_colours_that_they_wear()
    {
        Assert.All(Load("people/skin_type_civilian_*"), person =>
        {
            var worn = person.Parts[0].Levels[0].Vertices().Select(corner => (int)(corner.Texcoord.Y * 16) * 32 + (int)(corner.Texcoord.X * 32)).ToHashSet();
            Assert.Equal(6, person.Outfits.Select(outfit => string.Join(' ', outfit.Swaps)).Distinct().Count());
            Assert.Contains(person.Outfits[1].Swaps, swap => worn.Contains(swap.From));
        });
    }

    [Fact]
    public void Suits_and_faces_fit_the_heros_bones_and_his_budget_in_any_mix()
    {
        var hero = library.Get("people/hero");
        var skinned = Load("clothes/*").Where(clothes => clothes.Skin != null).ToLookup(clothes => Assert.Single(clothes.Parts).Name);
        Assert.Equal(["Body", "Head"], skinned.Select(part => part.Key).Order());
        Assert.All(skinned.SelectMany(part => part), clothes => Assert.Equal(hero.Skin!.ToJoint, clothes.Skin!.ToJoint));
        // The picture reads every level with the shapes of the nearest.
        Assert.All(skinned["Head"].SelectMany(face => face.Parts[0].Levels),
            mesh => Assert.Equal(hero.Shapes.Select(shape => shape.Name), mesh.Shapes.Select(shape => shape.Name)));
        foreach (var suit in skinned["Body"])
            Assert.All(skinned["Head"], face => AssertWithin(Hero, library.Combine(library.Combine(hero, suit), face)));
    }

    [Theory]
    [InlineData("pistol_* rifle_* unique_* heavy_* robot_*", "Muzzle LeftHand")]
    [InlineData("smg_* shotgun_* rifle_a* rifle_c* pistol_p20 heavy_m*", "Muzzle LeftHand Case")]
    [InlineData("melee_* npc_* throw_*", "Muzzle")]
    public void Weapons_lie_in_the_fist_and_have_their_points_on_them(string files, string points)
    {
        const float leeway = 0.05f;
        Assert.All(files.Split(' ').SelectMany(file => Load("weapons/" + file)), weapon =>
        {
            var places = points.Split(' ').Select(point => Assert.Single(weapon.Nodes, node => node.Name == point).Position).Append(Vector3.Zero);
            Assert.All(places, place => Assert.InRange(Vector3.Distance(place, Vector3.Clamp(place, weapon.Bounds.Min, weapon.Bounds.Max)), 0, leeway));
            Assert.InRange(weapon.Bounds.Max.Z - places.First().Z, -leeway, 2 * leeway);
        });
    }

    [Fact]
    public void Every_clip_has_its_movement_for_the_one_skeleton_and_the_thing_that_it_holds()
    {
        var clips = new ClipSet("people/clips", Content, log);
        Assert.Subset(clips.Rig.Names.ToHashSet(), BoneNames(library.Get("people/hero")).ToHashSet());
        Assert.All(clips.All, clip => Assert.NotNull(clip.Frames));
        Assert.All(clips.All.Where(clip => clip.Holds != null), clip => Assert.Single(Load("weapons/" + clip.Holds)));
    }

    [Fact]
    public void Clips_are_read_once_until_their_files_change()
    {
        var folder = Directory.CreateTempSubdirectory("halyard");
        try
        {
            folder.CreateSubdirectory("models");
            var first = Read("clips_machines");
            var again = new ClipSet("moves", new(folder.FullName), log);
            Assert.Same(first.Rig, again.Rig);
            Assert.All(again.All, clip => Assert.Same(first.Find(clip.Name)!.Frames, clip.Frames));
            var changed = Read("clips_cell");
            Assert.NotSame(first.Rig, changed.Rig);
            Assert.All(changed.All, clip => Assert.NotNull(clip.Frames));
        }
        finally
        {
            folder.Delete(recursive: true);
        }

        ClipSet Read(string files)
        {
            foreach (string kind in (string[])["json", "glb"])
                File.WriteAllBytes($"{folder}/models/moves.{kind}", File.ReadAllBytes(Content.PathOf($"models/people/{files}.{kind}")));
            return new("moves", new(folder.FullName), log);
        }
    }

    [Fact]
    public void Everybody_in_the_records_who_is_no_robot_has_a_look()
    {
        var looks = JsonSerializer.Deserialize<Dictionary<string, string[]>>(File.ReadAllText(Content.PathOf("models/people/people.json")))!;
        string[] keys = [.. Keys("people"), .. Keys("bosses")];
        // Whoever is no type of passer-by names a model or a kind of skin in his record.
        var dressed = File.ReadLines(Content.PathOf("records/people-looks.csv")).Skip(1).Select(row => row.Split(',')).Where(row => row[1] + row[2] != "")
            .Select(row => row[0]).ToHashSet();
        Assert.All(keys.Where(key => !key.Contains("Transformer") && !dressed.Contains(key)), key => Assert.Contains(key, looks));
        Assert.All(looks.Values.SelectMany(names => names), name => Assert.True(File.Exists(Content.PathOf($"models/people/{name}.glb"))));

        static IEnumerable<string> Keys(string table) => File.ReadLines(Content.PathOf($"records/{table}.csv")).Skip(1).Select(row => row.Split(',')[0]);
    }

    private static int[] BudgetInCity(string name) => Trees.Contains(name) ? Tree : [Prop * Groups.GetValueOrDefault(name, 1)];

    internal static void AssertWithin(int[] triangles, Model model)
    {
        for (int level = 0; level < triangles.Length; level++)
        {
            // A part without simpler forms is drawn in full at every distance.
            int count = model.DrawnParts.Sum(part => part.Levels[Math.Min(level, part.Levels.Length - 1)].WithArrays().Indices.Length / 3);
            Assert.True(count <= triangles[level], $"{model.Name} has {count} triangles on level {level}.");
        }
    }

    private static string[] BoneNames(Model person) => [.. person.Skin!.Joints.Select(joint => person.Nodes[joint].Name)];

    /// <summary>Leaves out the files that are never shown: those of the clips, and that of the city's materials.</summary>
    private Model[] Load(string pattern)
    {
        string folder = Path.GetDirectoryName(pattern)!;
        var names = Directory.GetFiles(Content.PathOf("models/" + folder), Path.GetFileName(pattern) + ".glb")
            .Select(path => $"{folder}/{Path.GetFileNameWithoutExtension(path)}")
            .Where(name => !name.StartsWith("people/clips") && name != "city/surfaces");
        Model[] models = [.. names.Select(library.Load).ToArray().Select(loading => loading.Result)];
        Assert.NotEmpty(models);
        return models;
    }
}
