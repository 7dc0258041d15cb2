/*
 * Drives the camera that follows the hero through a simulated yard and measures what it shows. A
 * test places him, often at x = -70, builds boxes around him, then moves him or the view with
 * Hold, Look and Run. Checks run in a callback for each frame where a passing glitch matters, or
 * once the camera has settled. They use the eye's position, the point under the crosshair, or a
 * body point in the viewport, where x and y go from 0 to 1 with y upward and z is the depth before
 * the camera. Tests that pick a setting by hand call ForceInteract first, since on foot he chooses
 * it himself.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.KnockedDown;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Camera.Obstacles;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Scripting;

namespace Halyard.Game.Tests.Mission.Hero;

public class CameraTests
{
    /// <summary>
    /// Along walls, between pillars, through narrow and low doors, up stairs and under a ramp, looking around all the time.
    /// </summary>
    [Theory]
    [InlineData(-4, -12, 90)]
    [InlineData(-8, -13, 90)]
    [InlineData(0, -20, 180)]
    [InlineData(12, -19, 180)]
    [InlineData(-12, -20, 180)]
    [InlineData(10, 20, 0)]
    [InlineData(-17, 19, 90)]
    public void The_picture_never_cuts_into_a_wall_always_shows_him_and_never_leaps(float x, float z, float yaw)
    {
        // Empty until the first check, which then compares the frame with itself and so cannot
        // count a leap.
        Vector3? last = null;
        int leaps = 0;
        float push = 0, back = 0;
        using var yard = new Yard();
        yard.Put(x, 0.05f, z, yaw);
        yard.Hold("W", 1.6, Check);
        yard.Look(360, 40, 2, Check);
        // The key stays down during the next look, so he walks while the view swings, and is
        // released before the last turn.
        yard.Press("W");
        yard.Look(200, -70, 1.5, Check);
        yard.Press("W", false);
        yard.Look(-360, 20, 2, Check);
        TestContext.Current.TestOutputHelper!.WriteLine($"In one frame it came {push:0.00} m nearer at most, and went {back:0.00} m back.");
        Assert.Equal(0, leaps);
        // Going back has to be gradual, 7.5 cm in a frame at most, whereas coming nearer is
        // bounded only by the leap limit of 0.4 m, because a wall may force it quickly.
        Assert.InRange(back, 0, 0.075f);

        void Check()
        {
            var eye = yard.Eye;
            var walls = MissionLayers.CameraObstacles(yard.World.Layers);
            // Sight line and distance both start at this point, 1.55 m above where he is shown and
            // shifted by the rise of his feet.
            var head = yard.Player.GetPlayerTransform().ShownPosition + Vector3.UnitY * (1.55f + yard.Body.Feet!.Rise);
            Assert.False(yard.IsPictureCut(), $"The picture at {eye.Transform.Position} cuts into something.");
            Assert.False(yard.World.Physics.IsBlocked(head, eye.Transform.Position, walls), $"Nobody sees him from {eye.Transform.Position}.");
            // The conjugate rotation expresses the way from head to camera in the camera's own
            // axes. A mere turn around him then changes nothing: 4 m behind him stays (0, 0, -4)
            // at any yaw, and only a shift against him shows up.
            var now = Vector3.Transform(eye.Transform.Position - head, Quaternion.Conjugate(eye.Transform.Rotation));
            var before = last ?? now;
            // A positive difference of lengths below means nearer for push and farther for back.
            // Both keep their greatest value over all frames.
            if (Vector3.Distance(before, now) > 0.4f) leaps++;
            (push, back) = (MathF.Max(push, before.Length() - now.Length()), MathF.Max(back, now.Length() - before.Length()));
            last = now;
        }
    }

    /// <summary>
    /// The wall spans x from -64 to -56 with its near face at z = -1, so it begins 6 m along his
    /// run. At the end the camera must be squeezed to within 1.5 m behind him, yet no single frame
    /// may have brought it more than 0.4 m nearer.
    /// </summary>
    [Fact]
    public void It_glides_in_before_a_wall_that_he_runs_past_comes_between_them()
    {
        using var yard = new Yard();
        yard.Put(-70, 0.05f, 0);
        yard.Build(new(-60, 2, -1.2f), new(8, 4, 0.4f));
        float last = Behind(), leap = 0;
        // The right side is worked out in full before either variable changes, so the leap is
        // measured against the distance of the frame before.
        yard.Hold("D", 2.2, () => (leap, last) = (MathF.Max(leap, last - Behind()), Behind()));
        Assert.InRange(last, 0, 1.5f);
        Assert.InRange(leap, 0, 0.4f);

        float Behind() => yard.Place.Z - yard.Eye.Transform.Position.Z;
    }

    [Fact]
    public void What_stands_between_camera_and_hero_is_not_what_he_aims_at()
    {
        using var yard = new Yard();
        yard.Put(-70, 0.05f, 0);
        yard.Build(new(-70, 2, 5), new(12, 4, 0.4f));
        // This box stands from z = -1.7 to -1.3, between him and the camera. Its layer matters: as
        // furniture it does not push the camera forward, as the next check confirms.
        yard.Build(new(-70, 2, -1.5f), new(12, 4, 0.4f)).Layer = yard.World.Layers[MissionLayers.Furniture];
        yard.Run(0.5);
        // Makes sure that the camera really is behind the furniture, or else the aim below would
        // prove nothing.
        Assert.True(yard.Eye.Transform.Position.Z < -2);
        // The far wall is centred at z = 5 and 0.4 m thick, so its near face is at 4.8. A hit on
        // the furniture would give a negative z.
        Assert.Equal(4.8f, yard.Find<ICameraManager>().GetCameraFocus(60).RayHit.Point.Z, 0.1f);
    }

    /// <summary>With a wall or crates behind him, or a wall on one side. Where it is on his right, one looks over his left shoulder.</summary>
    [Theory]
    [InlineData(0, -1, 12, 0.4f)]
    [InlineData(-1, -1.4f, 1.6f, 1.6f)]
    [InlineData(0.9f, -1.4f, 1.6f, 1.6f)]
    [InlineData(1, 0, 0.5f, 8)]
    [InlineData(-1, 0, 0.5f, 8)]
    public void While_he_aims_he_stays_in_the_picture_whatever_stands_behind_him(float x, float z, float width, float depth)
    {
        using var yard = new Yard(neighbours: new OtherModes());
        yard.Put(-70, 0.05f, 0);
        // The x and z of the cases are offsets from him, as he stands at x = -70 and z = 0.
        yard.Build(new(x - 70, 2, z), new(width, 4, depth));
        yard.Find<IDefaultPlayerActor>().ForceInteract(30);
        var camera = yard.Find<ICameraManager>();
        camera.SetConfig(ThirdPersonConfigType.Aim);
        yard.Run(1);
        // The turns add up: the view is tried at 0, 15, 30, 45, -15, -30 and -45 degrees from the
        // start.
        foreach (float turn in new[] { 0, 15, 15, 15, -60, -15, -15 })
        {
            yard.Look(turn, 0, 0.3);
            yard.Run(0.6);
            var neck = camera.WorldToViewportPoint(yard.Place + Vector3.UnitY * 1.45f);
            // His neck has to be before the camera, within the picture, and off its middle so that
            // he does not cover what he aims at: x between 0.04 and 0.45 or between 0.55 and 0.96.
            Assert.True(neck.Z > 0 && MathF.Abs(neck.X - 0.5f) is > 0.05f and < 0.46f, $"After {turn}° his neck is at {neck}.");
        }
    }

    /// <summary>With a house behind him to the right, which leaves the camera more room on his left, or in the open.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void While_he_aims_from_the_edge_of_a_cover_the_view_leads_past_it(bool isByHouse)
    {
        using var yard = new Yard(neighbours: new OtherModes());
        yard.Put(-70, 0.05f, 0);
        if (isByHouse) yard.Build(new(-67, 2, -3), new(5, 4, 4));
        var cover = yard.Build(new(-68.5f, 1.5f, 4), new(3, 3, 2));
        yard.Find<IDefaultPlayerActor>().ForceInteract(30);
        var camera = yard.Find<ICameraManager>();
        camera.SetConfig(ThirdPersonConfigType.Aim);
        foreach (int side in new[] { -1, 1, -1 })
        {
            // The cover is 3 m wide, so this shift puts one of its edges right before him: on side
            // 1 it spans x from -73 to -70 and leaves his right open, on side -1 it spans -70 to
            // -67.
            cover.Transform.Position = new(-70 - side * 1.5f, 1.5f, 4);
            yard.Run(1);
            // After a second to settle the camera must hold its side in each frame for two
            // seconds, so swinging to and fro fails too.
            yard.Run(2, () => Assert.True(Aside() * side > 0.3f, $"Past the edge on side {side} the camera stands at {Aside()}."));
        }

        // The offset from him to the camera, measured along the camera's right: positive over his
        // right shoulder, negative over his left, whichever way the view points.
        float Aside() => Vector3.Dot(yard.Eye.Transform.Position - yard.Place, yard.Eye.Transform.Right);
    }

    /// <summary>A van, which is no wall for the camera, would hide all at which he aims. Past a row of them the view keeps to one shoulder.</summary>
    [Fact]
    public void While_he_aims_the_view_leaves_the_shoulder_beside_which_a_van_is_parked()
    {
        using var yard = new Yard(neighbours: new OtherModes());
        yard.Put(-70, 0.05f, 0);
        yard.Find<IDefaultPlayerActor>().ForceInteract(30);
        yard.Find<ICameraManager>().SetConfig(ThirdPersonConfigType.Aim);
        foreach (int side in new[] { 1, -1 })
        {
            // On side 1 the van spans x from -69 to -66.8 and z from -5.1 to -0.1, beside and
            // behind him, where the camera over that shoulder would be.
            var van = yard.Build(new(-70 + side * 2.1f, 1.1f, -2.6f), new(2.2f, 2.2f, 5));
            van.Layer = yard.World.Layers[MissionLayers.Vehicle];
            yard.Run(1.5);
            // Multiplying by the side turns both rounds into one condition: the camera is at least
            // 0.3 m over on the shoulder away from the van.
            Assert.True(Aside() * side < -0.3f, $"With a van on side {side} the camera stands at {Aside()}.");
            // Parked far off, so that the next round has a van on one side only.
            van.Transform.Position = new(-40, 1.1f, 0);
        }

        // Four vehicles on his left, each 2 m long with gaps of 1.5 m. The check in each frame
        // while he walks past shows that the gaps do not tempt the view to change shoulders.
        for (int i = 0; i < 4; i++) yard.Build(new(-72.1f, 1.1f, 4 + i * 3.5f), new(2.2f, 2.2f, 2)).Layer = yard.World.Layers[MissionLayers.Vehicle];
        yard.Hold("W", 3, () => Assert.True(Aside() > 0.3f, $"Beside the row the camera stands at {Aside()}."));

        float Aside() => Vector3.Dot(yard.Eye.Transform.Position - yard.Place, yard.Eye.Transform.Right);
    }

    /// <summary>A trunk or a wall comes into the way of the view over his right shoulder: before him, or behind him.</summary>
    [Theory]
    [InlineData(0.78f, 2, 0.4f, false)]
    [InlineData(0.38f, -1.5f, 0.4f, false)]
    [InlineData(2.08f, 2, 3, true)]
    public void While_he_aims_only_something_wide_changes_the_shoulder_and_the_crosshair_stays(float aside, float ahead, float width, bool changes)
    {
        using var yard = new Yard(neighbours: new OtherModes());
        yard.Put(-70, 0.05f, 0);
        yard.Build(new(-70, 4, 20), new(40, 8, 1));
        // Waits 30 m away until the undisturbed aim has been read, then jumps into the way.
        var thing = yard.Build(new(-40, 2, ahead), new(width, 4, 0.4f));
        yard.Find<IDefaultPlayerActor>().ForceInteract(30);
        var camera = yard.Find<ICameraManager>();
        camera.SetConfig(ThirdPersonConfigType.Aim);
        yard.Run(1);
        float aimedAt = camera.GetCameraFocus(60).RayHit.Point.X;
        // The first and third case both begin 0.58 m to his right (0.78 - 0.2 and 2.08 - 1.5), so
        // that only the width, 0.4 m against 3 m, decides between them.
        thing.Transform.Position = new(aside - 70, 2, ahead);
        // Even a wide thing must not change the shoulder within the first 0.4 s. The change is
        // looked for only after two more seconds.
        yard.Run(0.4, () => Assert.True(Aside() > 0.3f, $"The camera stands at {Aside()} at once."));
        yard.Run(2);
        Assert.Equal(changes, Aside() < 0);
        // Taken away before the aim is read again, since the ray could otherwise end on the thing
        // instead of the wall behind it.
        thing.Transform.Position = new(-40, 2, ahead);
        yard.Run(0.1);
        Assert.Equal(aimedAt, camera.GetCameraFocus(60).RayHit.Point.X, 0.25f);

        float Aside() => Vector3.Dot(yard.Eye.Transform.Position - yard.Place, yard.Eye.Transform.Right);
    }

    /// <summary>The camera comes nearer meanwhile, to one side and higher.</summary>
    [Theory, InlineData(9), InlineData(20)]
    public void Raising_a_gun_leaves_the_crosshair_on_what_it_was_on(float metres)
    {
        using var yard = new Yard(neighbours: new OtherModes());
        yard.Put(-70, 0.05f, 0);
        // The box is 1 m thick, so moving its centre by half a metre puts the near face at exactly
        // the given distance.
        yard.Build(new(-70, 4, metres + 0.5f), new(40, 8, 1));
        yard.Find<IDefaultPlayerActor>().ForceInteract(30);
        var camera = yard.Find<ICameraManager>();
        yard.Look(0, 5, 0.2);
        yard.Run(1);
        // Read before the setting changes. Afterwards the camera stands elsewhere, so the same
        // point stays under the crosshair only if the direction of view is corrected to match,
        // here to within 4 cm.
        var meant = camera.GetCameraFocus(60).RayHit.Point;
        camera.SetConfig(ThirdPersonConfigType.Aim);
        yard.Run(1);
        Assert.InRange(Vector3.Distance(meant, camera.GetCameraFocus(60).RayHit.Point), 0, 0.04f);
    }

    /// <summary>Against the wall of a house, and in front of its corner.</summary>
    [Theory]
    [InlineData(ThirdPersonConfigType.Aim, 0, -3.4f, 14, 6)]
    [InlineData(ThirdPersonConfigType.UnderFire, 0, -3.4f, 14, 6)]
    [InlineData(ThirdPersonConfigType.Aim, 3, -3.4f, 5, 6)]
    public void In_a_fight_with_his_back_against_a_wall_he_is_seen_whole(string setting, float x, float z, float width, float depth)
    {
        using var yard = new Yard(neighbours: new OtherModes());
        yard.Put(-70, 0.05f, 0);
        // With z = -3.4 and a depth of 6 the face is 0.4 m behind him. In the third case the house
        // spans 0.5 to 5.5 m to his right, so its corner is just beside him.
        yard.Build(new(x - 70, 2, z), new(width, 4, depth));
        yard.Find<IDefaultPlayerActor>().ForceInteract(30);
        var camera = yard.Find<ICameraManager>();
        camera.SetConfig(setting);
        yard.Run(1);
        // Added up, the view is tried at 0, 20, 45, -20 and -45 degrees.
        foreach (float turn in new[] { 0, 20, 25, -65, -25 })
        {
            yard.Look(turn, 0, 0.3);
            yard.Run(0.3);
            var middle = camera.WorldToViewportPoint(yard.Place + Vector3.UnitY * 0.9f);
            // The point is the middle of his body. A depth over 1.2 m keeps the camera from coming
            // so close that only a part of him would fill the picture.
            Assert.True(middle is { Z: > 1.2f, X: > 0 and < 1, Y: > 0 and < 1 }, $"After {turn}° he is at {middle}.");
        }
    }

    [Fact]
    public void Whoever_aims_stands_between_the_radar_and_the_crosshair()
    {
        using var yard = new Yard(neighbours: new OtherModes());
        yard.Put(-70, 0.05f, 0);
        yard.Find<IDefaultPlayerActor>().ForceInteract(30);
        var camera = yard.Find<ICameraManager>();
        camera.SetConfig(ThirdPersonConfigType.Sights);
        yard.Run(1);
        // The middle of the picture is at 0.5, so his head has to be clearly left of it, but not
        // as far as the outer fifth.
        Assert.InRange(camera.WorldToViewportPoint(yard.Place + Vector3.UnitY * 1.6f).X, 0.2f, 0.33f);
    }

    /// <summary>With a house at arm's length beside him, on his right and then, once he has turned, on his left.</summary>
    [Theory, InlineData(0.06), InlineData(0.12), InlineData(0.3), InlineData(0.7), InlineData(2)]
    public void Whoever_aims_and_turns_round_beside_a_house_never_sees_it_from_within(double seconds)
    {
        using var yard = new Yard(neighbours: new OtherModes());
        yard.Put(-70, 0.05f, 0);
        // The near face is at x = -69.3, which is 0.7 m to his right at the start.
        yard.Build(new(-66.3f, 5, 0), new(6, 10, 30));
        yard.Find<IDefaultPlayerActor>().ForceInteract(30);
        yard.Find<ICameraManager>().SetConfig(ThirdPersonConfigType.Aim);
        yard.Run(1);
        // The turns lead to 184, 0, -176 and -6 degrees, about half a circle each time and in both
        // directions, so that each shoulder comes to be next to the house.
        foreach (int turn in new[] { 184, -184, -176, 170 })
        {
            yard.Look(turn, 0, seconds, Check);
            yard.Run(1, Check);
        }

        // With the house behind him the camera may stand in it, since it looks out.
        void Check()
        {
            bool looksAlong = MathF.Abs(yard.Eye.Transform.Forward.X) < 0.3f;
            // Positive inside the house: an eye at x = -69.1 is 0.2 m within. Up to 0.1 m is let
            // pass.
            float depth = yard.Eye.Transform.Position.X + 69.3f;
            Assert.False(looksAlong && depth > 0.1f, $"It looks along the wall from {depth:0.00} m within.");
        }
    }

    /// <summary>A drainpipe on the wall, or the side of the house next door, lies between him and a camera in that wall.</summary>
    [Theory]
    [InlineData(0.3f, 0.16f, -0.34f, 0.16f)]
    [InlineData(0.55f, 0.16f, -0.34f, 0.16f)]
    [InlineData(-0.3f, 0.16f, -0.34f, 0.16f)]
    [InlineData(5.2f, 10, -3.4f, 6)]
    public void Whoever_aims_with_his_back_against_a_drainpipe_or_between_two_houses_is_seen(float x, float width, float z, float depth)
    {
        using var yard = new Yard(neighbours: new OtherModes());
        yard.Put(-70, 0.05f, 0);
        // This house ends at x = -69.8, where the next one begins. Their faces are at z = -0.4, so
        // together they form one wall behind him.
        yard.Build(new(-74.9f, 5, -3.4f), new(10.2f, 10, 6));
        // Only for the drainpipes. In the last case the box built next has the very place and size
        // of this house and takes its part.
        if (width < 1) yard.Build(new(-64.8f, 5, -3.4f), new(10, 10, 6));
        // A pipe reaches from z = -0.42 to -0.26 and so stands out 14 cm from the wall.
        yard.Build(new(x - 70, 5, z), new(width, 10, depth));
        yard.Find<IDefaultPlayerActor>().ForceInteract(30);
        var camera = yard.Find<ICameraManager>();
        camera.SetConfig(ThirdPersonConfigType.Aim);
        yard.Run(1);
        // Sideways and up or down, each added to the one before: (0, 0), (10, -20), (20, -30),
        // (-20, -30) and (-30, 0).
        foreach (var turn in new Vector2[] { default, new(10, -20), new(10, -10), new(-40, 0), new(-10, 30) })
        {
            yard.Look(turn.X, turn.Y, 0.3);
            yard.Run(0.4);
            var neck = camera.WorldToViewportPoint(yard.Place + Vector3.UnitY * 1.4f);
            Assert.True(neck is { Z: > 0.8f, X: > 0 and < 1, Y: > 0 and < 1 }, $"After {turn}° his neck is at {neck}.");
        }
    }

    /// <summary>
    /// The wall is 20 m high, so the camera cannot escape over it, and its face is 0.4 m behind
    /// him.
    /// </summary>
    [Theory, InlineData(0), InlineData(50)]
    public void Who_has_his_back_against_a_high_wall_is_seen_also_when_he_looks_round_goes_off_and_backs_along_it(float yaw)
    {
        using var yard = new Yard();
        yard.Put(-70, 0.05f, 0);
        yard.Build(new(-70, 10, -3.4f), new(14, 20, 6));
        yard.Look(yaw, 0, 0.3);
        yard.Run(1.2);
        yard.Run(0.2, Check);
        yard.Look(30, 0, 0.5, Check);
        yard.Look(-30, 0, 0.5, Check);
        yard.Hold("W", 1, Check);
        // Two seconds back, after one second forward, bring him to the wall again. They go
        // unchecked, and only the 0.3 s after them count.
        yard.Hold("S", 2);
        yard.Hold("S", 0.3, Check);

        void Check()
        {
            var place = yard.Find<ICameraManager>().WorldToViewportPoint(yard.Place + Vector3.UnitY * 0.9f);
            Assert.True(place is { Z: > 1.2f, X: > 0 and < 1, Y: > 0 and < 1 }, $"He is at {place}.");
        }
    }

    /// <summary>
    /// The view sweeps from 100 degrees on one side to 100 on the other within 3 s, with the wall
    /// behind him. A short loss is allowed: of 180 frames, 27 may fail.
    /// </summary>
    [Fact]
    public void With_his_back_against_a_wall_he_stays_in_the_picture_while_the_view_turns_slowly()
    {
        using var yard = new Yard();
        yard.Put(-70, 0.05f, 0);
        yard.Build(new(-70, 10, -3.4f), new(14, 20, 6));
        yard.Look(100, 0, 0.3);
        yard.Run(1);
        int frames = 0, unseen = 0;
        yard.Look(-200, 0, 3, () => (frames, unseen) = (frames + 1, unseen + (IsGone() ? 1 : 0)));
        Assert.InRange((float)unseen / frames, 0, 0.15f);

        // He counts as gone when the camera is closer than 0.8 m to his head, for then he can
        // hardly be shown.
        bool IsGone() => Vector3.Distance(yard.Eye.Transform.Position, yard.Place + Vector3.UnitY * 1.55f) < 0.8f;
    }

    /// <summary>The wall keeps the camera from sinking as the view turns up.</summary>
    [Fact]
    public void Who_looks_up_with_his_back_against_a_wall_stays_in_the_picture()
    {
        using var yard = new Yard();
        yard.Put(-70, 0.05f, 0);
        yard.Build(new(-70, 10, -3.4f), new(14, 20, 6));
        yard.Run(1.5);
        yard.Look(0, 90, 0.5);
        yard.Run(1);
        var neck = yard.Find<ICameraManager>().WorldToViewportPoint(yard.Place + Vector3.UnitY * 1.4f);
        // As the view points up, his neck has to appear in the lower half, and at least 0.8 m
        // before the camera.
        Assert.True(neck is { Z: > 0.8f, X: > 0 and < 1, Y: > 0 and < 0.5f }, $"His neck is at {neck}.");
    }

    [Fact]
    public void With_crates_close_behind_him_one_sees_over_his_head()
    {
        using var yard = new Yard();
        yard.Put(-70, 0.05f, 0);
        // Eight rows, 2 m high and 0.3 m deep with gaps of 0.1 m, fill the space from 0.8 to 3.9 m
        // behind him. The camera has no room at his back below their tops.
        for (int row = 0; row < 8; row++) yard.Build(new(-70, 1, -0.95f - row * 0.4f), new(6, 2, 0.3f));
        yard.Run(1);
        var head = yard.Find<ICameraManager>().WorldToViewportPoint(yard.Place + Vector3.UnitY * 1.65f);
        // His head in the lower part of the picture shows that the camera looks across from above
        // him.
        Assert.True(head is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 0.4f }, $"His head is at {head}.");
    }

    /// <summary>By a blast or a car, toward a wall or crates behind him, or past the camera.</summary>
    [Theory]
    [InlineData(0, -0.8f, 14, 0.4f, 0, -8)]
    [InlineData(0, -2.2f, 14, 0.4f, 0, -8)]
    [InlineData(0, -4.2f, 14, 0.4f, 0, -8)]
    [InlineData(-0.5f, -2.4f, 1.6f, 1.6f, 0, -8)]
    [InlineData(-2, 0, 0.4f, 14, -8, 0)]
    [InlineData(0, -60, 1, 1, 0, -14)]
    public void Whoever_is_thrown_stays_in_the_picture_until_he_is_up(float x, float z, float width, float depth, float aside, float ahead)
    {
        using var yard = new Yard();
        yard.Put(-70, 0.05f, 0);
        yard.Build(new(x - 70, 2, z), new(width, 4, depth));
        yard.Run(1);
        var camera = yard.Find<ICameraManager>();
        // The invariant format keeps the decimal point whatever the culture of the machine, since
        // the command is read as text.
        yard.Do(FormattableString.Invariant($"push {aside} 5 {ahead}"));
        int lying = 0, outside = 0;
        yard.Run(4, () =>
        {
            // Only frames in which he is a ragdoll count, so neither standing before the fall nor
            // getting up distorts the numbers.
            if (yard.Actor != nameof(RagdollPlayerActor)) return;
            lying++;
            var chest = yard.Body.GetBone(HumanBone.Chest).Transform.ShownPosition;
            if (camera.WorldToViewportPoint(chest) is not { Z: > 0.8f, X: > 0.03f and < 0.97f, Y: > 0.08f and < 0.97f }) outside++;
        });
        // Without this the test would pass if the push had never thrown him.
        Assert.True(lying > 60, $"He was down for {lying} frames.");
        // He may slip out for 20 frames altogether, for a hard push outruns the camera briefly.
        // The margins of the picture already count as outside.
        Assert.InRange(outside, 0, 20);
    }

    /// <summary>Low blocks stand all about, and his enemy beyond them.</summary>
    [Fact]
    public void Whoever_is_thrown_among_low_walls_stays_in_the_picture_while_the_mouse_keeps_to_his_enemy()
    {
        using var yard = new Yard();
        var camera = yard.Find<ICameraManager>();
        var hands = yard.World.Scenes.FindComponent<ScriptHands>()!;
        for (int seed = 10; seed < 16; seed++)
        {
            // A seed for each round makes blocks and push repeatable, and the message names it, so
            // that a failing round can be run again.
            var dice = new Random(seed);
            yard.Put(-70, 0.05f, 0);
            var blocks = new List<SceneObject>();
            for (int i = 0; i < 7; i++)
            {
                // Puts the middle of a block 1.6 to 3.6 m from him in a random direction. The
                // cubes measure 1.3 m and are centred at 0.65 m, so they rest on the ground.
                var way = Vector3.Transform(new(0, 0, 1.6f + 2 * dice.NextSingle()), Rotations.Yaw(dice.Next(360)));
                blocks.Add(yard.Build(new Vector3(-70, 0.65f, 0) + way, new(1.3f)));
            }
            yard.Run(0.5, Aim);
            // The push is 4 upward and between 3 and 7 sideways, in a random direction.
            var push = Vector3.Transform(new(0, 4, 3 + 4 * dice.NextSingle()), Rotations.Yaw(dice.Next(360)));
            yard.Do(FormattableString.Invariant($"push {push.X} {push.Y} {push.Z}"));
            int outside = 0;
            yard.Run(3, () =>
            {
                // Comes before the check for the actor, so that the view keeps to the enemy in
                // each frame, also while he is not lying.
                Aim();
                if (yard.Actor != nameof(RagdollPlayerActor)) return;
                var chest = yard.Body.GetBone(HumanBone.Chest).Transform.ShownPosition;
                if (camera.WorldToViewportPoint(chest) is not { Z: > 0.8f, X: > 0.03f and < 0.97f, Y: > 0 and < 0.97f }) outside++;
            });
            Assert.True(outside <= 20, $"With the seed {seed} he was outside for {outside} frames.");
            // The same yard serves all seeds, so the blocks have to go or they would pile up from
            // round to round.
            using (yard.World.Enter()) foreach (var block in blocks) block.Destroy();
        }

        void Aim()
        {
            // Turns the view from where the shot would go now to the enemy's place, 22 m ahead.
            // Both directions start from the ray's origin, which moves with the camera, and so it
            // is asked anew each time.
            var ray = camera.GetShootRay();
            using (yard.World.Enter()) hands.TurnView(ray.Direction, new Vector3(-70, 1.2f, 22) - ray.Origin);
        }
    }

    [Fact]
    public void A_hand_on_the_mouse_turns_the_view_by_what_it_did()
    {
        using var yard = new Yard();
        var before = yard.Eye.Transform.Euler;
        yard.Look(90, 10, 0.25);
        var after = yard.Eye.Transform.Euler;
        Assert.Equal(90, Numbers.TurnBetween(before.Y, after.Y), 0.2f);
        // Moving up by 10 lowers the X angle by 10, because a positive one points down.
        Assert.Equal(-10, Numbers.TurnBetween(before.X, after.X), 0.2f);
    }

    [Fact]
    public void Every_setting_that_a_mode_may_ask_for_exists_and_keeps_him_in_the_picture()
    {
        using var yard = new Yard(neighbours: new OtherModes());
        var camera = yard.Find<ICameraManager>();
        // On foot he chooses the settings himself.
        yard.Find<IDefaultPlayerActor>().ForceInteract(7);
        // Reflection reads the names, so a setting added to the class is tested without a change
        // here. This relies on its public fields being static strings, or the read or the cast
        // would throw.
        foreach (string name in typeof(ThirdPersonConfigType).GetFields().Select(field => (string)field.GetValue(null)!))
        {
            camera.SetConfig(name);
            yard.Run(1);
            // The name is asked back after a second, which also shows that nothing has replaced
            // the setting meanwhile.
            Assert.Equal(name, camera.GetCurrentMode().GetCurrentConfig());
            Assert.True(camera.IsInCameraFrustum(yard.Place + Vector3.UnitY * 1.2f), name);
        }
    }

    [Fact]
    public void A_setting_brings_its_own_width_of_view()
    {
        using var yard = new Yard(neighbours: new OtherModes());
        yard.Find<IDefaultPlayerActor>().ForceInteract(7);
        yard.Run(2);
        float onFoot = yard.Eye.FieldOfView;
        yard.Find<ICameraManager>().SetConfig("Fly");
        yard.Run(2);
        // Compared as a ratio, about 1.08, so the test does not depend on the width of view on
        // foot.
        Assert.Equal(0.95f / 0.88f, yard.Eye.FieldOfView / onFoot, 0.005f);
    }

    [Fact]
    public void In_a_talk_it_looks_into_his_face_whatever_the_hand_does_and_afterwards_as_before()
    {
        using var yard = new Yard();
        var camera = yard.Find<ICameraManager>();
        yard.Look(70, -15, 0.5);
        // Taken before the talk, as the measure for what the camera has to return to.
        var (place, forward) = (yard.Eye.Transform.Position, yard.Eye.Transform.Forward);
        camera.SetMode(CameraBehaviourNames.DialogCameraName);
        // Moves the mouse during the talk. It must neither turn this camera nor show up later in
        // the other one.
        yard.Look(90, 0, 0.5);
        Assert.True(Vector3.Distance(new(10, 180, 0), yard.Eye.Transform.Euler) < 0.1f);
        Assert.True(camera.IsInCameraFrustum(yard.Place + Vector3.UnitY * 1.7f));

        Assert.Throws<KeyNotFoundException>(() => camera.SetMode("Periscope"));
        camera.SetMode(CameraBehaviourNames.ThirdPersonCameraName, ThirdPersonConfigType.Default);
        // A single frame, so the camera has to be back at once and not glide there. A product over
        // 0.9999 allows less than one degree of difference.
        yard.Frame();
        Assert.True(Vector3.Distance(place, yard.Eye.Transform.Position) < 0.02f && Vector3.Dot(forward, yard.Eye.Transform.Forward) > 0.9999f);
    }

    [Fact]
    public void It_takes_over_from_another_camera_at_its_full_distance()
    {
        using var yard = new Yard();
        var camera = yard.Find<ICameraManager>();
        yard.Put(-70, 0.05f, 0);
        yard.Look(0, -40, 0.5);
        camera.SetMode(CameraBehaviourNames.HardControlThirdPersonCameraBehaviourName);
        yard.Run(0.2);
        camera.SetMode(CameraBehaviourNames.ThirdPersonCameraName, ThirdPersonConfigType.Default);
        // One frame after the change the camera should already stand where it does a second later.
        // If it started close to him and drew back, the two places would differ by more than 5 cm.
        yard.Frame();
        var place = yard.Eye.Transform.Position;
        yard.Run(1);
        Assert.InRange(Vector3.Distance(place, yard.Eye.Transform.Position), 0, 0.05f);
    }

    [Fact]
    public void After_a_teleport_from_beside_a_wall_it_looks_over_his_right_shoulder_at_once()
    {
        using var yard = new Yard(neighbours: new OtherModes());
        yard.Put(-70, 0.05f, 0);
        // The wall is 0.9 m to his right and 14 m long, so the view goes over his left shoulder
        // until he leaves.
        yard.Build(new(-68.6f, 2, 0), new(1, 4, 14));
        yard.Find<IDefaultPlayerActor>().ForceInteract(30);
        var camera = yard.Find<ICameraManager>();
        camera.SetConfig(ThirdPersonConfigType.UnderFire);
        yard.Run(1.5);
        Assert.True(Aside() < 0);
        // At z = 30 the wall, which ends at z = 7, is far behind. The reset has to follow the
        // move, since it is the new place from which the camera starts afresh.
        yard.Do("to -70 0.05 30");
        camera.ResetCameraToDefaultPosition();
        yard.Run(0.05);
        float atOnce = Aside();
        yard.Run(1);
        // The side after 0.05 s is compared with that a second later: equal means that it did not
        // swing over from the left.
        Assert.Equal(Aside(), atOnce, 0.05f);
        Assert.True(atOnce > 0);

        float Aside() => Vector3.Dot(yard.Eye.Transform.Position - yard.Place, yard.Eye.Transform.Right);
    }

    [Fact]
    public void A_shake_narrows_and_throws_the_view_and_leaves_it_as_it_was()
    {
        using var yard = new Yard();
        yard.Run(2);
        var (width, forward) = (yard.Eye.FieldOfView, yard.Eye.Transform.Forward);
        yard.Find<ICameraManager>().StartCameraEffect(CameraEffectType.Shake, 1);
        yard.Frame();
        // The first frame has the full effect: the width falls to 56/60, about 0.93 of what it
        // was, and the view is thrown by 10 degrees.
        Assert.Equal(56 / 60f, yard.Eye.FieldOfView / width, 0.01f);
        Assert.Equal(10, Vectors.Angle(forward, yard.Eye.Transform.Forward), 0.5f);
        // Long enough for the shake to end, after which width and direction must be back and no
        // remainder be left.
        yard.Run(2.1);
        Assert.Equal(width, yard.Eye.FieldOfView, 0.1f);
        Assert.True(Vectors.Angle(forward, yard.Eye.Transform.Forward) < 0.1f);
    }

    [Fact]
    public void A_box_that_is_closed_to_it_lifts_it_on_top()
    {
        using var yard = new Yard();
        using var _ = yard.World.Enter();
        var place = yard.World.Scenes.Active.AddObject("Closed");
        // A centre at 1.5 with a height of 3 puts the top at y = 3, which is the height expected
        // of the eye below.
        var box = place.Add(new CameraBounds { Center = new(0, 1.5f, -4), Size = new(4, 3, 2) });
        // The box is handed to the manager within a sector helper, as the manager is what takes it
        // into account.
        yard.Find<CameraBoundsManager>().Take(place.Add(new SectorHelper<CameraBounds> { Elements = [box] }));
        yard.Run(0.1);
        Assert.Equal(3, yard.Eye.Transform.Position.Y, 0.01f);
    }

    [Fact]
    public void A_tap_turns_the_view_to_somebody_and_it_goes_along_with_him_until_the_mouse_is_taken()
    {
        var people = new Bystanders();
        using var yard = new Yard(neighbours: people);
        var camera = yard.Find<ICameraManager>();
        var person = people.Put(yard, new(-3, 0, 4));
        for (int tap = 0; tap < 2; tap++)
        {
            // The first one brings the controls.
            var share = camera.WorldToViewportPoint(person.Position + Vector3.UnitY * 1.2f);
            // The viewport counts y from below and a touch from above, hence 1 - y: a share of
            // (0.3, 0.6) becomes 0.3 of the width and 0.4 of the height in pixels.
            yard.World.Input.SetTouch(1, new Vector2(share.X, 1 - share.Y) * yard.World.Interface.Pixels);
            yard.Run(0.1);
            yard.World.Input.EndTouch(1);
            yard.Run(0.7);
        }

        Assert.True(IsInCrosshair());
        // He strolls 3 m sideways meanwhile. A view that had only turned to him once would lose
        // him.
        yard.Run(2, Stroll);
        Assert.True(IsInCrosshair());
        // He walks on for another 1.5 m, and now the crosshair has to stay behind.
        yard.Hold("R", 1, Stroll);
        Assert.False(IsInCrosshair());

        // Called once a frame, which at 60 frames a second makes 1.5 m a second.
        void Stroll() => person.Position += Vector3.UnitX * (1.5f / 60);

        // Only numbers given out by Put count, so a ray that ends on anything else is a miss.
        bool IsInCrosshair() => people.IsContainsParentId(camera.GetCameraFocus(50).HitId);
    }

    [Theory]
    [InlineData(1, 4, true)]
    [InlineData(0, 4, false)]
    [InlineData(1, 0, false)]
    public void The_edge_of_a_roof_gives_way_before_his_legs_and_a_hedge_on_the_ground_does_not(float height, float roof, bool givesWay)
    {
        using var yard = new Yard(framesPerSecond: 30);
        // The roof and the edge on it both end at z = -62.95, and he stands at z = -60, so the
        // edge rises 2.65 m behind him. A height of zero leaves its box out.
        if (roof > 0) yard.Build(new(60, roof / 2, -57.95f), new(8, roof, 10));
        if (height > 0) yard.Build(new(60, roof + height / 2, -62.8f), new(8, height, 0.3f));
        yard.Put(60, roof + 0.05f, -60);
        // Looking up lowers the camera behind him, so that the edge comes between it and his legs.
        yard.Look(0, 15, 0.3);
        yard.Run(0.6);
        // Of the three cases only an edge on top of a roof may give way, not a hedge on the ground
        // and not a bare roof.
        Assert.Equal(givesWay, yard.Eye.Follows!.Value.IsSeenPastBalconies);
    }
}
