using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;

namespace Halyard.Game.Launch.Previews;

/// <summary>A contact sheet for whoever makes clips: six moments of one, from the side above and from the front below.</summary>
internal static class ClipSheetScene
{
    private const float Width = 1.42f, Height = 2.4f, Middle = Width * (ClipSheet.Moments - 1) / 2;

    public static SceneBlueprint Blueprint => new("Clips", Build);

    private static void Build(Scene scene)
    {
        // The sun stands behind the eye, which looks against the z axis: what comes later stands further along -x.
        var eye = scene.AddObject("Eye");
        eye.Transform.Place(new(-Middle, Height, 12), Rotations.Yaw(180));
        eye.Add(new Eye { FlatHeight = 2 * Height, Near = 5, Far = 30 });
        var sheet = eye.Add(new ClipSheet());
        AddSlab(scene, 0, 2 * Height, new(-2.2f, -2), 0.62f);
        foreach (bool isFront in (ReadOnlySpan<bool>)[true, false])
        {
            float ground = isFront ? 0.1f : Height + 0.1f;
            AddSlab(scene, ground - 0.05f, ground, new(-2, 0.8f), 0.18f);
            for (int i = 0; i < ClipSheet.Moments; i++)
            {
                var person = scene.AddObject("Person");
                person.Transform.Place(new(-i * Width, ground, 0), Rotations.Yaw(isFront ? 0 : -90));
                sheet.Add(person, i);
            }
        }
    }

    private static void AddSlab(Scene scene, float bottom, float top, Vector2 depth, float brightness)
    {
        var box = new Engine.Box(new(-2 * Middle - Width, bottom, depth.X), new(Width, top, depth.Y));
        var stone = new Material { Name = "Stone", Colour = new(brightness, brightness, brightness, 1) };
        scene.AddObject("Slab").Add(new ModelRenderer { Model = Shapes.Box("Slab", box, stone) });
    }
}
