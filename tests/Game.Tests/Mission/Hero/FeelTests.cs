/*
 * Measures how fast, how far and how steadily the hero moves, and compares the figures with
 * limits. A test usually calls Begin to set him on a lane, Go to press or release the input of a
 * pace, and Until to count the frames to an event. Limit and Near hand the figure to Note, which
 * prints it and keeps it in a shared list if it misses. The list is only judged in Dispose, which
 * xUnit calls after every test case, on an instance made for that case. So a missed figure does
 * not stop the measuring, while a plain Assert ends the case at once.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;

namespace Halyard.Game.Tests.Mission.Hero;

/// <summary>The figures behind how he feels to the hand. Each test writes down what it measured, so that whoever tunes him can compare.</summary>
public sealed class FeelTests(ITestOutputHelper output) : IDisposable
{
    /// <summary>
    /// Times are counted in whole frames of this length, which is why many time limits below allow
    /// one frame more.
    /// </summary>
    private const float Frame = 1 / 60f;

    /// <summary>A free lane along the west side of the yard.</summary>
    private const float LaneX = -80, LaneStart = -60;

    private readonly Yard yard = new();
    private readonly List<string> misses = [];

    private float Yaw => yard.Player.GetPlayerTransform().Euler.Y;

    private bool IsOnGround => yard.Actors.GetCurrentActor().IsOnGround();

    /// <summary>
    /// The yard goes first, because the assertion may throw. A failure here counts against the case
    /// that has just run.
    /// </summary>
    public void Dispose()
    {
        yard.Dispose();
        Assert.True(misses.Count == 0, string.Join('\n', misses));
    }

    /// <summary>
    /// For the run, 95 % is 5.225 m/s, to be reached within 0.33 s and a frame, about 0.35 s. The
    /// way to a stand is measured from the release of the key.
    /// </summary>
    [Theory]
    [InlineData("walk", 1.6, 0.05, 0.17, 0.30, 0.2)]
    [InlineData("run", 5.5, 0.03, 0.33, 0.43, 0.6)]
    [InlineData("sprint", 9.5, 0.03, 0.33, 0.47, 1.05)]
    [InlineData("aim", 2.0, 0.07, 0.23, 0.28, 0.2)]
    public void He_answers_at_once_and_stops_with_weight(string pace, float speed, float firstMove, float start, float stop, float stopWay)
    {
        Begin(pace);
        var from = yard.Place;
        Go(pace);
        Limit("s to the first centimetre", Until(() => (yard.Place - from).Flat().Length() > 0.01f), firstMove + Frame);
        // He comes to a stand again, so that the time to 95 % is also taken from rest and not from
        // the first centimetre.
        Go(pace, false);
        yard.Run(2);
        Go(pace);
        Limit("s to 95 %", Until(() => yard.Speed > speed * 0.95f), start + Frame);
        // The speed has to settle at its full value before it is compared and before the stop is
        // timed.
        yard.Run(2);
        Near("m/s", yard.Speed, speed, speed * 0.05f);
        from = yard.Place;
        Go(pace, false);
        Limit("s to a stand", Until(() => yard.Speed < 0.1f), stop + Frame);
        yard.Run(1);
        Limit("m to a stand", Vector3.Distance(from, yard.Place), stopWay + 0.05f);
    }

    [Theory]
    [InlineData("run", 90, 0.42, 1.1)]
    [InlineData("sprint", 90, 0.38, 1.8)]
    [InlineData("run", 180, 0.63, 0.5)]
    [InlineData("sprint", 180, 0.60, 0.8)]
    public void He_turns_quickly_and_is_carried_a_little_beyond(string pace, float degrees, float seconds, float beyond)
    {
        Begin(pace);
        Go(pace);
        yard.Run(2);
        // He runs along Z first, so the highest Z he reaches shows how far the old direction still
        // carries him.
        float from = yard.Place.Z, farthest = from;
        yard.Press("W", false);
        yard.Press(degrees == 90 ? "D" : "S");
        // Within 10 degrees of the new direction the turn counts as done; the last few degrees are
        // not timed.
        Limit("s", Until(() =>
        {
            farthest = MathF.Max(farthest, yard.Place.Z);
            return MathF.Abs(Numbers.TurnBetween(Yaw, degrees)) < 10;
        }), seconds + Frame);
        // He may still drift forward after the turn has counted as done, so the farthest point is
        // followed for another second.
        yard.Run(1, () => farthest = MathF.Max(farthest, yard.Place.Z));
        Limit("m beyond", farthest - from, beyond + 0.05f);
    }

    [Theory]
    [InlineData("run", 90, 3.4)]
    [InlineData("run", 180, 1.5)]
    [InlineData("sprint", 90, 5.9)]
    [InlineData("sprint", 180, 2.7)]
    public void He_follows_a_turning_view_in_a_circle(string pace, float degreesASecond, float radius)
    {
        Begin(pace);
        Go(pace);
        yard.Run(1);
        yard.Look(degreesASecond * 4, 0, 4);
        // The radius is speed divided by turning rate in radians: 5.35 m/s at 90 degrees (1.57
        // rad) a second gives 3.4 m.
        Near("m of radius", yard.Speed / float.DegreesToRadians(degreesASecond), radius, 0.2f);
    }

    [Theory]
    [InlineData("walk", 2.1)]
    [InlineData("run", 4.8)]
    [InlineData("sprint", 9.3)]
    public void A_jump_is_as_high_at_any_pace_and_longer_at_a_faster_one(string pace, float length)
    {
        Begin(pace);
        float ground = yard.Place.Y, top = 0;
        Go(pace);
        yard.Run(2);
        var from = yard.Place;
        yard.Press("Space");
        // The start follows him until he is 2 cm up and then stays at his last place on the
        // ground, so the steps between key and take-off don't lengthen the jump.
        Until(() => yard.Place.Y > ground + 0.02f, () => from = yard.Place.Y > ground + 0.02f ? from : yard.Place);
        yard.Press("Space", false);
        // At take-off he is still below the 5 cm that end the flight, so landing only counts once
        // he has been more than half a metre up. The callback has to keep top current for that.
        float seconds = Until(() => top > 0.5f && yard.Place.Y < ground + 0.05f, () => top = MathF.Max(top, yard.Place.Y - ground));
        Near("m high", top, 1.3f, 0.05f);
        // Running at 5.5 m/s for 0.85 s makes about 4.7 m, well within a tenth of the 4.8 m
        // wanted.
        Near("m long", (yard.Place - from).Flat().Length(), length, length * 0.1f);
        Near("s in the air", seconds, 0.85f, 0.05f);
    }

    /// <summary>Wherever he takes off, his shins don't hold him in the air, and no edge throws him up so that he would stumble.</summary>
    [Theory]
    [InlineData(0.5f, 0.55)]
    [InlineData(1.1f, 0.7)]
    [InlineData(1.3f, 0.75)]
    public void A_running_jump_carries_him_over_a_fence(float height, double seconds)
    {
        const float fence = LaneStart + 12;
        float x = LaneX;
        // Take-off points from close to the fence to far before it, so that he meets it at
        // different parts of his jump.
        foreach (float ahead in (ReadOnlySpan<float>)[1.2f, 2, 2.7f, 3.4f, 4.2f, 5])
        {
            // Each round gets a fence of its own 3 m further along X. At 2.5 m wide they leave
            // half a metre between them, and the old ones can stay.
            yard.Build(new(x += 3, height / 2, fence), new(2.5f, height, 0.12f));
            Begin("sprint", x);
            Go("sprint");
            Until(() => yard.Place.Z > fence - ahead);
            yard.Press("Space");
            float top = 0;
            bool stumbles = false;
            // One limit serves all take-off points, so the farthest is the hardest: 5 m before and
            // 1 m behind make 6 m, which in 0.75 s asks for 8 m/s.
            Limit($"s from {ahead} m before it to 1 m behind it", Until(() => yard.Place.Z > fence + 1), (float)seconds);
            yard.Press("Space", false);
            // Follows him down to the landing. A state whose name starts with LandR in any of
            // these frames counts as a stumble.
            yard.Run(0.7, () => (top, stumbles) = (MathF.Max(top, yard.Place.Y), stumbles || yard.Body.State().Name.StartsWith("LandR", StringComparison.Ordinal)));
            Limit("m high", top, 1.5f);
            Assert.False(stumbles, $"From {ahead} m he stumbles.");
            Go("sprint", false);
        }
    }

    [Fact]
    public void Over_a_fence_he_does_not_turn_round_in_the_air()
    {
        const float fence = LaneStart + 12;
        yard.Build(new(LaneX, 0.65f, fence), new(2.5f, 1.3f, 0.12f));
        Begin("sprint");
        Go("sprint");
        Until(() => yard.Place.Z > fence - 1.2f);
        yard.Press("Space");
        yard.Run(0.3);
        // The forward keys go up in mid-air before S goes down, so that only the wish to turn back
        // is left.
        Go("sprint", false);
        yard.Press("S");
        float last = yard.Place.Z, back = 0;
        // Takes the fastest way back between two frames until he lands: 5 cm in one frame would be
        // 3 m/s.
        Until(() => IsOnGround, () => (back, last) = (MathF.Max(back, (last - yard.Place.Z) / Frame), yard.Place.Z));
        Limit("m/s back", back, 3.5f);
    }

    /// <summary>Centimetres that a foot is dragged between touch-down and lift-off, on average.</summary>
    [Theory]
    [InlineData("walk", "straight", 0.2)]
    [InlineData("run", "straight", 0.2)]
    [InlineData("sprint", "straight", 1.9)]
    [InlineData("aim", "straight", 0.2)]
    [InlineData("run", "stop and go", 5)]
    [InlineData("run", "to and fro", 7)]
    [InlineData("run", "circle", 2)]
    public void His_feet_stay_where_they_stand(string pace, string way, float centimetres)
    {
        Begin(pace);
        Go(pace);
        yard.Run(1);
        var feet = yard.Body.Feet!;
        var soles = new Sole[] { new(), new() };
        // Eight seconds at 60 frames each. The keys change every 48 frames (0.8 s) for stop and go
        // and every 72 frames (1.2 s) for to and fro.
        for (int frame = 0; frame < 8 * 60; frame++)
        {
            if (way == "stop and go") Go(pace, frame / 48 % 2 == 0);
            if (way == "circle") yard.World.Input.TurnView(new(120 * Frame, 0));
            if (way == "to and fro") yard.Press("W", frame / 72 % 2 == 0);
            if (way == "to and fro") yard.Press("S", frame / 72 % 2 == 1);
            yard.Frame();
            soles[0].Follow(feet.LeftBall);
            soles[1].Follow(feet.RightBall);
        }

        // The drag of both feet is shared among the steps of both. If neither foot ever came down,
        // 0 / 0 gives NaN, which Limit counts as a miss.
        Limit("cm a step", 100 * soles.Sum(sole => sole.Dragged) / soles.Sum(sole => sole.Steps), centimetres);
    }

    [Theory]
    [InlineData("walk")]
    [InlineData("run")]
    [InlineData("sprint")]
    public void Kerbs_and_stairs_cost_no_time(string pace)
    {
        const float goal = 16;
        // Gives the seconds for 16 m from a stand. The input is released first and he gets a
        // second to stop, because the crossing before left him running.
        float Cross(float x)
        {
            Go(pace, false);
            yard.Run(1);
            Begin(pace, x);
            Go(pace);
            return Until(() => yard.Place.Z > LaneStart + goal);
        }

        // The bare lane sets the time that the crossings below are compared with, so the start
        // from rest cancels out.
        float flat = Cross(LaneX), x = LaneX;
        foreach (float kerb in (ReadOnlySpan<float>)[0.05f, 0.15f, 0.25f, 0.35f])
        {
            // The block reaches from 8 m to 10 m on the way, and its top is the height of the
            // kerb. Each obstacle stands in a lane of its own, 3 m further on.
            yard.Build(new(x += 3, kerb / 2, LaneStart + 9), new(2.5f, kerb, 2));
            Limit($"s lost on {kerb} m", Cross(x) - flat, 0.03f + Frame);
        }

        yard.Build(new(x += 3, 0.125f, LaneStart + 9), new(2.5f, 0.25f, 0.17f));
        Limit("s lost on a narrow rim", Cross(x) - flat, 0.03f + Frame);

        // The stairs are ten boxes inside one another, each higher and shorter than the last. With
        // a tread of 0.32 m the lowest is 7.76 m deep and the tenth 2 m, with its top at 1.5 m for
        // a rise of 0.15 m.
        foreach (var (rise, tread) in (ReadOnlySpan<(float, float)>)[(0.15f, 0.32f), (0.17f, 0.29f), (0.2f, 0.25f)])
        {
            x += 3;
            // Ten steps up to a landing, and ten down.
            for (int step = 1; step <= 10; step++)
                yard.Build(new(x, step * rise / 2, LaneStart + 9), new(2.5f, step * rise, 2 + 2 * (10 - step) * tread));
            Limit($"s lost on stairs of {rise} m", Cross(x) - flat, 0.03f + Frame);
        }
    }

    [Theory]
    [InlineData(20)]
    [InlineData(45)]
    public void On_a_slope_he_runs_as_fast_up_as_down_never_hops_and_stands_firm(float degrees)
    {
        var slope = Rotations.Euler(-degrees, 0, 0);
        var foot = new Vector3(LaneX, 0, LaneStart + 3);
        // The box is 2 m thick and 40 m long, and its centre is set 1 m below and 20 m along the
        // tilted surface, so the upper face begins exactly at the foot.
        yard.Build(foot + Vector3.Transform(new(0, -1, 20), slope), new(6, 2, 40)).Transform.Rotation = slope;
        Begin("run");
        foreach (string key in (ReadOnlySpan<string>)["W", "S"])
        {
            // He climbs for longer than he comes down: at 5.5 m/s about 19 m up the slope and then
            // 11 m back, so he is still on it when he is measured with S.
            yard.Hold(key, key == "W" ? 3 : 1);
            var from = yard.Place;
            int hops = 0;
            // Measured over exactly one second, so the distance below is also the speed.
            yard.Hold(key, 1, () => hops += IsOnGround ? 0 : 1);
            Near($"m/s with {key}", Vector3.Distance(from, yard.Place), 5.5f, 0.3f);
            Limit("frames in the air", hops, 0);
            // Coming to a stand is not slipping; only the three seconds after this one are
            // measured.
            yard.Run(1);
            from = yard.Place;
            yard.Run(3);
            Limit("cm slipped", 100 * Vector3.Distance(from, yard.Place), 0.5f);
        }
    }

    [Theory]
    [InlineData(0.6f, 0)]
    [InlineData(0.7f, 0.34f)]
    public void He_gets_through_narrow_doors_even_with_his_shoulder_on_the_jamb(float width, float aside)
    {
        // Each wall is 4 m wide and its middle lies half the door plus 2 m aside, so the opening
        // is exactly the given width.
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) yard.Build(new(LaneX + side * (width / 2 + 2), 1.5f, LaneStart + 6), new(4, 3, 0.2f));
        Begin("run", LaneX + aside);
        Go("run");
        // At full speed 7 m take about 1.3 s, which leaves some 0.7 s for starting and for
        // slipping past the jamb. With 0.34 m aside his middle is just 1 cm inside a door of 0.7
        // m.
        Limit("s for 7 m", Until(() => yard.Place.Z > LaneStart + 7), 2);
    }

    [Fact]
    public void Caught_in_a_gap_he_stands_and_can_jump_out()
    {
        // The inner faces are 0.2 m either side of the lane's middle: a gap of 0.4 m between
        // blocks 3 m high, onto which he drops from 3.3 m.
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) yard.Build(new(LaneX + side * 1.2f, 1.5f, LaneStart), new(2, 3, 4));
        yard.Put(LaneX, 3.3f, LaneStart, yaw: 90);
        yard.Run(0.5);
        Assert.True(IsOnGround && yard.Place.Y > 2.8f, $"He hangs at {yard.Place}.");
        yard.Hold("Space", 0.3);
        Assert.True(yard.Place.Y > 3.5f);
    }

    [Fact]
    public void In_a_corner_he_does_not_shake()
    {
        // The wall ahead has its face at 3.5 m and the one at the side at 1.5 m, and with a yaw of
        // 40 degrees he presses into both.
        yard.Build(new(LaneX, 1.5f, LaneStart + 4), new(10, 3, 1));
        yard.Build(new(LaneX + 2, 1.5f, LaneStart), new(1, 3, 10));
        yard.Put(LaneX, 0.05f, LaneStart, yaw: 40);
        Go("run");
        yard.Run(4);
        var from = yard.Place;
        float farthest = 0;
        // The key stays down, so he keeps pushing while he is watched. The largest distance
        // counts, since a shake could end where it began.
        yard.Run(1, () => farthest = MathF.Max(farthest, Vector3.Distance(from, yard.Place)));
        Limit("cm", 100 * farthest, 0.1f);
    }

    /// <summary>A lorry, a lift on its way up and down, and a roundabout.</summary>
    [Theory]
    [InlineData(0, 10, 0, 0.5)]
    [InlineData(2, 0, 0, 0.5)]
    [InlineData(-2, 0, 0, 0.5)]
    [InlineData(0, 0, 45, 4.5)]
    public void Ground_that_moves_takes_him_along(float upward, float ahead, float degreesASecond, float centimetres)
    {
        // The middle is at 19.75 m and the slab half a metre thick, so he stands at 20 m, clear of
        // the yard below.
        var ground = yard.Build(new(LaneX, 19.75f, LaneStart), new(8, 0.5f, 8));
        var drive = new Drive();
        using (yard.World.Enter())
        {
            ground.Add(new Body { IsKinematic = true });
            ground.Add(drive);
        }

        yard.Put(LaneX + 1.5f, 20.05f, LaneStart);
        (drive.Velocity, drive.DegreesASecond) = (new(0, upward, ahead), degreesASecond);
        yard.Run(0.5);
        // His place is kept in the ground's own coordinates, so its movement and turning drop out
        // and only slipping is left.
        var from = ground.Transform.ToLocal(yard.Place);
        int hops = 0;
        yard.Run(4, () => hops += IsOnGround ? 0 : 1);
        // On ground at rest the slip would be nil and prove nothing. Even the roundabout takes him
        // far enough: 1.5 m from its middle, 4.5 s turn him by about 200 degrees, nearly 3 m from
        // the start.
        Assert.True(Vector3.Distance(yard.Place, new(LaneX + 1.5f, 20, LaneStart)) > 1, "The ground has not moved.");
        Limit("cm slipped in 4 s", 100 * Vector3.Distance(from, ground.Transform.ToLocal(yard.Place)), centimetres);
        Limit("frames in the air", hops, 0);
    }

    /// <summary>
    /// Freezes the stamina, so that long sprints don't depend on it, and lets him settle for half a
    /// second. For "aim" he also draws the gun, and the right button stays down for the rest of the
    /// case.
    /// </summary>
    private void Begin(string pace, float x = LaneX)
    {
        yard.Player.FreezeStamina(true);
        yard.Put(x, 0.05f, LaneStart);
        yard.Run(0.5);
        if (pace != "aim") return;
        yard.Hold("Q", 0.1);
        yard.Press("MouseRight");
        yard.Run(1);
    }

    /// <summary>
    /// Released with the same pace it was pressed with, as the inputs differ: the walk uses the
    /// stick, and any pace without a key of its own, such as "aim", goes sideways with D.
    /// </summary>
    private void Go(string pace, bool isOn = true)
    {
        // Beyond its dead zone that is three tenths of the stick's way.
        if (pace == "walk") yard.World.Input.Set(Axis.PadLeftY, isOn ? 0.405f : 0);
        else yard.Press(pace switch { "run" => "W", "sprint" => "W+Shift", _ => "D" }, isOn);
    }

    /// <returns>Seconds that it took; 20 if it never came.</returns>
    private float Until(Func<bool> isSo, Action? each = null)
    {
        // The condition is asked before each frame, so one that holds already gives 0 and the
        // callback never runs. After 1200 frames it gives up, and a limit below 20 s is then
        // missed instead of the test hanging.
        int frames = 0;
        for (; frames < 20 * 60 && !isSo(); frames++) yard.Run(Frame, each);
        return frames * Frame;
    }

    /// <summary>
    /// The extra 0.005 is half of the last printed digit, so 0.304 against 0.30 passes just as it
    /// reads.
    /// </summary>
    private void Limit(string what, float measured, float most) => Note(what, measured, $"at most {most:0.00}", measured <= most + 0.005f);

    private void Near(string what, float measured, float wanted, float leeway)
        => Note(what, measured, $"about {wanted:0.00}", MathF.Abs(measured - wanted) <= leeway);

    /// <summary>
    /// The line is printed whether it is met or not; only a miss is kept for Dispose.
    /// </summary>
    private void Note(string what, float measured, string wanted, bool isMet)
    {
        string line = $"{measured:0.00} {what} ({wanted})";
        output.WriteLine(line);
        if (!isMet) misses.Add(line);
    }

    /// <summary>
    /// Moves its object at a steady pace through its kinematic body, which therefore has to be
    /// added as well.
    /// </summary>
    private sealed class Drive : Component
    {
        public Vector3 Velocity { get; set; }

        public float DegreesASecond { get; set; }

        protected override void OnStep()
        {
            var body = Object.Get<Body>();
            body.MovePosition(Transform.Position + Velocity * Clock.Delta);
            // The small turn is multiplied from the left, so it is applied after the present
            // rotation and goes round the world's upright axis.
            body.MoveRotation(Rotations.Yaw(DegreesASecond * Clock.Delta) * Transform.Rotation);
        }
    }

    /// <summary>
    /// Adds up how far the ball of one foot slides while it is down, and how often it comes down.
    /// </summary>
    private sealed class Sole
    {
        /// <summary>The ball of a flat foot is 25 mm above the ground.</summary>
        private const float StandingBelow = 0.035f;

        /// <summary>
        /// Where the ball was a frame ago, or null while the foot is up.
        /// </summary>
        private Vector3? last;

        public float Dragged { get; private set; }

        public int Steps { get; private set; }

        /// <summary>
        /// Wants one call a frame. Heights of 0.05, 0.03, 0.03 and 0.04 m, with 4 mm of way between
        /// the middle two, make one step and 4 mm: the first low frame only counts the step, and
        /// lifting off clears the last place, so the swing is never added.
        /// </summary>
        public void Follow(Vector3 ball)
        {
            if (ball.Y >= StandingBelow)
            {
                last = null;
                return;
            }

            if (last is { } before) Dragged += (ball - before).Flat().Length();
            else Steps++;
            last = ball;
        }
    }
}
