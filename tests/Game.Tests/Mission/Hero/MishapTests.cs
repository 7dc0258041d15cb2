/*
 * Checks falls, blows, traps and death: when the hero goes limp, what it costs him and how he gets
 * back on his feet. Most tests place him, cause the mishap through a yard command or a built
 * obstacle, run the world for a while and compare the current actor and his health. LayDown brings
 * him to rest on the floor for the tests about being caught, and HangUp then lifts that limp body
 * onto rails. Many bounds depend on the sizes and times chosen here, so change them together.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Tests.Mission.Hero;

public class MishapTests(ITestOutputHelper output)
{
    [Fact]
    public void He_lands_on_his_feet_from_a_house_and_not_when_he_is_hurled_down()
    {
        using var yard = new Yard();
        yard.Do("up 9");
        yard.Run(1.3);
        // The run has to stop while the landing still plays, since the name of the state is
        // compared.
        Assert.Equal(("DefaultPlayerActor", "LandHard"), (yard.Actor, yard.Body.State().Name));
        Assert.Equal(yard.Player.GetPlayerMaxHP(), yard.Player.GetPlayerHP());

        yard.Do("up 6");
        // A start of 30 m/s and a drop of 6 m give the root of 900 + 118, about 32 m/s, under
        // ordinary gravity. Twice that is 64, which leaves about 36 of 100.
        yard.Body.Body!.Velocity = new(0, -30, 0);
        yard.Run(1);
        Assert.Equal("RagdollPlayerActor", yard.Actor);
        // Twice the speed of some 32 m/s, and nothing for the tumble after it.
        Assert.InRange(yard.Player.GetPlayerHP(), 30, 38);
    }

    [Theory]
    [InlineData("push 4 3 0")]
    [InlineData("push 0 2 -6")]
    public void He_gets_up_again_where_he_fell(string push)
    {
        using var yard = new Yard();
        yard.Do(push);
        yard.Run(0.5);
        Assert.Equal("RagdollPlayerActor", yard.Actor);
        float least = float.MaxValue;
        // The lowest point of the whole time is kept, so sinking through the floor shows even if
        // he is back above it at the end.
        yard.Run(8, () => least = MathF.Min(least, yard.Place.Y));
        Assert.Equal("DefaultPlayerActor", yard.Actor);
        Assert.True(least > -0.1f);
        yard.Hold("W", 1);
        Assert.True(yard.Speed > 4);
    }

    [Fact]
    public void Who_lies_below_something_is_told_how_to_get_out_and_comes_free_before_it_hurts_him_much()
    {
        using var yard = new Yard();
        yard.Put(-70, 0.05f, 0);
        yard.Do("push 1 1 0");
        yard.Run(0.4);
        // He must lie down before the slab is built over him. It is 0.5 m thick around a height of
        // 1.1 m, so its underside is at 0.85 m.
        yard.Build(new(yard.Place.X, 1.1f, yard.Place.Z), new(3, 0.5f, 3));
        bool isTold = false;
        // The notice is gone by the end, so it is remembered from any frame in which it showed.
        yard.Run(4, () => isTold |= yard.Find<Notification>().Current == SituationType.Wedged);
        Assert.True(isTold);
        Assert.Equal(("DefaultPlayerActor", SituationType.None), (yard.Actor, yard.Find<Notification>().Current));
        Assert.InRange(yard.Player.GetHealthShare(), 0.7f, 0.95f);
    }

    [Fact]
    public void Below_a_window_sill_nobody_is_stuck()
    {
        using var yard = new Yard();
        yard.Put(-70, 0.05f, 0);
        yard.Do("push 1 1 0");
        yard.Run(0.4);
        // This slab is only 0.8 m wide with its underside at 0.95 m, so he has room to get up
        // beside it, without notice or pain.
        yard.Build(new(yard.Place.X, 1.1f, yard.Place.Z), new(0.8f, 0.3f, 0.8f));
        bool isTold = false;
        yard.Run(4, () => isTold |= yard.Find<Notification>().Current == SituationType.Wedged);
        Assert.Equal((false, "DefaultPlayerActor"), (isTold, yard.Actor));
        Assert.Equal(1, yard.Player.GetHealthShare(), 0.01);
    }

    /// <summary>From all sides; from the front he slides furthest.</summary>
    [Theory]
    [InlineData(2.5f, 0)]
    [InlineData(-2.5f, 0.5f)]
    [InlineData(0, 3.8f)]
    [InlineData(0.3f, -3.8f)]
    public void Whoever_slides_below_a_parked_car_comes_to_rest_beside_it(float x, float z)
    {
        using var yard = new Yard();
        yard.Put(60, 0.05f, -60);
        yard.World.Commands.Run("spawn Vehicle/Car/SedanA 8");
        yard.Run(1);
        LayDown(yard, 60 + x, -52 + z, push: 1);
        // Every limb gets the same 7 m/s towards the point (60, -52) from which x and z are
        // measured. For x = 2.5 and z = 0 that is (-7, 0, 0).
        foreach (var limb in ((IRagdoll)yard.Player.GetCurrentPlayerPresenter()).GetRagdoll().Bodies) limb.Velocity = new Vector3(-x, 0, -z).Unit() * 7;
        bool isWedged = false;
        yard.Run(6, () => isWedged |= yard.Find<Notification>().Current == SituationType.Wedged);
        Assert.Equal((false, "DefaultPlayerActor"), (isWedged, yard.Actor));
    }

    [Fact]
    public void The_dead_lie_until_they_come_back()
    {
        using var yard = new Yard();
        yard.Do("die");
        yard.Run(3);
        Assert.Equal((PlayerGameCondition.Dead, "RagdollPlayerActor"), (yard.Player.PlayerCurrentCondition(), yard.Actor));
        // He is still dead after 3 s and must be alive after 15 s in all.
        yard.Run(12);
        Assert.Equal((PlayerGameCondition.Alive, "DefaultPlayerActor"), (yard.Player.PlayerCurrentCondition(), yard.Actor));
        Assert.True(yard.Player.GetPlayerHP() > 0);
    }

    [Fact]
    public void The_dead_lie_on_after_a_teleport_and_their_limbs_are_their_colliders()
    {
        using var yard = new Yard();
        yard.Do("die");
        yard.Do("to -60 0.05 0");
        // Holding a walking key must not raise him either.
        yard.Hold("W", 1);
        Assert.Equal("RagdollPlayerActor", yard.Actor);
        Assert.InRange(Vector3.Distance(yard.Place, new(-60, 0, 0)), 0, 2);
        var body = yard.Player.GetCurrentPlayerPresenter();
        // Rigidbody and collider have to be taken from the same limp body, or code that goes from
        // one to the other would reach a different object.
        Assert.Same(body.GetRigidbody(), body.GetMainCollider().Body);
    }

    [Fact]
    public void On_foot_he_gets_his_own_state_machine_back_whatever_another_mode_left_him()
    {
        using var yard = new Yard();
        var onFoot = yard.Body.Machine;
        // The upright body is kept from before the push, so that the machine is removed from that
        // one, whichever body is current during the fall.
        var upright = yard.Body;
        yard.Do("push 0 0 2");
        upright.Machine = null;
        yard.Run(8);
        Assert.Same(onFoot, yard.Body.Machine);
        yard.Hold("W", 1);
        Assert.True(yard.Speed > 4);
    }

    [Fact]
    public void His_own_jump_against_a_wall_does_him_no_harm()
    {
        using var yard = new Yard();
        yard.Put(-60, 0.05f, -20);
        yard.Press("W+Shift");
        yard.Run(1.5);
        // The keys stay down from the run-up, so he is at full speed when the wall appears. Its
        // centre is 5 m ahead and it is 1 m thick, which leaves him 4.5 m.
        yard.Build(yard.Place + new Vector3(0, 3, 5), new(8, 6, 1));
        yard.Hold("Space", 0.1);
        Assert.True(yard.Speed > 10);
        // The check runs in every frame, so even a short tumble fails the test.
        yard.Run(1, () => Assert.Equal("DefaultPlayerActor", yard.Actor));
        Assert.Equal(yard.Player.GetPlayerMaxHP(), yard.Player.GetPlayerHP());
    }

    /// <summary>Under a low roof with one open side, and across two rails with nothing below his hips.</summary>
    [Theory]
    [InlineData("roof")]
    [InlineData("rails")]
    public void Whoever_is_caught_and_keeps_crawling_works_himself_free(string trap)
    {
        using var yard = new Yard();
        var hips = LayDown(yard);
        if (trap == "roof") yard.Build(hips.WithY(0.7f), new(3, 0.1f, 3));
        else HangUp(yard);
        // To and fro, which gets him nowhere and spares him the pain.
        for (int turn = 0; turn < 30 && yard.Actor != "DefaultPlayerActor"; turn++) yard.Hold(turn % 2 == 0 ? "W" : "S", 0.3);
        // The loop gives up after 30 turns of 0.3 s, 9 s in all, so being still caught shows here
        // as the wrong actor.
        Assert.Equal(("DefaultPlayerActor", 100f), (yard.Actor, yard.Player.GetPlayerHP()));
        Assert.InRange(Vector3.Distance(hips, yard.Place), 0, 4);
        yard.Hold("D", 1);
        Assert.True(yard.Speed > 3);
    }

    [Fact]
    public void Whoever_lies_still_without_room_is_hurt_and_whoever_is_walled_in_is_fetched()
    {
        using var yard = new Yard();
        var hips = LayDown(yard);
        // The roof reaches 10 m to each side at a height of 0.65 m, too far to crawl out from
        // under in the time given.
        yard.Build(hips.WithY(0.7f), new(20, 0.1f, 20));
        yard.Run(2);
        Assert.InRange(yard.Player.GetPlayerHP(), 60, 92);
        // Frozen health keeps the pain from using up his points, so the death expected below must
        // come from his being walled in.
        yard.Player.FreezeHp(true);
        yard.Run(3);
        Assert.Equal(PlayerGameCondition.Dead, yard.Player.PlayerCurrentCondition());
    }

    [Fact]
    public void A_hero_who_is_spared_feels_blows_and_keeps_his_floor()
    {
        using var yard = new Yard();
        // The second argument is a share of full health: 0.4 of 100 is the floor of 40 at which
        // the blow of 200 stops.
        yard.Player.FreezeHp(true, 0.4f);
        yard.Do("hurt 30");
        Assert.InRange(yard.Player.GetPlayerHP(), 60, 80);
        yard.Do("hurt 200");
        Assert.Equal((40, PlayerGameCondition.Alive), (yard.Player.GetPlayerHP(), yard.Player.PlayerCurrentCondition()));
        yard.Player.FreezeHp(true);
        // Frozen without a share, he loses nothing at all.
        yard.Do("hurt 10");
        Assert.Equal(40, yard.Player.GetPlayerHP());
    }

    [Fact]
    public void A_limp_body_feels_what_it_hits()
    {
        using var yard = new Yard();
        yard.Do("up 20");
        // The push makes him limp in the air. In 2 s he can fall 5 * 2 + 19.6 = 29.6 m, enough for
        // the 20 m below him.
        yard.Do("push 0 -5 0");
        yard.Run(2);
        Assert.InRange(yard.Player.GetPlayerHP(), 50, 99);
    }

    /// <summary>A car of 1,400 kg fells him and drives on; at a walking pace it only shoves.</summary>
    [Theory]
    [InlineData(15, "RagdollPlayerActor")]
    [InlineData(1.5f, "DefaultPlayerActor")]
    public void He_is_no_bollard(float speed, string actor)
    {
        using var yard = new Yard();
        yard.Put(-60, 0.05f, 0);
        // The front of the car starts 0.5 m behind him. In 0.3 s it covers 4.5 m at 15 m/s and
        // 0.45 m at 1.5 m/s, so even the slow one reaches him.
        var car = yard.Build(new(-60, 0.75f, -2.5f), new(1.8f, 1.2f, 4));
        Body body;
        using (yard.World.Enter()) body = car.Add(new Body { Mass = 1400, UsesGravity = false, Velocity = Vector3.UnitZ * speed });
        yard.Run(0.3);
        Assert.Equal(actor, yard.Actor);
        Assert.True(body.Velocity.Z > speed * 0.6f, $"The car is left with {body.Velocity.Z} m/s.");
    }

    /// <summary>It rolls past before him, or comes towards him.</summary>
    [Theory]
    [InlineData(2.5f, 0, true)]
    [InlineData(0, -2.5f, false)]
    [InlineData(8, 0, false)]
    public void Whoever_runs_into_a_slow_car_keeps_his_feet_and_his_health(float x, float z, bool isUnharmed)
    {
        using var yard = new Yard();
        yard.Put(-60, 0.05f, 0);
        // It starts as far to the side as it rolls in one second, and its 24 m keep it across his
        // path: at 8 m/s it still spans -64 to -40 after 2 s.
        var car = yard.Build(new(-60 - x, 3.1f, 9 - z), new(24, 6, 4));
        using (yard.World.Enter()) car.Add(new Body { Mass = 1400, UsesGravity = false, Velocity = new(x, 0, z) });
        float nearest = 14;
        yard.Hold("W+Shift", 2, () => nearest = MathF.Min(nearest, car.Transform.Position.Z - yard.Place.Z));
        output.WriteLine($"{nearest:0.0} m, {yard.Actor}, {yard.Player.GetPlayerHP():0}");
        // The distance is to the centre, and the near side is 2 m from it, so at most 2.5 m means
        // that he really got to the car.
        Assert.InRange(nearest, 0, 2.5f);
        // One flag stands for both values, so a fall without harm, or harm without a fall, fails
        // too.
        Assert.Equal((isUnharmed, isUnharmed), (yard.Actor == "DefaultPlayerActor", yard.Player.GetPlayerHP() == 100));
    }

    [Fact]
    public void Whoever_is_thrown_against_a_parked_van_feels_it()
    {
        using var yard = new Yard();
        yard.Put(-60, 0.05f, 0);
        // The near side is 10 m ahead, and the 12 m width and 6 m height leave no way past.
        var van = yard.Build(new(-60, 3.1f, 12), new(12, 6, 4));
        using (yard.World.Enter()) van.Add(new Body { Mass = 2000, UsesGravity = false });
        yard.Player.ApplyJumperForce(yard.Player.GetPlayerID(), new(0, 5, 20));
        yard.Run(1);
        output.WriteLine($"{yard.Place}, {yard.Actor}, {yard.Player.GetPlayerHP():0}");
        Assert.InRange(yard.Player.GetPlayerHP(), 0, 95);
    }

    /// <returns>Where his hips have come to rest.</returns>
    private static Vector3 LayDown(Yard yard, float x = -60, float z = 0, int push = 2)
    {
        yard.Put(x, 0.05f, z);
        // The loop below has no time limit and ends only once he is both low and nearly still, so
        // use this where he can lie flat.
        yard.Do($"push 0 0 {push}");
        while (yard.Place.Y > 0.25f || yard.Speed > 0.3f) yard.Frame();
        return yard.Place;
    }

    /// <summary>On two rails, one below his chest and one below his thighs.</summary>
    private static void HangUp(Yard yard)
    {
        var limbs = ((IRagdoll)yard.Player.GetCurrentPlayerPresenter()).GetRagdoll();
        // All limbs rise by the same 2 m, which keeps his pose. He must already be limp, as the
        // cast above needs the ragdoll.
        foreach (var limb in limbs.Bodies) limb.Transform.Place(limb.Transform.Position + Vector3.UnitY * 2, limb.Transform.Rotation);
        // The direction from hips to chest is flattened, so the rails lie level and across his
        // body however he fell.
        var along = (limbs.GetBody(HumanBone.Chest).Transform.Position - yard.Place).Flat().Unit();
        // The rails are 0.2 m thick around 1.85 m, so their tops are at 1.95 m, just below the
        // hips that now hang at about 2 m or a little more.
        foreach (float way in (ReadOnlySpan<float>)[0.45f, -0.45f])
            yard.Build((yard.Place + along * way).WithY(1.85f), new(3, 0.2f, 0.3f)).Transform.Rotation = Rotations.Look(along);
    }
}
