using System.Numerics;
using System.Text.Json.Nodes;
using Halyard.Engine.Content;
using Halyard.Engine.Logging;
using SharpGLTF.Schema2;

namespace Halyard.Engine.Models;

/// <summary>
/// Reads one .glb file into a <see cref="Model"/>. What can't be read is logged with the file's name and replaced by a conspicuous placeholder.
/// </summary>
internal sealed class GltfModelReader(string path, string name, ImageCache images, Log log)
{
    private static readonly string[] LevelEndings = ["Mid", "Far", "Distant"];

    private readonly Dictionary<SharpGLTF.Schema2.Mesh, Mesh> meshes = [];
    private readonly List<(string Path, long Stamp)> files = [];
    private Material[] materials = [];

    /// <summary>The files that the model came from, each with its stamp.</summary>
    public IReadOnlyList<(string Path, long Stamp)> Files => files;

    /// <summary>Whether nothing had to be logged.</summary>
    public bool IsSound { get; private set; } = true;

    public Model Read()
    {
        files.Add((path, ContentFolder.StampOf(path)));
        var file = GltfFile.Read(path, ReadImageFile);
        var (nodes, sources) = ReadNodes(file);
        var rest = Model.RestPose(nodes);
        var skin = file.LogicalSkins.Count > 0 ? ReadSkin(file.LogicalSkins[0], sources) : null;
        materials = [.. file.LogicalMaterials.Select(ReadMaterial)];
        // A model without any material still has one slot.
        if (materials.Length == 0) materials = [new() { Name = "Plain", Colour = new(0.7f, 0.7f, 0.7f, 1) }];
        var parts = ReadParts(sources);
        if (parts.Length == 0) Complain($"{path}: holds nothing that can be seen.");
        return new()
        {
            Name = name,
            Nodes = nodes,
            Parts = parts,
            Materials = materials,
            Skin = skin,
            Joined = skin == null ? JoinedParts.Of(name, parts) : null,
            Bounds = BoundsOf(parts, rest, skin),
            Outfits = [Outfit.AsModelled, .. ReadOutfits(sources)],
            Ways = [.. sources.Where(node => node.Extras?["way"] != null).Select(node => ReadWay(sources.IndexOf(node), node.Extras!))],
        };
    }

    /// <summary>Reads the stops of a part's path: lists of time, position, rotation and scale.</summary>
    private static PartWay ReadWay(int node, JsonNode extras)
    {
        var stops = extras["way"]!.AsArray().Select(stop => stop!.AsArray().Select(number => number!.GetValue<float>()).ToArray());
        return new(node, extras["leaves"]!.GetValue<float>(), extras["lands"]!.GetValue<float>(), [.. stops.Select(v => new PartStop(
            v[0], GltfSpace.Convert(new Vector3(v[1], v[2], v[3])), GltfSpace.Convert(new Quaternion(v[4], v[5], v[6], v[7])), v[8]))]);
    }

    /// <summary>Reads the colour variants, each a list of palette cells: from, to, from, to.</summary>
    private IEnumerable<Outfit> ReadOutfits(List<Node> nodes)
    {
        if (nodes.Find(node => node.Name == "Rig")?.Extras?["outfits"] is not JsonArray outfits) yield break;
        foreach (var outfit in outfits)
        {
            int[] cells = [.. outfit!.AsArray().Select(cell => cell!.GetValue<int>())];
            if (cells.Length % 2 == 0 && cells.Length / 2 <= Outfit.MostSwaps)
                yield return new([.. cells.Chunk(2).Select(pair => new ColourSwap(pair[0], pair[1]))]);
            else Complain($"{path}: an outfit must consist of up to {Outfit.MostSwaps} pairs of cells.");
        }
    }

    private static (ModelNode[], List<Node>) ReadNodes(ModelRoot file)
    {
        var sources = new List<Node>();
        foreach (var node in file.LogicalNodes)
            if (node.VisualParent == null) Collect(node, sources);
        // Most models have nodes of the same names.
        var nodes = sources.Select(node => GltfSpace.Convert(string.Intern(node.Name ?? $"Node{node.LogicalIndex}"), sources.IndexOf(node.VisualParent),
            node.LocalTransform));
        return ([.. nodes], sources);
    }

    private static void Collect(Node node, List<Node> into)
    {
        into.Add(node);
        foreach (var child in node.VisualChildren) Collect(child, into);
    }

    private static Skin ReadSkin(SharpGLTF.Schema2.Skin skin, List<Node> nodes) => new(
        [.. skin.Joints.Select(joint => nodes.IndexOf(joint))],
        [.. skin.InverseBindMatrices.Select(GltfSpace.Convert)]);

    /// <summary>Groups meshes by level of detail: "DoorMid", "DoorFar" and "DoorDistant" are "Door" seen from further away.</summary>
    private ModelPart[] ReadParts(List<Node> nodes)
    {
        var parts = new List<ModelPart>();
        var byName = new Dictionary<string, Node>();
        foreach (var node in nodes)
            if (node.Mesh != null) byName.TryAdd(node.Name ?? "", node);
        for (int i = 0; i < nodes.Count; i++)
        {
            var node = nodes[i];
            if (node.Mesh == null || LevelEndings.Any(ending => IsLevelOfAnother(node.Name ?? "", ending, byName))) continue;
            var levels = new List<Mesh> { ReadMesh(node.Mesh) };
            foreach (string ending in LevelEndings)
                if (byName.TryGetValue(node.Name + ending, out var level)) levels.Add(ReadMesh(level.Mesh));
            parts.Add(new(node.Name ?? "", i, [.. levels]));
        }
        LeaveDoorsToBody(parts);
        return [.. parts];
    }

    /// <summary>Empties the doors' coarser levels of detail, since the simpler bodies of a vehicle include them.</summary>
    private static void LeaveDoorsToBody(List<ModelPart> parts)
    {
        if (parts.Find(part => part.Name == "Body") is not { Levels.Length: > 1 } body) return;
        for (int i = 0; i < parts.Count; i++)
        {
            if (parts[i] is not { Levels.Length: 1 } door || !door.Name.StartsWith("Door", StringComparison.Ordinal)) continue;
            parts[i] = door with { Levels = [door.Levels[0], .. body.Levels.Skip(1).Select(_ => Mesh.Nothing)] };
        }
    }

    private static bool IsLevelOfAnother(string name, string ending, Dictionary<string, Node> byName)
        => name.EndsWith(ending, StringComparison.Ordinal) && byName.ContainsKey(name[..^ending.Length]);

    private Mesh ReadMesh(SharpGLTF.Schema2.Mesh source)
    {
        if (meshes.TryGetValue(source, out var known)) return known;
        MeshPrimitive[] primitives = [.. source.Primitives.Where(primitive => primitive.DrawPrimitiveType == PrimitiveType.TRIANGLES).OrderBy(CarrierOf)];
        var builder = new MeshBuilder(primitives);
        foreach (var primitive in primitives)
            builder.Add(primitive, CarrierOf(primitive), materials[MaterialOf(primitive)].Paint, ShapeNames(source));
        return meshes[source] = builder.Build(source.Name ?? name);
    }

    private static int MaterialOf(MeshPrimitive primitive) => primitive.Material?.LogicalIndex ?? 0;

    /// <summary>The material with which a primitive is drawn. Paint goes along with the solid one below it, which saves a draw call for each paint.</summary>
    private int CarrierOf(MeshPrimitive primitive)
    {
        int own = MaterialOf(primitive);
        if (materials[own].Paint == 0) return own;
        int below = Array.FindIndex(materials, material => material is { Paint: 0, Surface: Surface.Solid, ColourImage: not null });
        return below >= 0 ? below : own;
    }

    private static string[] ShapeNames(SharpGLTF.Schema2.Mesh mesh)
        => mesh.Extras?["targetNames"] is JsonArray names ? [.. names.Select(shape => shape!.GetValue<string>())] : [];

    private Material ReadMaterial(SharpGLTF.Schema2.Material source)
    {
        var colour = source.FindChannel("BaseColor");
        var rough = source.FindChannel("MetallicRoughness");
        var glow = source.FindChannel("Emissive");
        string materialName = source.Name ?? $"Material{source.LogicalIndex}";
        byte paint = materialName switch { "Paint" => 1, "SecondPaint" => 2, _ => 0 };
        return new()
        {
            Name = materialName,
            Surface = SurfaceOf(source, materialName),
            Colour = colour?.Color ?? Vector4.One,
            Glow = glow is { } light ? new Vector3(light.Color.X, light.Color.Y, light.Color.Z) * Number(light, "EmissiveStrength", 1) : default,
            Roughness = rough is { } first ? Number(first, "RoughnessFactor", 1) : 1,
            Metal = rough is { } second ? Number(second, "MetallicFactor", 0) : 0,
            Varnish = source.FindChannel("ClearCoat") is { } coat ? Number(coat, "ClearCoatFactor", 0) : 0,
            Paint = paint,
            Rooms = source.Extras?["rooms"] is JsonArray { Count: 2 } rooms ? new(rooms[0]!.GetValue<float>(), rooms[1]!.GetValue<float>()) : new(4, 4),
            Interior = Enum.TryParse<Interior>(source.Extras?["interior"]?.GetValue<string>(), out var interior) ? interior : Interior.Homes,
            ColourImage = ReadImage(colour?.Texture, ImageUse.Colour),
            NormalImage = ReadImage(source.FindChannel("Normal")?.Texture, ImageUse.Normals),
            RoughnessImage = ReadImage(rough?.Texture, ImageUse.Roughness),
            GlowImage = ReadImage(glow?.Texture, ImageUse.Colour),
            IsTwoSided = source.DoubleSided,
            Belt = materialName switch { "TrackL" => Belt.First, "TrackR" => Belt.Second, _ => Belt.None },
        };
    }

    /// <summary>
    /// The surface type of a material: the one that its maker states ("surface": "Leaves"), else the one that follows from its transparency.
    /// </summary>
    private Surface SurfaceOf(SharpGLTF.Schema2.Material source, string materialName)
    {
        if (source.Extras?["surface"]?.GetValue<string>() is { } stated)
        {
            if (Enum.TryParse<Surface>(stated, out var surface)) return surface;
            Complain($"{path}: material \"{materialName}\" names an unknown surface \"{stated}\".");
        }
        if (source.Alpha == AlphaMode.MASK) return Surface.Cutout;
        return source.Alpha == AlphaMode.BLEND || materialName.Equals("glass", StringComparison.OrdinalIgnoreCase) ? Surface.Glass : Surface.Solid;
    }

    private static float Number(MaterialChannel channel, string parameter, float otherwise)
    {
        foreach (var known in channel.Parameters)
            if (known.Name == parameter) return System.Convert.ToSingle(known.Value);
        return otherwise;
    }

    private Image? ReadImage(Texture? texture, ImageUse use)
    {
        if (texture == null) return null;
        var source = texture.PrimaryImage;
        string imageName = source?.Name ?? Path.GetFileName(source?.Content.SourcePath) ?? $"Picture{texture.LogicalIndex}";
        // Palettes are read without smaller copies, in which neighbouring colours would mix.
        bool isSmooth = texture.Sampler?.MinFilter is not (TextureMipMapFilter.NEAREST or TextureMipMapFilter.LINEAR);
        try
        {
            return images.Get(imageName, source!.Content.Content, use, isSmooth);
        }
        catch (Exception error)
        {
            Complain($"{path}: the picture \"{imageName}\" is missing or can't be read.", error);
            return StandIns.Picture;
        }
    }

    private byte[] ReadImageFile(string file)
    {
        var (content, stamp) = images.ReadFile(file);
        files.Add((file, stamp));
        return content;
    }

    private void Complain(string text, Exception? error = null)
    {
        IsSound = false;
        log.Error(text, error);
    }

    private static Box BoundsOf(ModelPart[] parts, Matrix4x4[] rest, Skin? skin)
    {
        var bounds = Box.Empty;
        foreach (var part in parts)
        {
            var mesh = part.Levels[0];
            var place = mesh.IsSkinned && skin != null ? skin.ToJoint[0] * rest[skin.Joints[0]] : rest[part.Node];
            bounds = bounds.With(mesh.Bounds.Through(place));
        }
        return bounds.IsEmpty ? new(Vector3.Zero, Vector3.Zero) : bounds;
    }
}
