/*
 * Measures the processor's work of preparing a crowded view, without drawing it. The constructor
 * builds the city, steps the world once and draws two pictures, so that first-time work is done
 * before the turns. Each turn then swings the eye round, moves the cars and calls only `Prepare`.
 * The world is not stepped again, so its own updates stay out of the measurement.
 */
using System.Numerics;
using Halyard.Desktop.Rendering;
using Halyard.Desktop.Windows;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;

namespace Halyard.Benchmarks.Rendering;

/// <summary>Choosing and packing what is drawn of 20,000 things, 150 people and 80 cars, seen from a roof.</summary>
internal sealed class WideCity : IBenchmark
{
    /// <summary>
    /// `BareMatrices` sizes its arrays by this too, so that its result can be set against this one.
    /// </summary>
    public const int Things = 20_000;

    private const int People = 150, Cars = 80;

    /// <summary>Metres between two blocks.</summary>
    private const float Block = 60;

    private readonly World world = new();
    private readonly SceneRenderer renderer;
    private readonly List<Transform> cars = [];
    private readonly SceneObject eye;
    private float time;

    public WideCity(GameWindow window)
    {
        world.Scenes.Register(new("City", _ => { }));
        world.Scenes.Load("City", LoadMode.Alone);
        eye = world.Scenes.Active.AddObject("Eye");
        eye.Add<Eye>();
        // Sorted, since the order in which a directory lists its files is not guaranteed, and the
        // index picks the model.
        var files = Directory.GetFiles(world.Content.PathOf("models/city"), "*.glb").Order().Select(Path.GetFileNameWithoutExtension);
        // Loads every model of the kit to measure its height: those above 6 metres count as tall.
        // Both groups need at least one model, or the remainders below divide by zero.
        var kit = files.ToLookup(file => world.Models.Get($"city/{file}").Bounds.Size.Y > 6, file => $"city/{file}");
        string[] tall = [.. kit[true]], props = [.. kit[false]];
        for (int i = 0; i < Things; i++)
        {
            // Every tenth thing is as tall as a tree; the others stand along the streets.
            int block = i / 50, slot = i % 50;
            // Blocks form a grid of 20 by 20 with 50 things each. Thing 1234 is slot 34 of block
            // 24: its corner is (-360, -540), and as a prop it stands at (-319.2, -541).
            var corner = new Vector3((block % 20 - 10) * Block, 0, (block / 20 - 10) * Block);
            bool isTall = slot < 5;
            var place = corner + (isTall ? new(8 + slot % 3 * 19.5f, 0, slot / 3 * 24) : new(slot * 1.2f, 0, slot % 2 * 46 - 1));
            Put(isTall ? tall[i % tall.Length] : props[i % props.Length], place, isTall ? slot * 90 : slot * 37);
        }
        for (int i = 0; i < Cars; i++) cars.Add(Put("vehicles/sedan_a", new(i % 10 * Block - 300, 0, i / 10 * Block - 240), i * 90).Transform);
        for (int i = 0; i < People; i++)
        {
            var person = Put("people/hero", new(i % 15 * 4 - 30, 0, i / 15 * 4 - 3), i * 50);
            var animator = person.Add(new Animator { Machine = world.Animation.GetMachine("people/on-foot") });
            // People take turns at 0, 0.4 and 0.8, so neighbours differ in their animation's
            // input.
            animator.Set("Forward", i % 3 * 0.4f);
        }
        renderer = new(window.Gl, world);
        Look();
        world.Frame(0.02);
        // The first picture also draws everything that the world mirrors.
        for (int i = 0; i < 2; i++)
        {
            renderer.Prepare(1280, 720);
            renderer.Draw();
        }
        Console.WriteLine($"  from a roof: {renderer.DrawCalls} draw calls, {renderer.Triangles:N0} triangles");
    }

    public void Turn()
    {
        time += 0.02f;
        Look();
        // Moving the cars gives `Prepare` changed transforms to deal with, not only a changed
        // view.
        foreach (var car in cars) car.Position += car.Forward * 0.2f;
        renderer.Prepare(1280, 720);
    }

    public void Dispose()
    {
        renderer.Dispose();
        world.Dispose();
    }

    /// <summary>
    /// The yaw grows by 0.4 a turn, so what is in view keeps changing.
    /// </summary>
    private void Look() => eye.Transform.Place(new(0, 24, -10), Rotations.Euler(18, time * 20, 0));

    /// <summary>
    /// Returns the thing so that the caller can keep its transform or add an animator.
    /// </summary>
    private SceneObject Put(string model, Vector3 place, float yaw)
    {
        var thing = world.Scenes.Active.AddObject(model);
        thing.Transform.Place(place, Rotations.Yaw(yaw));
        thing.Add(new ModelRenderer { Model = world.Models.Get(model) });
        return thing;
    }
}
