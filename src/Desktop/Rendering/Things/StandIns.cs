using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>
/// Triangles without an area that wear every kind of material of a coming scene. Drawn behind the loading screen, they make the driver compile all shaders
/// just as the scene will use them.
/// </summary>
internal sealed class StandIns(MeshStore meshes, ImageStore images)
{
    private readonly Mesh rigid = MakeMesh([]), jointed = MakeMesh([JointWeights.Of(0), JointWeights.Of(0), JointWeights.Of(0)]);
    private readonly HashSet<(Material, SurfaceKind, bool IsRigid, bool IsPainted)> noted = [];
    private readonly HashSet<Traits> tried = [];
    private readonly HashSet<TextureTraits?> triedPictures = [];
    private readonly Queue<Shape> shapes = [];
    private readonly Queue<Image> pictures = [];
    private int notedPictures;

    /// <summary>What a driver may compile shaders anew for.</summary>
    private readonly record struct Traits(
        SurfaceVariant Variant, SurfaceKind Kind, bool IsRigid, bool IsCutout,
        TextureTraits? Colour, TextureTraits? Normal, TextureTraits? Surface, TextureTraits? Glow);

    public bool HasWork => shapes.Count + pictures.Count > 0;

    /// <summary>Whether materials are noted, as while a loading screen stands.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>Begins with what is known already.</summary>
    public void Open(IEnumerable<Shape> known)
    {
        IsOpen = true;
        foreach (var shape in known) Note(shape);
    }

    /// <summary>Drops the references to materials, which would else outlive their scene.</summary>
    public void Close()
    {
        IsOpen = false;
        noted.Clear();
        shapes.Clear();
        pictures.Clear();
        notedPictures = 0;
    }

    /// <summary>Begins anew with other shaders.</summary>
    public void Forget()
    {
        Close();
        tried.Clear();
        triedPictures.Clear();
    }

    public void Note(Shape shape)
    {
        if (!IsOpen) return;
        foreach (var part in shape.Parts)
            if (noted.Add((part.Material, part.Kind, shape.IsRigid, part.Paints != null)))
                shapes.Enqueue(new(meshes.Find(shape.IsRigid ? rigid : jointed), part, images));
    }

    /// <summary>Notes what a growing list of pictures for particles and sprites has gained.</summary>
    public void Note(IReadOnlyList<Image> known)
    {
        while (notedPictures < known.Count) pictures.Enqueue(known[notedPictures++]);
    }

    /// <summary>The next stand-in that differs from all before; null where there is none yet, or where its textures are still on their way.</summary>
    public Shape? NextShape(long frame)
    {
        for (int left = shapes.Count; left > 0; left--)
        {
            var shape = shapes.Dequeue();
            shape.Use(meshes, frame);
            var part = shape.Parts[0];
            if (!shape.Stored.IsReady || !part.IsReady) shapes.Enqueue(shape);
            else if (tried.Add(new(part.Variant, part.Kind, shape.IsRigid, part.IsCutout, part.Colour?.Texture?.Traits,
                part.Normal?.Texture?.Traits, part.Surface?.Texture?.Traits, part.Glow?.Texture?.Traits))) return shape;
        }
        return null;
    }

    /// <inheritdoc cref="NextShape"/>
    public Image? NextPicture(long frame)
    {
        for (int left = pictures.Count; left > 0; left--)
        {
            var picture = pictures.Dequeue();
            var stored = images.Find(picture);
            images.Use(stored, frame);
            if (!stored.IsReady) pictures.Enqueue(picture);
            else if (triedPictures.Add(stored.Texture!.Traits)) return picture;
        }
        return null;
    }

    private static Mesh MakeMesh(JointWeights[] weights) => new()
    {
        Name = "StandIn",
        Positions = new Vector3[3],
        Normals = new Vector3[3],
        Texcoords = new Vector2[3],
        Weights = weights,
        Indices = [0, 1, 2],
        Parts = [new(0, 3, 0)],
        Bounds = default,
    };
}
