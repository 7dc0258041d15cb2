/*
 * Plays the small machine Fighter on animators and checks its states, triggers, slots, speeds and
 * restarts, and the faults told about a broken machine. Each test makes its own AnimationFiles,
 * sets numbers, flags and triggers on an animator, and then lets time pass: Advance moves that one
 * animator, Frame and Run the whole world. The expected times and speeds come from the clips in
 * AnimationFiles, so a change there changes the results here.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Tests.Animation;

/// <summary>Bodies without a model: the rules that wait for states need none.</summary>
public sealed class AnimatorTests
{
    /// <summary>
    /// Body goes to Strike from any state, but only with Hit and Fight together, and leaves it when
    /// 0.9 of the clip is over, which is 0.36 seconds for Punch. Hands needs Hit alone and has no
    /// way back from Wave. "strike" is no clip but a slot, filled with Punch until a body sets
    /// another.
    /// </summary>
    private const string Fighter = """
        {
          "clips": "clips",
          "parameters": { "Forward": 0, "Hit": "trigger", "Fight": false, "Pace": 1 },
          "slots": { "strike": "Punch" },
          "layers": {
            "Body": {
              "start": "Ground",
              "states": {
                "Ground": { "tag": "Calm", "by": ["Forward"], "clips": [{ "clip": "Stand", "at": 0 }, { "clip": "Walk", "at": 0.5 }, { "clip": "Run", "at": 1 }] },
                "Strike": { "tag": "Busy", "clip": "strike", "pace": "Pace" }
              },
              "ways": [
                { "from": "*", "to": "Strike", "when": ["Hit", "Fight"], "again": true },
                { "from": "Strike", "to": "Ground", "when": ["time > 0.9"], "over": 0.1 }
              ]
            },
            "Hands": {
              "weight": 0.5, "start": "Free",
              "states": { "Free": {}, "Wave": { "clip": "Kick" } },
              "ways": [{ "from": "Free", "to": "Wave", "when": ["Hit"] }]
            }
          }
        }
        """;

    [Fact]
    public void States_follow_triggers_and_time_and_tell_their_moments()
    {
        using var files = new AnimationFiles(Fighter);
        var animator = files.AddAnimator();
        var marks = new List<string>();
        animator.Marked += marks.Add;
        Assert.Equal(("Ground", "Calm"), (animator.State().Name, animator.State().Tag));

        // The flag is missing, so the trigger waits for the body; the hands take it at once.
        animator.Pull("Hit");
        files.World.Frame(0.02);
        Assert.Equal("Ground", animator.State().Name);
        Assert.Equal("Wave", animator.State(animator.FindLayer("Hands")).Name);
        // The hands have used the trigger up for the body as well, so setting Fight afterwards is
        // not enough and Hit is pulled again below.
        Assert.False(animator.GetFlag("Hit"));

        animator.Set("Fight", true);
        animator.Pull("Hit");
        // An advance of no time lets the way be taken while the new state still stands at exactly
        // 0.
        animator.Advance(0);
        Assert.Equal(("Strike", AnimationName.Hash("Busy")), (animator.State().Name, animator.State().TagHash));
        Assert.Equal(0, animator.State().Progress);
        marks.Clear();
        // 0.3 seconds pass the hit at 0.2, which must be told just once, but not the way out at
        // 0.36. The next 0.1 seconds pass that too.
        files.World.Run(0.3);
        Assert.Equal(["hit"], marks);
        Assert.Equal("Strike", animator.State().Name);
        files.World.Run(0.1);
        Assert.Equal("Ground", animator.State().Name);
    }

    [Fact]
    public void A_slot_takes_another_clip_for_one_body_alone()
    {
        using var files = new AnimationFiles(Fighter);
        var one = files.AddAnimator();
        var other = files.AddAnimator();
        // Kick lasts 0.8 seconds and is played at pace 2, Punch lasts 0.4 at pace 1. Both states
        // therefore take 0.4 seconds and stand at 0.25 after 0.1, though only one body had its
        // slot and pace changed.
        one.SetClip("strike", "Kick");
        one.Set("Pace", 2);
        foreach (var animator in new[] { one, other })
        {
            animator.Play("Strike");
            animator.Advance(0.1f);
        }
        Assert.Equal((0.8f, 0.4f), (one.GetClip("strike")!.Seconds, other.GetClip("strike")!.Seconds));
        Assert.Equal((0.4f, 0.25f), (one.State().Seconds, one.State().Progress));
        Assert.Equal((0.4f, 0.25f), (other.State().Seconds, other.State().Progress));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.5, 1.5)]
    [InlineData(1, 6)]
    // Strides of 1.5 and 3 metres mix to 2.25, taken in 0.75 seconds.
    [InlineData(0.75, 3)]
    public void Strides_mix_and_their_speed_is_the_bodys_in_the_same_step(float forward, float speed)
    {
        using var files = new AnimationFiles(Fighter);
        var walker = files.World.Scenes.Active.AddObject("Walker");
        var body = walker.Add(new Body { UsesGravity = false });
        var animator = files.AddAnimator(walker);
        (animator.Body, animator.MovesBody) = (body, true);
        animator.Set("Forward", forward);
        // Turned by 90 degrees, the walker's forward Z points along the world's X. The clips'
        // speed has to follow the body's turn: at 3 metres a second one frame moves it 0.06 metres
        // along X.
        walker.Transform.Rotation = Maths.Rotations.Yaw(90);

        files.World.Frame(0.02);

        // At 0.75, halfway between Walk and Run, mixing the two speeds plainly would give 3.75.
        // Mixing strides and durations apart gives 2.25 / 0.75 = 3.
        Assert.Equal(speed, animator.Speed.Y, 3);
        Assert.True(Vector3.Distance(new(speed * 0.02f, 0, 0), walker.Transform.Position) < 1e-3f, $"moved to {walker.Transform.Position}");
        // Once the animator no longer moves it, the body keeps the velocity it was last given;
        // gravity is off, so nothing pulls it down meanwhile.
        animator.MovesBody = false;
        files.World.Run(0.2);
        Assert.Equal(speed, body.Velocity.X, 1);
    }

    [Fact]
    public void A_step_that_is_taken_once_begins_with_its_beginning_whatever_gait_was_before_it()
    {
        using var files = new AnimationFiles(Fighter);
        var animator = files.AddAnimator();
        animator.Set("Forward", 1);
        files.World.Run(0.3);
        // 0.3 seconds of Run's 0.5 put the gait at about 0.6. It has to be well away from both
        // ends, or a phase carried over into the next state could pass for a beginning.
        Assert.InRange(animator.State().Progress % 1, 0.1f, 0.9f);
        // Stagger is not looped, so it must start at 0 instead of joining the gait in the middle
        // of its step.
        animator.SetClip("strike", "Stagger");
        animator.Set("Fight", true);
        animator.Pull("Hit");
        animator.Advance(0);
        Assert.Equal(("Strike", 0f), (animator.State().Name, animator.State().Progress));
    }

    [Fact]
    public void Another_machine_starts_anew_and_a_damped_number_nears_its_goal_alike_at_any_rate()
    {
        using var files = new AnimationFiles(Fighter);
        var animator = files.AddAnimator();
        animator.Set("Fight", true);
        // Taking the machine away and giving it back is a new start: Fight returns to the false
        // that the machine's parameters name.
        animator.Machine = null;
        animator.Machine = files.World.Animation.GetMachine("test");
        Assert.False(animator.GetFlag("Fight"));

        var other = files.AddAnimator();
        // Three steps of 0.02 seconds and twelve of 0.005 both make 0.06. With a damping time of
        // 0.1 the gap to the goal shrinks to exp(-0.6), so both numbers stand at about 0.451.
        for (int i = 0; i < 3; i++) animator.Set("Forward", 1, 0.1f, 0.02f);
        for (int i = 0; i < 12; i++) other.Set("Forward", 1, 0.1f, 0.005f);
        Assert.Equal(1 - MathF.Exp(-0.6f), animator.GetNumber("Forward"), 4);
        Assert.Equal(animator.GetNumber("Forward"), other.GetNumber("Forward"), 4);
    }

    [Fact]
    public void A_body_that_takes_up_an_earlier_machine_is_as_good_as_new_and_makes_no_garbage()
    {
        using var files = new AnimationFiles(Fighter);
        var (animator, machine) = (files.AddAnimator(), files.World.Animation.GetMachine("test"));
        // Changes a flag, a trigger, a slot and a layer's weight, and the run takes both layers
        // out of their first states, so that anything left behind can show after the restart.
        animator.Set("Fight", true);
        animator.Pull("Hit");
        animator.SetClip("strike", "Kick");
        animator.SetLayerWeight(1, 0.9f);
        files.World.Run(0.1);
        Assert.Equal(("Strike", "Wave"), (animator.State().Name, animator.State(1).Name));

        animator.Machine = null;
        animator.Machine = machine;
        Assert.Equal("Punch", animator.GetClip("strike")!.Name);
        var fresh = files.AddAnimator();
        // The fresh body is the measure. The first round compares both before any time has passed;
        // the later ones give them the same number and the same frames, so a hidden remainder
        // would drive them apart.
        for (int step = 0; step < 5; step++)
        {
            Assert.Equal((fresh.State(), fresh.State(1), fresh.Speed), (animator.State(), animator.State(1), animator.Speed));
            animator.Set("Forward", 0.3f);
            fresh.Set("Forward", 0.3f);
            files.World.Frame(0.02);
        }

        long before = GC.GetAllocatedBytesForCurrentThread();
        // The machine was taken up again once before the count began, so one-time costs are not in
        // it. The loop takes it up fifty times more, and the counter sees this thread alone.
        for (int i = 0; i < 100; i++) animator.Machine = i % 2 == 0 ? null : machine;
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Every_fault_of_a_machine_is_told_with_its_line()
    {
        using var files = new AnimationFiles("""
            {
              "clips": "clips",
              "parameters": { "Forward": 0 },
              "layers": {
                "Body": {
                  "start": "Grund",
                  "states": {
                    "Ground": { "clip": "Stnad", "tags": "Calm" },
                    "Mixed": { "by": ["Speed"], "clips": [{ "clip": "Walk", "at": 1 }, { "clip": "Run", "at": 1 }] }
                  },
                  "ways": [
                    { "from": "Ground", "to": "Air", "when": ["Forward >> 1"] },
                    { "from": "Ground", "to": "Mixed", "when": ["Forwards"] }
                  ]
                }
              }
            }
            """);

        // Called directly because AddAnimator accepts no errors. The faults do not throw; they are
        // found in the log.
        files.World.Animation.GetMachine("test");

        (int Line, string Words)[] expected =
        [
            (6, "no state \"Grund\""), (8, "no clip \"Stnad\""), (8, "\"tags\" means nothing"), (9, "no parameter \"Speed\""), (9, "same place"),
            (12, "no state \"Air\""), (12, "is no condition"), (12, "needs a condition"), (13, "no parameter \"Forwards\""), (13, "needs a condition"),
        ];
        string[] errors = files.Errors;
        foreach (var (line, words) in expected) Assert.Contains(errors, error => error.Contains($"test.json({line}): ") && error.Contains(words));
        Assert.Equal(expected.Length, errors.Length);
    }
}
