/*
 * Flies the helicopter controller in a bare physics world and checks how it spools up, climbs,
 * turns, brakes, lands and takes a knock. The constructor builds the ground, a 2500 kg body and
 * the controller, and xUnit makes a new instance for each test case, so none inherits the state of
 * another. A test places the body, starts the engine and calls Fly, which hands over the input and
 * advances the world step by step. The field look is shared: Fly puts the camera behind the body
 * by it, and Missing measures the heading error against it, so a test steers by setting look
 * between two flights.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>The controller of helicopters on a bare body, with the camera of a player who looks straight ahead of him.</summary>
public sealed class HoveringTests : IDisposable
{
    private readonly ITestOutputHelper output;
    private readonly TestWorld test = new();
    private readonly Body body;
    private readonly HelicopterVehicleParent helicopter;
    /// <summary>
    /// Yaw of the player's view in degrees: 0 faces +Z and 90 faces +X. Fly reads it anew on each
    /// step, so a change takes effect with the next one.
    /// </summary>
    private float look;

    public HoveringTests(ITestOutputHelper output)
    {
        this.output = output;
        using var _ = test.World.Enter();
        var ground = test.World.Scenes.Active.AddObject("Ground");
        // The box is 2 m high and centred at -1, so its top face lies at 0 and the body's Y reads
        // as height above the ground.
        ground.Transform.Position = new(0, -1, 0);
        ground.Add(new BoxCollider { Size = new(4000, 2, 4000) });
        var machine = test.World.Scenes.Active.AddObject("Machine");
        body = machine.Add(new Body { Mass = 2500 });
        // Centred at half its height of 2.8 m, the box has its bottom at the origin of the
        // machine, so a landed machine has a Y of about 0.
        machine.Add(new BoxCollider { Centre = new(0, 1.4f, 0), Size = new(2.2f, 2.8f, 6) });
        var presets = VehiclePresets<HelicopterPreset>.Load(test.World, VehicleKind.Hovering);
        helicopter = new(presets.Find("helicopter")!, new Rotors(null!));
        helicopter.SetupVehicle(body);
    }

    public void Dispose() => test.Dispose();

    [Fact]
    public void It_spools_up_climbs_holds_its_height_and_heads_where_the_driver_looks()
    {
        helicopter.EngineOn = true;
        // Fly returns as soon as CanFly holds, so the result is the time of spooling up. An engine
        // that never gets ready gives about 5, which falls outside the range below.
        double ready = Fly(default, 5, () => helicopter.CanFly);
        Assert.InRange(ready, 3.2, 3.5);
        Assert.InRange(body.Transform.Position.Y, -0.05, 0.05);

        Fly(new(0, 1, 0), 3);
        float climb = body.Velocity.Y;
        // The climb has to die away before the height is taken, or the 5 s of holding would be
        // measured from a moving start.
        Fly(default, 1.5);
        float height = body.Transform.Position.Y;
        Fly(default, 5);
        output.WriteLine($"ready after {ready:0.00} s, climbs at {climb:0.0} m/s to {height:0.0} m, then {body.Transform.Position.Y - height:0.00} m more");
        Assert.InRange(climb, 8, 20);
        Assert.Equal(height, body.Transform.Position.Y, 0.5);

        look = 90;
        double turn = Fly(default, 5, () => MathF.Abs(Missing()) < 3);
        float most = 0;
        // The condition is here to sample the error before each step. A turn between two headings
        // stays below 360, so it does not cut the 2 s short.
        Fly(default, 2, () => (most = MathF.Max(most, MathF.Abs(Missing()))) > 360);
        output.WriteLine($"turned by 90 in {turn:0.00} s, then at most {most:0.0} off");
        Assert.InRange(turn, 0.5, 1.8);
        Assert.InRange(most, 0, 4);

        Fly(new(0, 0, 1), 12);
        float kmh = body.Velocity.Length() * 3.6f;
        var from = body.Transform.Position;
        float rise = 0;
        double stop = Fly(default, 10, () =>
        {
            // The forward vector has unit length, so its Y is the sine of the nose's pitch: 0.26
            // stands for about 15 degrees. The maximum starts at 0, so a lowered nose leaves no
            // trace.
            rise = MathF.Max(rise, body.Transform.Forward.Y);
            return body.Velocity.Flat().Length() < 1;
        });
        rise = float.RadiansToDegrees(MathF.Asin(rise));
        output.WriteLine($"{kmh:0} km/h, stops in {stop:0.0} s and {Vector3.Distance(from, body.Transform.Position):0} m, nose up by {rise:0}");
        Assert.InRange(stop, 2.5, 4);
        Assert.InRange(rise, 4, 25);
        Assert.InRange(kmh, 150, 160);
        // With look at 90 it has flown toward +X, so X shows that it went where the camera faced.
        Assert.True(body.Transform.Position.X > 100);

        // A skilled pilot who pulls back at twice that speed.
        helicopter.UpdateMoveParameters(1, 1.8f);
        Fly(new(0, 0, 1), 12);
        float full = body.Velocity.Length();
        // The speed is taken along +X with its sign, so passing into backward flight ends the wait
        // as well.
        double pull = Fly(new(0, 0, -1), 10, () => body.Velocity.X < 1);
        output.WriteLine($"{full * 3.6f:0} km/h, pulled back stops in {pull:0.0} s");
        Assert.InRange(pull, 2.5, 5);
    }

    [Fact]
    public void It_rises_no_higher_than_its_ceiling_and_sinks_once_the_engine_is_off()
    {
        // Six seconds at the 8 m/s or more that the first test asks for would carry it from 290 to
        // about 338, so ending near 300 shows that the ceiling held it.
        body.Transform.Position = new(0, 290, 0);
        helicopter.StartAtOnce();
        Fly(new(0, 1, 0), 6);
        Assert.InRange(body.Transform.Position.Y, 295, 305);

        helicopter.EngineOn = false;
        float force = helicopter.EngineForce;
        Fly(default, 2);
        // The force must fall by one a second, so it is read before the 2 s begin.
        Assert.Equal(force - 2, helicopter.EngineForce, 0.05);
        Assert.True(body.Velocity.Y < -8);
    }

    [Theory]
    [InlineData(12, false)]
    [InlineData(32, false)]
    [InlineData(35, true)]
    public void It_stands_on_a_gentle_roof_and_slips_from_a_steep_one(float slope, bool slips)
    {
        using (test.World.Enter())
        {
            var roof = test.World.Scenes.Active.AddObject("Roof");
            // The roof tilts about Z, so a machine that slips moves along X. Its 14 m reach 7 m to
            // either side of the middle.
            roof.Transform.Place(new(0, 10, 0), Rotations.Euler(0, 0, slope));
            roof.Add(new BoxCollider { Size = new(14, 0.4f, 14) });
        }
        body.Transform.Position = new(0, 13, 0);
        helicopter.StartAtOnce();
        Fly(new(0, -1, 0), 4);
        Fly(default, 2);
        output.WriteLine($"at {body.Transform.Position}");
        // At 35 degrees the lower edge is 7 × sin 35 = 4 m below the middle, at about 6 m. A
        // height under 2 therefore means that the machine has left the roof.
        Assert.Equal(slips, body.Transform.Position.Y < 2);
    }

    [Theory]
    [InlineData(8, true)]
    [InlineData(11, false)]
    public void It_sinks_into_no_lane_that_is_narrower_than_its_rotor(float width, bool staysAbove)
    {
        const float eaves = 14;
        using (test.World.Enter())
        {
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                var house = test.World.Scenes.Active.AddObject("House");
                // The houses are 10 m wide, so the extra 5 puts their inner faces at half the
                // lane's width: for 8 m the centres are at ±9 and the faces at ±4. The body's own
                // box, 2.2 m wide, would fit through either lane.
                house.Transform.Position = new(side * (width / 2 + 5), eaves / 2, 0);
                house.Add(new BoxCollider { Size = new(10, eaves, 40) });
            }
        }
        body.Transform.Position = new(0, 40, 0);
        helicopter.StartAtOnce();
        Fly(new(0, -1, 0), 12);
        float rotor = body.Transform.Position.Y + helicopter.Preset.RotorHeight;
        output.WriteLine($"its rotor is at {rotor:0.0} m");
        if (staysAbove) Assert.InRange(rotor, eaves, eaves + 1.5f);
        else Assert.InRange(body.Transform.Position.Y, -0.1f, 0.1f);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void The_hardest_knock_turns_it_aside_for_a_moment_and_it_flies_on_as_it_is_steered(float share)
    {
        body.Transform.Position = new(0, 30, 0);
        helicopter.StartAtOnce();
        Fly(new(0, 0, 1), 3);
        // The speed is taken before the knock, as the measure for what is left a second later. It
        // is read along Z because look stays 0 here.
        float speed = body.Velocity.Z, most = 0;
        helicopter.Knock(share);
        Fly(new(0, 0, 1), 1, () => (most = MathF.Max(most, MathF.Abs(Missing()))) > 360);
        output.WriteLine($"{most:0} degrees aside, from {speed:0} to {body.Velocity.Z:0} m/s");
        Assert.InRange(most, 15, 60);
        Assert.InRange(MathF.Abs(Missing()), 0, 5);
        Assert.True(body.Velocity.Z > speed * 0.9f);
    }

    /// <summary>What harms it is a contact at more than two metres a second.</summary>
    [Fact]
    public void It_touches_down_softly_though_he_holds_the_key_all_the_way()
    {
        body.Transform.Position = new(0, 40, 0);
        helicopter.StartAtOnce();
        float speed = 0;
        Fly(new(0, -1, 0), 12, () =>
        {
            // Fly asks before each step, and below 5 cm the value is no longer written. What
            // remains is the sinking speed just before the touch, not the one that the contact has
            // already braked.
            if (body.Transform.Position.Y > 0.05f) speed = -body.Velocity.Y;
            return body.Transform.Position.Y < 0.03f;
        });
        output.WriteLine($"{speed:0.0} m/s");
        Assert.InRange(speed, 0.5f, 2);
    }

    /// <summary>Hardly any drag holds it while it falls, or hangs between two walls.</summary>
    [Fact]
    public void Whoever_takes_over_one_that_falls_flies_it_as_steadily_as_any()
    {
        body.Transform.Position = new(0, 30, 0);
        // These steps are run by hand, because Fly would call the driver's update instead of the
        // one for a machine without a driver.
        for (int i = 0; i < 60; i++)
        {
            using var _ = test.World.Enter();
            helicopter.StepWithoutDriver(parking: false, useLowQualityUpdate: false);
            test.World.Frame(Clock.Step);
        }
        helicopter.StartAtOnce();
        Fly(new(0, 1, 0), 4);
        look = 90;
        // Three seconds are left for the quarter turn itself; only the error that remains
        // afterwards is sampled.
        Fly(default, 3);
        float most = 0;
        Fly(default, 2, () => (most = MathF.Max(most, MathF.Abs(Missing()))) > 360);
        output.WriteLine($"at most {most:0.0} degrees off");
        Assert.InRange(most, 0, 4);
    }

    /// <summary>
    /// The result carries a sign, so callers that want the size of the error take its absolute
    /// value.
    /// </summary>
    private float Missing() => Numbers.TurnBetween(body.Transform.Euler.Y, look);

    /// <summary>Answers the seconds that have passed.</summary>
    private double Fly(HelicopterVehicleParent.Inputs input, double seconds, Func<bool>? until = null)
    {
        double time = 0;
        // The condition is asked before each step, so one that holds at the start gives 0 and
        // moves nothing. The slack of 0.001 keeps rounding in the summed time from adding a step.
        for (; time < seconds - 0.001 && until?.Invoke() != true; time += Clock.Step)
        {
            using var _ = test.World.Enter();
            // Turns the camera's place, 14 m behind and 4 m up, by the view. At 90 the offset
            // becomes (-14, 4, 0), from where the way to the body leads along +X.
            var back = Vector3.Transform(new(0, 4, -14), Rotations.Yaw(look));
            // CamPos is replaced on each step, since the body moves; whatever the caller put there
            // is lost. The input must be set before the update that uses it, and the world's frame
            // comes last.
            helicopter.InputForMove = input with { CamPos = body.Transform.Position + back };
            helicopter.FixedUpdateProcess(useLowQualityUpdate: false);
            test.World.Frame(Clock.Step);
        }
        return time;
    }
}
