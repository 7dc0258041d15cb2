using System.Numerics;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Launch.Previews.ShootingRange;
using Halyard.Game.Mission.Map;

namespace Halyard.Game.Launch.Previews;

/// <summary>
/// A range for measuring weapons. The hero has a lane of his own for dummies, with a line every ten metres; the bench and its plate stand to the
/// left, out of the reach of his blasts.
/// </summary>
public static class ShootingRangeScene
{
    private static readonly Vector4 Sand = new(0.17f, 0.16f, 0.13f, 1), Chalk = new(0.8f, 0.8f, 0.76f, 1), Steel = new(0.25f, 0.29f, 0.33f, 1);

    public static SceneBlueprint Mission => new("ShootingRangeScene", scene =>
    {
        GlobalGameScene.Build(scene);
        var range = scene.AddObject("ShootingRange");
        range.Add(new BeanHolder());
        range.Add(new Dummies());
        // Its face lies at its object's place, so that the range is measured to it.
        Block(range.AddChild("Plate"), new(-25, 2.5f, 20), new(new(-2.5f, -2.5f, 0), new(2.5f, 2.5f, 0.3f)), Steel).Add(new ShootingRangeManager());
    });

    public static SceneBlueprint Location => new("ShootingRangeLocation", scene =>
    {
        scene.AddObject("Surroundings").Add(new Surroundings { Places = [new(0, 4, 0)] });
        Block(scene.AddObject("Floor"), Vector3.Zero, new(new(-120, -2, -220), new(120, 0, 120)), Sand);
        Block(scene.AddObject("Butt"), new(0, 0, 70), new(new(-60, 0, 0), new(60, 8, 2)), Chalk);
        for (int metres = 10; metres < 70; metres += 10)
            Block(scene.AddObject("Line"), new(0, 0, metres), new(new(-6, 0, -0.08f), new(6, 0.004f, 0.08f)), Chalk, isSolid: false);
        MapPlacesHelper.AddTo(scene, new(0, 0.05f, 0));
    });

    private static SceneObject Block(SceneObject thing, Vector3 place, Engine.Box box, Vector4 colour, bool isSolid = true)
    {
        thing.Transform.Position = place;
        thing.Add(new ModelRenderer { Model = Shapes.Box(thing.Name, box, new Material { Name = thing.Name, Colour = colour, Roughness = 0.8f }) });
        if (isSolid) thing.Add(new BoxCollider { Centre = box.Centre, Size = box.Size });
        return thing;
    }
}
