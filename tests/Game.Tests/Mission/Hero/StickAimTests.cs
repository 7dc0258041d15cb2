/*
 * Tests how the view helps a raised gun onto a person, and where that help has to end: at walls,
 * friends, wide angles, the mouse, fists and an unarmed walk. Most tests place the hero, press Q,
 * spawn somebody ahead and call Aim, then let time pass and ask IsOnEnemy or compare the view's
 * angles. Aim leaves its trigger or button down, so everything after it happens with the gun
 * raised. Angles and times are chosen on either side of a limit, so a change to the help's reach
 * shows up here first.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Tests.Mission.Hero;

/// <summary>The sight of a raised gun under the thumb.</summary>
public sealed class StickAimTests
{
    private const string Enemy = "NPC/StreetGangster1", Companion = "NPC/StreetGangster1Teammate";

    /// <summary>The resting view lays the crosshair before the feet of somebody so far away.</summary>
    [Theory]
    [InlineData(Enemy, true)]
    [InlineData(Enemy, false, true)]
    [InlineData(Enemy, false, false, true)]
    [InlineData(Companion, false)]
    public void It_rises_from_the_ground_to_an_enemy_in_sight_but_to_no_friend_and_not_under_the_mouse(string who, bool isFound, bool hasWall = false,
        bool isMouse = false)
    {
        using var yard = new Yard();
        yard.Put(-70, 0.05f, 0);
        yard.Hold("Q", 0.1);
        // The wall stands at z 10, between him at z 0 and the enemy 12 m ahead. It is 4 m high and
        // 30 m wide, so no line of sight goes round it.
        if (hasWall) yard.Build(new(-70, 2, 10), new(30, 4, 0.4f));
        yard.World.Commands.Run($"spawn {who} 12");
        Aim(yard, isMouse);
        float before = yard.Eye.Transform.Forward.Pitch();
        yard.Run(0.8);
        // The pitch has to grow by more than 2 degrees to count as found, so a slight sway of the
        // view is not taken for help.
        Assert.Equal(isFound, yard.Eye.Transform.Forward.Pitch() > before + 2);
        // A friend may walk into the crosshair by himself.
        if (who == Enemy) Assert.Equal(isFound, yard.Find<INPCManager>().IsContainsParentId(yard.Find<ICameraManager>().GetCameraFocus(-1).HitId));
    }

    /// <summary>
    /// Raising the gun reaches an enemy 19 degrees aside but not one at 34. The mouse case is only
    /// 7 degrees off, well within that reach, so it is the device that must make the difference.
    /// </summary>
    [Theory]
    [InlineData(19, true)]
    [InlineData(34, false)]
    [InlineData(7, false, true)]
    public void A_gun_that_is_raised_beside_an_enemy_turns_to_him(float degrees, bool isFound, bool isMouse = false)
    {
        using var yard = new Yard();
        yard.Put(-70, 0.05f, 0);
        yard.Hold("Q", 0.1);
        yard.World.Commands.Run($"spawn {Enemy} 15");
        yard.Look(degrees, 0, 0.3);
        Aim(yard, isMouse);
        yard.Run(0.8);
        Assert.Equal(isFound, IsOnEnemy(yard));
    }

    [Fact]
    public void The_trigger_for_aiming_turns_to_an_enemy_again_with_each_press()
    {
        using var yard = new Yard();
        yard.World.Commands.Run("freeze health on");
        yard.Put(-70, 0.05f, 0);
        yard.Hold("Q", 0.1);
        yard.World.Commands.Run($"spawn {Enemy} 20");
        Aim(yard);
        yard.Run(0.8);
        // The trigger is still down here, and the help of the first press must not bring the view
        // back over these 18 degrees.
        yard.Look(18, 0, 0.2);
        Assert.False(IsOnEnemy(yard));
        // The axis has to return to 0 for some frames, as setting it to 1 again while it is at 1
        // would be no new press.
        yard.World.Input.Set(Axis.PadLeftTrigger, 0);
        yard.Run(0.1);
        Aim(yard);
        yard.Run(0.6);
        Assert.True(IsOnEnemy(yard));
    }

    /// <summary>
    /// While the gun stays raised the reach is shorter than at the press: 5.5 degrees are found, 12
    /// are not, though a fresh press finds 19.
    /// </summary>
    [Theory, InlineData(5.5f, true), InlineData(12, false)]
    public void Under_a_stick_the_raised_gun_also_finds_an_enemy_some_degrees_beside_the_crosshair(float degrees, bool isFound)
    {
        using var yard = new Yard();
        yard.World.Commands.Run("freeze health on");
        yard.Put(-70, 0.05f, 0);
        yard.Hold("Q", 0.1);
        yard.World.Commands.Run($"spawn {Enemy} 20");
        Aim(yard);
        yard.Run(0.8);
        // With the mouse, which no help holds back.
        yard.World.Input.LastDevice = Device.Keyboard;
        yard.Look(degrees, 0, 0.1);
        // The stick must be the last device again before time passes, or the help would stay off
        // as under the mouse.
        yard.World.Input.LastDevice = Device.Gamepad;
        yard.Run(0.6);
        Assert.Equal(isFound, IsOnEnemy(yard));
    }

    /// <summary>
    /// At 60 frames a second, 0.07 m a frame is 4.2 m/s, which from 14 m away is a turn of about 17
    /// degrees in the second. The stick alone is not made to match that.
    /// </summary>
    [Fact]
    public void The_view_keeps_up_with_an_enemy_who_runs_past_while_the_thumb_steers()
    {
        using var yard = new Yard();
        yard.World.Commands.Run("freeze health on");
        yard.Put(-70, 0.05f, 0);
        yard.Hold("Q", 0.1);
        yard.World.Commands.Run($"spawn {Enemy} 14");
        Aim(yard);
        yard.Run(0.6);
        var enemy = yard.Find<INPCManager>().FindPerson(yard.Find<IDatabaseManager>().GetInfo<NPCInfo>(Enemy))!;
        yard.World.Input.Set(Axis.PadRightX, 0.3f);
        int steps = 0, hits = 0;
        yard.Run(1, () =>
        {
            enemy.Position += yard.Eye.Transform.Right * 0.07f;
            steps++;
            // He is moved after the frame, so the view is a step behind whenever this is asked. At
            // least 48 of the 60 steps must still hit.
            if (IsOnEnemy(yard)) hits++;
        });
        Assert.InRange(hits / (float)steps, 0.8f, 1);
    }

    /// <summary>A robot has the same view for both.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_robot_s_view_finds_an_attacker_for_his_gun_but_not_for_his_fists(bool hasGun)
    {
        using var yard = new Yard();
        yard.World.Commands.Run("give ArchetypePack/Transformer");
        yard.Run(1);
        // The robot has his gun out from the start and Q puts it away, whereas on foot Q comes
        // before aiming.
        if (!hasGun) yard.Hold("Q", 0.1);
        yard.World.Commands.Run("freeze health on");
        yard.World.Commands.Run($"spawn {Enemy} 5");
        if (hasGun) Aim(yard);
        yard.World.Input.Set(Axis.PadRightX, 0.1f);
        yard.Run(2);
        Assert.Equal(hasGun, yard.Find<ICameraManager>().IsOverGun);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_view_follows_a_passer_by_over_a_raised_gun_but_not_on_a_walk(bool hasGun)
    {
        using var yard = new Yard();
        yard.Put(-70, 0.05f, 0);
        yard.Hold("Q", 0.1);
        // Without a gun no axis is touched, so the device has to be named for both cases to count
        // as played by stick.
        yard.World.Input.LastDevice = Device.Gamepad;
        if (hasGun) Aim(yard);
        yard.Run(0.5);
        var eye = yard.Eye.Transform;
        // Flattening the direction first makes the 7 m run along the ground, however the view is
        // pitched.
        var place = (eye.Position + eye.Forward.Flat().Unit() * 7).WithY(0.05f);
        var crowd = yard.Find<PedestrianManager>();
        var passer = crowd.GetTargetTransform(crowd.AddNewPedestrian(yard.Find<INPCManager>().CreateStatus("NPC/Tourist1"), place, Quaternion.Identity).GetInstanceID())!;
        yard.Run(0.2);
        float before = eye.Forward.Yaw();
        // He drifts 1.2 m in the second, about 10 degrees at 7 m; a turn of more than 3 counts as
        // following.
        yard.Run(1, () => passer.Position += eye.Right * 0.02f);
        Assert.Equal(hasGun, MathF.Abs(Numbers.TurnBetween(before, eye.Forward.Yaw())) > 3);
    }

    [Fact]
    public void It_turns_half_as_fast_as_the_view_of_a_walk()
    {
        using var yard = new Yard();
        yard.Hold("Q", 0.1);
        yard.World.Input.Set(Axis.PadRightX, 0.5f);
        float walking = Turned();
        Aim(yard);
        yard.Run(0.5);
        // If the walking view turns 60 degrees, the aiming one must turn 30, give or take 3.
        Assert.Equal(walking / 2, Turned(), walking * 0.05f);

        // The stick stays pushed between the calls, so each measures the same half second of
        // turning.
        float Turned()
        {
            float before = yard.Eye.Transform.Euler.Y;
            yard.Run(0.5);
            return MathF.Abs(Numbers.TurnBetween(before, yard.Eye.Transform.Euler.Y));
        }
    }

    /// <summary>
    /// Anybody known to INPCManager counts, friend or enemy; the name holds only because of whom
    /// the tests spawn.
    /// </summary>
    private static bool IsOnEnemy(Yard yard) => yard.Find<INPCManager>().IsContainsParentId(yard.Find<ICameraManager>().GetCameraFocus(-1).HitId);

    /// <summary>
    /// Nothing is released here. A test that wants a second press must let go by itself.
    /// </summary>
    private static void Aim(Yard yard, bool isMouse = false)
    {
        if (isMouse) yard.Press("MouseRight");
        else yard.World.Input.Set(Axis.PadLeftTrigger, 1);
        yard.Run(0.1);
    }
}
