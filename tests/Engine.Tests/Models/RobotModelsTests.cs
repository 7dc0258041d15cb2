/*
 * Checks the robots at rest and while they change shape, in a TestWorld that is new for each test.
 * The change is run by three components on one object: the Animator moves through its states, the
 * ModelRenderer holds the pose, and ShapeChange tells how far the change has come. The tests pull
 * a trigger, advance the world a sixtieth of a second at a time, and measure the pose after each
 * frame. BoxOf turns a pose into the space that the model takes up.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Models;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Tests.Models;

/// <summary>Robots that are cut out of their vehicles, on their way from one shape to the other.</summary>
public sealed class RobotModelsTests : IDisposable
{
    /// <summary>Faster, and the eye would see a part vanish here and appear there. Share of the robot's height in a sixtieth of a second.</summary>
    private const float LongestHop = 0.1f;

    /// <summary>All parts together, from near to far.</summary>
    private static readonly int[] Triangles = [17000, 7000, 3000];

    private readonly TestWorld test = new();

    /// <summary>The robot's file, its vehicle's where it has one, and how tall it stands.</summary>
    public static TheoryData<string, string, float> Robots => new()
    {
        { "kerbside", "kerbside", 3 },
        { "diversion", "diversion", 3 },
        { "no_entry", "police", 3 },
        { "give_way", "give_way", 3 },
        { "slow", "slow", 3 },
        { "scenic_route", "scenic_route", 3 },
        { "under_repair", "under_repair", 3 },
        { "end_of_limit", "end_of_limit", 3 },
        { "hydrant", "hydrant", 5.8f },
        { "filter_lane", "filter_lane", 2.75f },
        { "deep_water", "deep_water", 3.1f },
        { "low_flying", "low_flying", 3.2f },
        { "side_wind", "side_wind", 3.6f },
        { "roundabout", "roundabout", 4.2f },
        { "weak_bridge", "weak_bridge", 5.8f },
        { "derrick", "", 7.8f },
        { "ballast", "", 3.1f },
    };

    public void Dispose() => test.Dispose();

    [Theory]
    [MemberData(nameof(Robots))]
    public void A_robot_has_everybodys_bones_stands_on_the_ground_and_keeps_its_budget(string name, string _, float height)
    {
        var robot = test.World.Models.Get("robots/" + name);

        var clips = test.World.Animation.GetClips("people/clips");
        // FindNode gives a negative number for a bone that isn't there. The robot may have more
        // nodes than the rig, but none fewer, or the people's clips couldn't move it.
        Assert.All(clips.Rig.Names, bone => Assert.True(robot.FindNode(bone) >= 0, bone));
        Assert.True(robot.FindNode("Grip.L") >= 0 && robot.FindNode("Grip.R") >= 0);
        Assert.InRange(robot.Bounds.Min.Y, -0.05f, 0.05f);
        // A robot of 3 m may measure from 2.85 to 3.25 m.
        Assert.InRange(robot.Bounds.Max.Y, height - 0.15f, height + 0.25f);
        // A part with fewer levels counts with its last one, as the smallest it has. WithArrays is
        // needed because a stored mesh has no indices in memory and would count as nothing.
        for (int level = 0; level < Triangles.Length; level++)
            Assert.InRange(robot.DrawnParts.Sum(part => part.Levels[Math.Min(level, part.Levels.Length - 1)].WithArrays().Indices.Length / 3), 1, Triangles[level]);
    }

    [Theory]
    [MemberData(nameof(Robots))]
    public void The_change_begins_as_the_vehicle_ends_as_the_robot_and_nothing_jumps_on_the_way(string name, string vehicle, float height)
    {
        var model = test.World.Models.Get("robots/" + name);
        var thing = test.AddObject("Robot");
        var renderer = thing.Add(new ModelRenderer { Model = model });
        var animator = thing.Add(new Animator { Machine = test.World.Animation.GetMachine("robots/change") });
        var change = thing.Add(new ShapeChange());

        animator.Play("Vehicle");
        // The pose is worked out in a frame, so one has to pass before it can be measured.
        test.World.Frame(1 / 60.0);
        var shown = BoxOf(model, renderer.Pose);
        // Robots without a vehicle are compared with themselves, so for them only the way there
        // and back is tested.
        var expected = vehicle.Length > 0 ? test.World.Models.Get("vehicles/" + vehicle).Bounds : shown;
        Assert.True(Vector3.Distance(shown.Min, expected.Min) < 0.02f && Vector3.Distance(shown.Max, expected.Max) < 0.02f, $"{shown} is not {expected}.");

        // The way back starts from the state in which the way there ended, so the order of the two
        // matters.
        foreach (var (trigger, end, share) in new[] { ("ToRobot", "Robot", 1f), ("ToVehicle", "Vehicle", 0f) })
        {
            animator.Pull(trigger);
            for (int frame = 0; animator.State().Name != end; frame++)
            {
                // 180 frames of a sixtieth are 3 s. The limit also ends the loop if the state is
                // never reached.
                Assert.True(frame < 180, $"After 3 s the change is at {change.Share}.");
                // Copied before the frame, so that the old places remain even if the pose is
                // rewritten in the same array.
                Vector3[] before = [.. renderer.Pose.Select(place => place.Translation)];
                test.World.Frame(1 / 60.0);
                foreach (var way in model.Ways)
                {
                    // Measured between two frames in a row. A robot of 3 m may move a part by less
                    // than 0.3 m in each, and a larger one by more in proportion.
                    float hop = Vector3.Distance(before[way.Node], renderer.Pose[way.Node].Translation);
                    Assert.True(hop < LongestHop * height, $"{model.Nodes[way.Node].Name} hops {hop} m at {change.Share}.");
                }
            }
            // Compared exactly: the share has to arrive at its end and not just come near it.
            Assert.Equal(share, change.Share);
        }
    }

    [Fact]
    public void Stones_come_up_through_the_ground_and_hide_the_man_within_once_they_have_closed()
    {
        var thing = test.AddObject("Monster");
        var stones = thing.Add(new ModelRenderer { Model = test.World.Models.Get("robots/ballast") });
        // The renderer is named here, because the man's in the child object is a second one that
        // the change has to do with.
        var animator = thing.Add(new Animator { Machine = test.World.Animation.GetMachine("monsters/change"), Renderer = stones });
        var man = thing.AddChild("Man").Add(new ModelRenderer { Model = test.World.Models.Get("people/bearing_up") });
        thing.Add(new ShapeChange { Bearer = man });

        animator.Pull("ToMonster");
        test.World.Frame(1 / 60.0);
        // After one frame even the highest point of the stones is still below the ground, so the
        // man must be visible or nobody would be.
        Assert.True(BoxOf(stones.Model!, stones.Pose).Max.Y < 0 && man.IsEnabled);
        while (animator.State().Name != "Monster") test.World.Frame(1 / 60.0);
        Assert.True(BoxOf(stones.Model!, stones.Pose).Max.Y > 2.8f && !man.IsEnabled);
    }

    /// <summary>
    /// Takes the box of each part's nearest level to where the part's node is in the pose, and
    /// joins them. Starting from the empty box keeps the origin out of the result.
    /// </summary>
    private static Box BoxOf(Model model, Matrix4x4[] pose)
        => model.Parts.Aggregate(Box.Empty, (box, part) => box.With(part.Levels[0].Bounds.Through(pose[part.Node])));
}
