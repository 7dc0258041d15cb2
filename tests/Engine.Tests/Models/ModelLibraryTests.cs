/*
 * Checks how .glb files become models. Most tests write a small file with GlbFile into a temporary
 * content folder, read it through a ModelLibrary and look at axes, levels, shapes, errors and
 * sharing. xUnit makes a new object for each test, so every test has its own folder and log, and
 * Dispose deletes the folder. The last test reads the game's own models instead and expects an
 * empty log.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Halyard.Engine.Content;
using Halyard.Engine.Logging;
using Halyard.Engine.Models;

namespace Halyard.Engine.Tests.Models;

public sealed class ModelLibraryTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("halyard").FullName;
    private readonly Log log = new();

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_model_comes_in_the_games_own_axes_with_its_levels_and_shapes()
    {
        // A triangle that faces its front, +z, with the tip to the left, +x in the file.
        var file = new GlbFile();
        // The accessor indices returned here go into the JSON below, so the arrays have to be
        // added before the text is made.
        int corners = file.Add(new Vector3(0, 0, 0), new Vector3(2, 1, 0), new Vector3(0, 2, 0));
        int normals = file.Add(Vector3.UnitZ, Vector3.UnitZ, Vector3.UnitZ);
        // One offset for each corner, of which only the second moves.
        int wink = file.Add(Vector3.Zero, new Vector3(0.5f, 0, 0), Vector3.Zero);
        var triangle = JsonNode.Parse($$"""
            { "attributes": { "POSITION": {{corners}}, "NORMAL": {{normals}} }, "indices": {{file.AddIndices(0, 1, 2)}}, "targets": [{ "POSITION": {{wink}} }] }
            """)!;
        file.Json["meshes"] = new JsonArray(
            new JsonObject { ["primitives"] = new JsonArray(triangle), ["extras"] = JsonNode.Parse("""{ "targetNames": ["Wink"] }""") },
            new JsonObject { ["primitives"] = new JsonArray(triangle.DeepClone()) });
        // Turned a quarter to the left in the file, about y.
        file.Json["nodes"] = JsonNode.Parse("""
            [
              { "name": "Sign", "mesh": 0, "translation": [3, 0, 1], "rotation": [0, 0.70710678, 0, 0.70710678] },
              { "name": "SignMid", "mesh": 1, "translation": [3, 0, 1] }
            ]
            """);
        file.Save(Path.Combine(folder, "models/street/sign.glb"));

        var model = new ModelLibrary(new ContentFolder(folder), log).Get("street/sign");

        var part = Assert.Single(model.Parts);
        // The two nodes make one part: SignMid is the simpler level of Sign and not a part of its
        // own.
        Assert.Equal(2, part.Levels.Length);
        var mesh = part.Levels[0];
        // The loader mirrors x, which takes the corner (2, 1, 0) to (-2, 1, 0).
        Assert.Equal(new Vector3(-2, 1, 0), mesh.PositionAt(1));
        var (a, b, c) = (mesh.PositionAt(mesh.Indices[0]), mesh.PositionAt(mesh.Indices[1]), mesh.PositionAt(mesh.Indices[2]));
        // Mirroring alone would turn the triangle over: in the file's order the product would be
        // -4 along z, against a normal that still points to +z. It is positive only if the loader
        // also swaps the order of the corners.
        Assert.True(Vector3.Dot(Vector3.Cross(b - a, c - a), mesh.Vertices()[0].Facing()) > 0, "Front faces must be clockwise.");
        Assert.Equal("Wink", mesh.Shapes[0].Name);
        // Only corners that move are kept, so one offset is left of the three, mirrored like the
        // positions.
        Assert.Equal(new Vector3(-0.5f, 0, 0), Assert.Single(mesh.Shapes[0].Offsets));

        var place = model.RestPose()[model.FindNode("Sign")];
        Assert.Equal(new Vector3(-3, 0, 1), place.Translation);
        // What the triangle faces: to the left in the file, so -x here.
        Assert.True(Vector3.Distance(-Vector3.UnitX, Vector3.TransformNormal(Vector3.UnitZ, place)) < 1e-5f);
        Assert.Equal(0, log.Errors);
    }

    [Fact]
    public void What_is_missing_is_named_and_stands_out()
    {
        var file = new GlbFile();
        int corners = file.Add(Vector3.Zero, Vector3.UnitX, Vector3.UnitY);
        // The picture is named but never written. It is the only thing wrong with this model, so
        // it must cause exactly one error.
        file.Json["images"] = JsonNode.Parse("""[{ "uri": "../lost.png" }]""");
        file.Json["textures"] = JsonNode.Parse("""[{ "source": 0 }]""");
        file.Json["materials"] = JsonNode.Parse("""[{ "name": "Tin", "pbrMetallicRoughness": { "baseColorTexture": { "index": 0 } } }]""");
        file.Json["meshes"] = JsonNode.Parse($$"""[{ "primitives": [{ "attributes": { "POSITION": {{corners}} }, "material": 0 }] }]""");
        file.Json["nodes"] = JsonNode.Parse("""[{ "name": "Can", "mesh": 0 }]""");
        file.Save(Path.Combine(folder, "models/can.glb"));
        var library = new ModelLibrary(new ContentFolder(folder), log);

        var can = library.Get("can");
        var nothing = library.Get("no/such");

        // Get returns a model in both cases, and what was missing can be told only from the log,
        // in the order of the calls.
        string[] errors = [.. log.Recent().Select(line => line.Text)];
        Assert.Equal(2, errors.Length);
        Assert.Contains("can.glb", errors[0]);
        Assert.Contains("lost.png", errors[0]);
        Assert.Contains(Path.Combine("no", "such.glb"), errors[1]);
        Assert.NotNull(can.Materials[0].ColourImage);
        // Even a model without a file has a size, one metre high, so that it can be seen.
        Assert.Equal(1, nothing.Bounds.Size.Y, 3);
    }

    [Fact]
    public void Worlds_share_a_models_meshes_until_its_file_changes_but_not_its_materials()
    {
        Save(Vector3.UnitX);
        // Each Read makes a new library, so the meshes have to be shared beyond a single one.
        var (first, second) = (Read(), Read());
        Save(Vector3.UnitZ);
        var changed = Read();

        Assert.Same(first.Parts[0].Levels[0], second.Parts[0].Levels[0]);
        Assert.NotSame(first.Materials[0], second.Materials[0]);
        // The first file is flat in z, so a depth of 1 can only come from the second.
        Assert.Equal(1, changed.Bounds.Size.Z);

        Model Read() => new ModelLibrary(new ContentFolder(folder), log).Get("can");

        void Save(Vector3 corner)
        {
            var file = new GlbFile();
            file.Json["meshes"] = JsonNode.Parse($$"""[{ "primitives": [{ "attributes": { "POSITION": {{file.Add(Vector3.Zero, corner, Vector3.UnitY)}} } }] }]""");
            file.Json["nodes"] = JsonNode.Parse("""[{ "name": "Can", "mesh": 0 }]""");
            string path = Path.Combine(folder, "models/can.glb");
            file.Save(path);
            // Both files have the same length, so their times have to tell them apart. The second
            // one is dated a second ahead, because two quick writes could otherwise get the same
            // time.
            File.SetLastWriteTimeUtc(path, DateTime.UtcNow.AddSeconds(corner.Z));
        }
    }

    [Fact]
    public void Every_model_of_the_game_can_be_read()
    {
        var content = ContentFolder.Find();
        var library = new ModelLibrary(content, log);
        string models = content.PathOf("models");
        // Names are given relative to the models folder and without the four characters of ".glb".
        // Files of clips are left out.
        foreach (string path in Directory.GetFiles(models, "*.glb", SearchOption.AllDirectories))
            if (!Path.GetFileName(path).StartsWith("clips")) library.Get(Path.GetRelativePath(models, path)[..^4]);

        Assert.Empty(log.Recent());
    }
}
