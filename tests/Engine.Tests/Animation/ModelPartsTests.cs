/*
 * Checks that an object handed out by ModelParts and the node of the same name in the drawn pose
 * move as one. The test gets the door of a car, hangs a handle on it, turns it and steps a frame.
 * It then compares three things: the model's rest pose, the pose shown by the renderer and the
 * objects' places in the world.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Tests.Animation;

public sealed class ModelPartsTests
{
    [Fact]
    public void A_turned_door_is_shown_open_and_carries_what_hangs_on_it()
    {
        using var test = new TestWorld();
        var car = test.AddObject("Car");
        // Neither at zero nor unturned, so that mixing up car space and world space would show.
        car.Transform.Place(new(10, 0, 5), Rotations.Yaw(90));
        var model = test.World.Models.Get("vehicles/sedan_a");
        var renderer = car.Add(new ModelRenderer { Model = model });
        var parts = car.Add<ModelParts>();
        var door = parts.Get("DoorFL");
        var handle = door.AddChild("Handle");
        handle.Transform.LocalPosition = new(0, 0, -1);
        test.World.Frame(0.02);
        var hinge = model.RestPose()[model.FindNode("DoorFL")].Translation;
        Assert.True(Vector3.Distance(car.Transform.ToWorld(hinge), door.Transform.Position) < 1e-4f);

        // The front of the left door stays, its end swings out to the left.
        door.Transform.LocalRotation = Rotations.Yaw(60);
        test.World.Frame(0.02);

        var shown = renderer.Pose[model.FindNode("DoorFL")];
        Assert.True(Vector3.Distance(hinge, shown.Translation) < 1e-4f);
        // A point one metre from the hinge along the door. Turned by 60 degrees it moves sin 60 =
        // 0.87 to the left, just past the 0.8 asked for. The handle hangs at the same point and
        // has to end there too.
        var end = Vector3.Transform(-Vector3.UnitZ, shown);
        Assert.True(end.X < hinge.X - 0.8f, $"The door's end is at {end}, its hinge at {hinge}.");
        Assert.True(Vector3.Distance(car.Transform.ToWorld(end), handle.Transform.Position) < 1e-4f);
        // A part that nobody turned keeps its rest pose exactly.
        Assert.Equal(model.RestPose()[model.FindNode("WheelFL")], renderer.Pose[model.FindNode("WheelFL")]);
        Assert.False(parts.Has("Cannon"));
    }
}
