/*
 * Measures whole frames of the box scene, from choosing what is drawn until the graphics card is
 * done. The constructor fills a world with an eye, the boxes and a ground, steps it once and only
 * then builds the renderer on it. Each turn moves just the eye, so the things themselves stand
 * still. The window belongs to the caller and is not disposed here.
 */
using System.Numerics;
using Halyard.Desktop.Rendering;
using Halyard.Desktop.Windows;
using Halyard.Engine;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;

namespace Halyard.Benchmarks.Rendering;

/// <summary>The block of boxes as things of a world, drawn by the game in its plain quality.</summary>
internal sealed class OwnBlock : IBenchmark
{
    private readonly World world = new();
    private readonly SceneRenderer renderer;
    private readonly SceneObject eye;
    private readonly GameWindow window;
    private int turn;

    public OwnBlock(GameWindow window)
    {
        this.window = window;
        world.Scenes.Register(new("Block", _ => { }));
        world.Scenes.Load("Block", LoadMode.Alone);
        world.Picture.Quality = PictureQuality.Low with { Scale = 1 };
        eye = world.Scenes.Active.AddObject("Eye");
        eye.Add<Eye>();
        var box = PlainBox.Make();
        for (int i = 0; i < BoxBlock.Boxes.Length; i++)
            Put(box, BoxBlock.Boxes[i].Centre, BoxBlock.Boxes[i].Size, BoxBlock.ColourOf(i / BoxBlock.Blocks));
        // The slab is one metre thick and centred half a metre down, so its top lies at y = 0,
        // where the boxes stand.
        Put(box, new(0, -0.5f, 0), new(900, 1, 900), new(0.33f, 0.34f, 0.36f));
        world.Frame(0);
        renderer = new(window.Gl, world);
    }

    public void Turn()
    {
        var place = BoxBlock.EyeAt(turn++);
        eye.Transform.Position = place;
        eye.Transform.LookAt(new(0, 6, 0));
        renderer.Prepare(BoxBlock.Width, BoxBlock.Height);
        renderer.Draw();
        // Waits until the driver has carried out all commands; otherwise a turn could end with its
        // drawing still queued.
        window.Gl.Finish();
    }

    public void Dispose()
    {
        renderer.Dispose();
        world.Dispose();
    }

    private void Put(Mesh box, Vector3 centre, Vector3 size, Vector3 colour)
    {
        var thing = world.Scenes.Active.AddObject("Box");
        thing.Transform.Place(centre, Quaternion.Identity, size);
        // Things of one colour share one model: twenty kinds and the ground make 21 models for
        // 2,001 things. The size lies in the transform and so needs no model of its own.
        var model = models.TryGetValue(colour, out var known) ? known : models[colour] = new()
        {
            Name = "Box",
            Nodes = [new("Box", -1, Vector3.Zero, Quaternion.Identity, Vector3.One)],
            Parts = [new("Box", 0, [box])],
            Materials = [new() { Name = "Box", Colour = new(colour, 1), Roughness = 0.9f }],
            Bounds = box.Bounds,
        };
        thing.Add(new ModelRenderer { Model = model });
    }

    private readonly Dictionary<Vector3, Model> models = [];
}
