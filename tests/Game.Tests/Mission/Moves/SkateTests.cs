/*
 * Checks the skateboard: pushing, steering, jumping, collisions, falls and stepping off. Nearly
 * all tests begin with OnBoard, which puts the hero on the board at x 70, z -90, from where W
 * takes him toward greater z, so obstacles and expected places are given along that line. Many
 * pass a callback to Hold or Run that measures while time goes on, because a jump, a push or a
 * near miss would not show in the final state. Staying in the mode named by Skating means that
 * nothing has thrown him off.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Content;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Moves.Skating;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Moves;

public sealed class SkateTests
{
    private const string Skating = nameof(SkateBoardPlayerActor);

    [Fact]
    public void Pushes_add_four_metres_a_second_below_ten_and_kerbs_take_nothing()
    {
        using var yard = OnBoard(50);
        // Six kerbs, 5 m long and 7 m apart, from z -75 to -15. Their tops are at 0.14 m, and the
        // highest place checked below shows that he rolled over them and not past them.
        for (int kerb = 0; kerb < 6; kerb++) yard.Build(new(70, 0.07f, -75 + kerb * 12), new(8, 0.14f, 5));
        List<(double Time, float From, float To)> pushes = [];
        float before = 0, highest = 0;
        yard.Hold("W", 8, () =>
        {
            // From one frame to the next he may lose no more than 0.05 m/s, so a kerb that brakes
            // him fails at once.
            Assert.True(yard.Actor == Skating && yard.Actors.GetCurrentActor().IsOnGround() && yard.Speed > before - 0.05f);
            if (yard.Speed > before + 0.1f) pushes.Add((yard.World.Clock.Now, before, yard.Speed));
            (before, highest) = (yard.Speed, MathF.Max(highest, yard.Place.Y));
        });
        // From a standstill the speed goes roughly 0, 4, 8, 12; at 12 he is above ten and does not
        // push again, hence three pushes.
        Assert.Equal(3, pushes.Count);
        Assert.All(pushes, push => Assert.True(push.From < 10 && MathF.Abs(push.To - push.From - 4) < 0.05f));
        Assert.Equal(1.5, pushes[2].Time - pushes[1].Time, 0.001);
        Assert.Equal(0.14f, highest, 0.01f);
    }

    /// <summary>Straight ahead, and without a hand on the wheel: he comes past all the same.</summary>
    [Theory]
    [InlineData(0.2f)]
    [InlineData(3)]
    public void The_board_glances_off_what_it_runs_into(float width)
    {
        using var yard = OnBoard(50);
        // The obstacle stands 3 m ahead, in the middle of his line, and the check asks for a place
        // 7 m behind it.
        yard.Build(new(70, 1.5f, -87), new(width, 3, 0.2f));
        yard.Hold("W", 5);
        Assert.Equal(Skating, yard.Actor);
        Assert.True(yard.Place.Z > -80, $"{yard.Place}");
    }

    /// <summary>A wall that he meets aslant, with something at its end that he cannot pass.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    [InlineData(40)]
    public void He_slides_along_a_wall_one_way_and_stays_at_its_end_as_long_as_it_stands(float aside)
    {
        using var yard = OnBoard(50);
        // The wall is 40 m long, but the corners at x 62 and 78 stop him on either side and leave
        // him some 16 m to slide in.
        var walls = new[] { yard.Build(new(70, 1.5f, -80), new(40, 3, 0.2f)), Corner(-1), Corner(1) };
        yard.Look(aside, 0, 0.1);
        yard.Hold("W", 8);
        float from = yard.Place.X;
        // The first eight seconds bring him to one end. In the next eight he may not move more
        // than 1.5 m from there, which rules out sliding to and fro.
        yard.Hold("W", 8, () => Assert.True(MathF.Abs(yard.Place.X - from) < 1.5f, $"{from} {yard.Place}"));
        // With the walls gone, the same key must carry him on, so he was held by them and not
        // stuck.
        yard.In(() => Array.ForEach(walls, wall => wall.Destroy()));
        yard.Hold("W", 3);
        Assert.True(yard.Place.Z > -75, $"{yard.Place}");

        SceneObject Corner(int side) => yard.Build(new(70 + side * 8, 1.5f, -82), new(0.2f, 3, 4));
    }

    /// <summary>A bridge's railing on its plinth: also when it throws him off at full speed, he comes down on his side of it.</summary>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(0, 4.5)]
    [InlineData(45, 4.5)]
    public void A_railing_holds_him(float aside, double runUp)
    {
        using var yard = OnBoard(50);
        yard.Build(new(70, 0.2f, -49), new(100, 0.4f, 0.35f));
        // The railing is only 2 cm thick, which a fast body could pass between two frames. The
        // mode is not checked, since he may be thrown off as long as he stays on this side.
        yard.Build(new(70, 0.6f, -49), new(100, 1.2f, 0.02f));
        yard.Hold("W", runUp);
        yard.Look(aside, 0, 0.1);
        yard.Hold("W", 6);
        Assert.True(yard.Place.Z < -49, $"{yard.Place}");
    }

    [Fact]
    public void Who_rolls_toward_the_eye_stays_whole_in_the_picture()
    {
        using var yard = OnBoard(50);
        yard.Hold("W", 5);
        float nearest = float.MaxValue;
        // The speed is read after 0.8 s to prove that he is rolling fast by then; if he just stood
        // still, the distance would say nothing.
        yard.Hold("S", 0.8, Measure);
        float speed = yard.Speed;
        yard.Hold("S", 3.2, Measure);
        Assert.True(speed > 8 && nearest > 4.2f, $"{speed} m/s, {nearest} m");

        void Measure() => nearest = MathF.Min(nearest, Vector3.Distance(yard.Place, yard.Eye.Transform.Position));
    }

    [Fact]
    public void Who_no_longer_pushes_rolls_on_for_a_while_and_then_brakes_with_his_foot()
    {
        using var yard = OnBoard(50);
        yard.Hold("W", 5);
        var (from, speed) = (yard.Place, yard.Speed);
        yard.Run(1.2);
        Assert.InRange(yard.Speed, speed * 0.85f, speed);
        yard.Run(3.8);
        // 1.2 + 3.8 = 5 s after the last push he must stand exactly still, and still be on his
        // board.
        Assert.Equal((Skating, 0f), (yard.Actor, yard.Speed));
        Assert.InRange(Vector3.Distance(from, yard.Place), 20, 40);
    }

    [Theory]
    [InlineData("W", 0)]
    [InlineData("W+A", -1)]
    [InlineData("W+D", 1)]
    public void In_a_jump_he_turns_about_once_to_the_side_of_the_key_and_lands_as_he_flies(string keys, int turns)
    {
        using var yard = OnBoard(50);
        yard.Hold("W", 2);
        yard.Hold(keys, 0.5);
        var hips = yard.Body.GetBone(HumanBone.Hips).Transform;
        float facing = hips.Euler.Y, turned = 0;
        // Hold has ended by now, so the keys are pressed anew and stay down for the whole flight.
        yard.Press(keys);
        yard.Hold("Space", 0.06, Follow);
        yard.Run(1.6, Follow);
        Assert.Equal((Skating, true), (yard.Actor, yard.Actors.GetCurrentActor().IsOnGround()));
        Assert.Equal(360 * turns, turned, 40f);

        void Follow()
        {
            // Angles alone cannot tell a full turn from none. Adding up the small turns of each
            // frame gives 360 or -360.
            turned += Numbers.TurnBetween(facing, hips.Euler.Y);
            facing = hips.Euler.Y;
        }
    }

    /// <summary>Seconds after the jump at which he presses once more: 1.43 later he lands.</summary>
    [Theory]
    [InlineData(0.7, 1)]
    [InlineData(1.3, 2)]
    public void A_press_shortly_before_the_landing_is_the_next_jump(double pause, int jumps)
    {
        using var yard = OnBoard(50);
        yard.Hold("W", 2);
        int seen = 0;
        float rise = 0;
        yard.Press("W");
        yard.Hold("Space", 0.06, Count);
        // The pause counts from the first press, of which 0.06 s have gone. The second press thus
        // comes 0.73 or 0.13 s before the landing at 1.43 s, and only the later one is kept for
        // the next jump.
        yard.Run(pause - 0.06, Count);
        yard.Hold("Space", 0.06, Count);
        yard.Run(1.2, Count);
        Assert.Equal(jumps, seen);

        void Count()
        {
            float now = yard.Actors.GetPlayerVelocity().Y;
            // A jump is counted when the upward speed passes 5 m/s, not in each frame above it.
            // Hence the speed of the last frame is kept in rise.
            if (now > 5 && rise <= 5) seen++;
            rise = now;
        }
    }

    [Fact]
    public void A_walker_neither_throws_him_off_nor_stops_him()
    {
        using var yard = OnBoard(50);
        yard.Hold("W", 4.5);
        yard.World.Commands.Run("spawn NPC/SimpleMan1 6");
        float before = yard.Speed;
        yard.Hold("W", 1.5);
        Assert.Equal((Skating, 100f), (yard.Actor, yard.Player.GetPlayerHP()));
        // The state of the walker proves that he was really hit and that the board did not just
        // miss him.
        Assert.Equal("Ragdoll", (string?)yard.Find<ScriptHands>().TellSpawned()!["state"]);
        Assert.True(yard.Place.Z > -45, $"{yard.Place}");
        Assert.InRange(yard.Speed, before * 0.7f, before);
    }

    /// <summary>At full speed. What stands firm throws him off.</summary>
    [Theory]
    [InlineData("Prop/Pot", Skating)]
    [InlineData("Prop/Planter", Skating)]
    [InlineData("Prop/Bin", Skating)]
    [InlineData("Prop/Bollard", "RagdollPlayerActor")]
    public void Small_things_fly_out_of_his_way(string thing, string mode)
    {
        using var yard = OnBoard(50);
        yard.Hold("W", 4.5);
        yard.World.Commands.Run($"spawn {thing} 8");
        float before = yard.Speed;
        yard.Hold("W", 1);
        Assert.Equal(mode, yard.Actor);
        // Once he is thrown off, his speed is no longer that of the board and is not compared.
        if (mode == Skating) Assert.InRange(yard.Speed, before * 0.7f, before);
    }

    [Fact]
    public void A_ride_with_a_bend_and_a_jump_ends_at_the_same_place_at_any_frame_rate()
    {
        // Each rate gets a yard of its own and the same keys for the same times. The places are
        // then compared with that of the first rate, 30, and may differ by 0.2 m.
        var ends = Array.ConvertAll([30, 60, 144], rate =>
        {
            using var yard = OnBoard(rate);
            float fastestRise = 0;
            yard.Hold("W", 2);
            yard.Hold("W+A", 0.5);
            yard.Hold("Space", 0.2, () => fastestRise = MathF.Max(fastestRise, yard.Actors.GetPlayerVelocity().Y));
            yard.Run(2);
            Assert.InRange(fastestRise, 6.55f, 7);
            Assert.Equal(Skating, yard.Actor);
            return yard.Place;
        });
        Assert.All(ends, end => Assert.Equal(0, Vector3.Distance(end, ends[0]), 0.2f));
    }

    /// <summary>
    /// From a height of 8 m he lands at about 12.5 m/s under normal gravity, from 16 m at about
    /// 17.7, so the limit of 15 lies between them.
    /// </summary>
    [Theory]
    [InlineData(8, 0, Skating)]
    [InlineData(16, 0, "RagdollPlayerActor")]
    [InlineData(16, 3, Skating)]
    public void A_landing_above_fifteen_metres_a_second_throws_him_until_he_has_learnt_to_fall(float height, int lessons, string mode)
    {
        using var yard = OnBoard(30);
        // The levels are put on in order from the first; with no lessons the loop does nothing.
        for (int level = 1; level <= lessons; level++) yard.Do($"wear Stat/Defence/Fall/lvl{level}");
        yard.Body.Transform.Position += Vector3.UnitY * height;
        yard.Run(2.2);
        Assert.Equal(mode, yard.Actor);
        // His health must be full if he stays on the board and must have suffered if he does not.
        Assert.Equal(mode == Skating, yard.Player.GetPlayerHP() == 100);
    }

    [Fact]
    public void He_steps_off_as_tall_as_he_was()
    {
        using var yard = OnBoard(30);
        yard.Hold("W", 1);
        yard.Hold("PadY", 1);
        Assert.Equal("DefaultPlayerActor", yard.Actor);
        Assert.Equal(Person.Height, ((CapsuleCollider)yard.Player.GetCurrentPlayerPresenter().GetMainCollider()).Height, 0.001f);
    }

    [Fact]
    public void Beside_a_car_he_steps_off_and_gets_in()
    {
        using var yard = OnBoard(30);
        yard.World.Commands.Run("spawn Vehicle/Car/Taxi 4");
        yard.Run(1);
        // The key that put him on the board serves here for the car, and seven seconds cover the
        // way to it and getting in.
        yard.Hold("E", 0.1);
        yard.Run(7);
        Assert.Equal("CarPlayerActor", yard.Actor);
    }

    [Fact]
    public void A_jump_pad_throws_the_board_and_the_landing_spares_him()
    {
        using var yard = OnBoard(30);
        float highest = 0;
        // Thrown up at 20 m/s he rises some 20 m and comes down about as fast, above the limit at
        // which a landing throws him off. He must keep his full health all the same.
        yard.Player.ApplyJumperForce(yard.Player.GetPlayerID(), Vector3.UnitY * 20);
        yard.Run(5, () => highest = MathF.Max(highest, yard.Place.Y));
        Assert.True(highest > 15 && yard.Actors.GetCurrentActor().IsOnGround());
        Assert.Equal((Skating, 100), (yard.Actor, yard.Player.GetPlayerHP()));
    }

    [Fact]
    public void The_sign_of_his_board_shows_only_while_he_stands()
    {
        using var yard = new Yard();
        yard.World.Commands.Run("give Clothes/SkateBoard/Default");
        yard.Put(70, 0.05f, -90);
        yard.Run(2);
        Assert.True(IsShown());
        // The sign gets one second to go away; after that it must be absent in every frame of the
        // next two.
        yard.Hold("W", 1);
        yard.Hold("W", 2, () => Assert.False(IsShown()));
        yard.Run(2.5);
        Assert.True(IsShown());

        bool IsShown() => yard.Find<IDefaultView>().GetViewObject()!.AllBelow<ShotButton>().Any(button => button.Object.Name == "Interact" && button.IsShown);
    }

    /// <summary>
    /// Gives him the board, puts him at the start and holds E until he rides. The check of the mode
    /// makes a failed start fail here and not in the middle of a test. The caller owns the yard and
    /// has to dispose of it.
    /// </summary>
    private static Yard OnBoard(double framesPerSecond)
    {
        var yard = new Yard(framesPerSecond);
        yard.World.Commands.Run("give Clothes/SkateBoard/Default");
        yard.Put(70, 0.05f, -90);
        yard.Hold("E", 1.2);
        Assert.Equal(Skating, yard.Actor);
        return yard;
    }
}
