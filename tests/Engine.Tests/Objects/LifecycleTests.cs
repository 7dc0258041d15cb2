/*
 * Checks in which order components hear their callbacks, and how templates, scenes, routines, the
 * clock and transforms behave around that. Witness components write their callbacks into a list,
 * and the tests compare it with the exact sequence they expect, often clearing it first so that
 * only the latest action counts. TestWorld drives the engine: Step advances one step together with
 * its frame, while World.Frame and World.Run take a time in seconds, of which one second holds 50
 * steps. Errors that the engine reports instead of throwing are fetched with ExpectError.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Routines;
using Halyard.Engine.Scenes;
using Halyard.Engine.Time;

namespace Halyard.Engine.Tests.Objects;

public class LifecycleTests
{
    /// <summary>
    /// Several witnesses can share one list, which then shows their order relative to each other;
    /// the name in front tells them apart, as in "a create".
    /// </summary>
    private sealed class Witness(List<string> told, string name) : Component
    {
        public Action? InFrame { get; set; }

        protected override void OnCreate() => Tell("create");
        protected override void OnEnable() => Tell("enable");
        protected override void OnStart() => Tell("start");
        protected override void OnStep() => Tell("step");
        protected override void OnLateFrame() => Tell("late");
        protected override void OnDisable() => Tell("disable");
        protected override void OnDestroy() => Tell("destroy");

        protected override void OnFrame()
        {
            // Recorded before InFrame runs, so whatever the action sets off, even an exception,
            // comes after this entry.
            Tell("frame");
            InFrame?.Invoke();
        }

        private void Tell(string what) => told.Add($"{name} {what}");
    }

    /// <summary>
    /// xUnit makes a new instance of the class for each test, so the list starts empty.
    /// </summary>
    private readonly List<string> told = [];

    [Fact]
    public void A_tree_exists_before_its_first_callback_and_frames_have_a_fixed_order()
    {
        using var test = new TestWorld();
        new Template("Pair", pair =>
        {
            pair.Add(new Witness(told, "a"));
            pair.AddChild("Child").Add(new Witness(told, "b"));
            // The builder's last act: if adding a component called OnCreate at once, "a create"
            // would stand before "built".
            told.Add("built");
        }).Instantiate(test.World);
        Assert.Equal(["built", "a create", "b create", "a enable", "b enable"], told);
        told.Clear();
        test.Step();
        // Each phase passes through parent and child before the next begins. OnStart comes only
        // now, with the first step, not with Instantiate.
        Assert.Equal(["a start", "b start", "a step", "b step", "a frame", "b frame", "a late", "b late"], told);
    }

    [Fact]
    public void A_template_can_be_read_without_a_copy_and_a_failed_copy_leaves_nothing()
    {
        using var test = new TestWorld();
        var pair = new Template("Pair", pair => pair.AddChild("Child").Add(new Witness(told, "a")).Transform.LocalPosition = Vector3.UnitX);
        var original = pair.Original(test.World);
        Assert.Same(original, pair.Original(test.World));
        Assert.Equal(Vector3.UnitX, original.FindBelow<Witness>(withInactive: true)!.Transform.Position);
        // The original stays outside the scenes: even a search that includes inactive objects does
        // not find its Witness.
        Assert.Null(test.World.Scenes.FindComponent<Witness>(withInactive: true));

        var faulty = new Template("Faulty", copy =>
        {
            copy.Add(new Witness(told, "half"));
            throw new InvalidOperationException();
        });
        Assert.Throws<InvalidOperationException>(() => faulty.Instantiate(test.World));
        // A fresh object and one step give any leftover of the failed copy the chance to be heard
        // before the checks.
        test.AddObject();
        test.Step();
        Assert.Null(test.World.Scenes.FindComponent<Witness>(withInactive: true));
        Assert.Empty(told);
    }

    [Fact]
    public void Inactive_things_hear_nothing_but_can_be_found()
    {
        using var test = new TestWorld();
        var parent = test.AddObject();
        parent.IsActive = false;
        var child = parent.AddChild("Child");
        // The parent is already inactive, so OnCreate is held back until the parent becomes active
        // for the first time.
        var witness = child.Add(new Witness(told, "a"));
        test.Step();
        Assert.Empty(told);
        Assert.Null(parent.FindBelow<Witness>());
        Assert.Same(witness, parent.FindBelow<Witness>(withInactive: true));

        parent.IsActive = true;
        parent.IsActive = false;
        parent.IsActive = true;
        // OnCreate comes once, with the first activation; switching off and on again repeats only
        // disable and enable. No step ran in between, hence no "a start".
        Assert.Equal(["a create", "a enable", "a disable", "a enable"], told);
        child.IsActive = false;
        Assert.False(child.IsActiveInTree);
        Assert.Equal("a disable", told[^1]);
    }

    [Fact]
    public void Destroyed_things_are_gone_at_once_and_buried_when_the_frame_ends()
    {
        using var test = new TestWorld();
        var first = test.AddObject();
        var killer = first.Add(new Witness(told, "killer"));
        var victim = test.AddObject("Victim");
        var late = victim.AddChild("Child").Add(new Witness(told, "victim"));
        test.Step();
        told.Clear();
        // The killer was added first, so its OnFrame runs before the victim's, which then must not
        // come any more.
        killer.InFrame = victim.Destroy;
        test.Step();
        Assert.False(late.IsAlive);
        // The victim still hears its step, but neither frame nor late. Its disable and destroy
        // wait until the killer's late callback is through.
        Assert.Equal(["killer step", "victim step", "killer frame", "killer late", "victim disable", "victim destroy"], told);
        Assert.DoesNotContain(victim, test.World.Scenes.Active.Roots);
    }

    [Fact]
    public void One_failing_component_is_named_and_stops_nobody_else()
    {
        using var test = new TestWorld();
        test.AddObject("Faulty").Add(new Witness(told, "a")).InFrame = () => throw new InvalidOperationException("broken spring");
        // Added after the faulty one, so "b frame" can only be recorded if the engine goes on past
        // the exception.
        test.AddObject().Add(new Witness(told, "b"));
        test.Step();
        Assert.Contains("b frame", told);
        string error = test.ExpectError("broken spring");
        Assert.Contains("Faulty", error);
        Assert.Contains(nameof(Witness), error);
    }

    [Fact]
    public void Loading_alone_clears_the_old_scenes_before_it_builds_the_new_one()
    {
        using var test = new TestWorld(scene => scene.AddObject("Old").Add(new Witness(told, "old")));
        var scenes = test.World.Scenes;
        scenes.Register(new("Next", scene => scene.AddObject("New").Add(new Witness(told, "new"))));
        var kept = test.AddObject("Kept");
        // Without this the object would go down with its scene, since LoadMode.Alone unloads what
        // was there.
        kept.Keep();
        scenes.Loaded += (scene, _) => told.Add($"loaded {scene.Name}");
        scenes.Unloaded += scene => told.Add($"unloaded {scene.Name}");
        told.Clear();

        var next = scenes.Load("Next", LoadMode.Alone);
        Assert.Same(next, scenes.Find("Next"));
        // A frame of zero seconds completes the load but leaves no time for a step, which is why
        // "new start" is followed by "new frame" without a "new step".
        test.World.Frame(0);
        Assert.Equal(["old disable", "old destroy", "unloaded Test", "new create", "new enable", "loaded Next", "new start", "new frame", "new late"], told);
        Assert.True(kept.IsAlive);

        // A name that was not registered gives null and a reported error, not an exception.
        Assert.Null(scenes.Load("Nowhere", LoadMode.Added));
        test.ExpectError("Nowhere");
    }

    [Fact]
    public void A_scene_that_fails_to_build_leaves_nothing_behind()
    {
        using var test = new TestWorld();
        test.World.Scenes.Register(new("Broken", scene =>
        {
            scene.AddObject("Half").Add(new Witness(told, "half"));
            throw new InvalidOperationException("no bricks left");
        }));
        var broken = test.World.Scenes.Load("Broken", LoadMode.Added)!;
        test.Step();
        Assert.Equal(SceneState.Failed, broken.State);
        // The half-built object heard nothing, not even OnCreate, so there is no matching
        // OnDestroy either.
        Assert.Empty(told);
        Assert.Single(test.World.Scenes.All);
        test.ExpectError("no bricks left");
        // The world must still be usable after the failure: a new component is created and enabled
        // as usual.
        test.AddObject().Add(new Witness(told, "a"));
        Assert.Equal(["a create", "a enable"], told);
    }

    [Fact]
    public void Routines_wait_for_their_clock_and_end_with_their_component()
    {
        using var test = new TestWorld();
        // This witness gets a list of its own, so that its callbacks do not mix with what the
        // routine tells.
        var component = test.AddObject().Add(new Witness([], "a"));
        IEnumerator<Wait> Walk()
        {
            told.Add("start");
            yield return Wait.Seconds(1);
            told.Add("one second");
            yield return Wait.RealSeconds(1);
            told.Add("real second");
            yield return Wait.Seconds(1);
            told.Add("never");
        }
        component.StartRoutine(Walk());
        // With the scale at 0 game time stands still, so three real seconds do not end the first
        // Wait.Seconds(1).
        test.World.Clock.Scale = 0;
        test.World.Run(3);
        Assert.Equal(["start"], told);
        test.World.Clock.Scale = 1;
        test.World.Run(1.1);
        // The routine now waits in real time, which passes although the game is paused. The wait
        // after that is in game time again and cannot end yet.
        test.World.Clock.Scale = 0;
        test.World.Run(1.1);
        Assert.Equal(["start", "one second", "real second"], told);
        test.World.Clock.Scale = 1;
        // Three seconds of running game time would be plenty for the last wait of one second, so
        // only the inactive object can keep "never" from being told.
        component.Object.IsActive = false;
        test.World.Run(3);
        Assert.DoesNotContain("never", told);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void An_hour_has_the_same_steps_at_every_frame_rate(double framesPerSecond)
    {
        using var test = new TestWorld();
        int steps = 0;
        test.AddObject().Add(new StepCounter(() => steps++));
        test.World.Run(3600, framesPerSecond);
        // 3600 s at 50 steps a second make 180,000. One less is allowed, because the summed frame
        // times may fall just short of the last step.
        Assert.InRange(steps, 179_999, 180_000);
    }

    [Fact]
    public void Steps_and_frames_tell_the_same_time_however_often_a_step_pauses_the_game()
    {
        using var test = new TestWorld();
        var clock = test.World.Clock;
        test.AddObject().Add(new StepCounter(() => clock.Scale = 0));
        for (int i = 0; i < 100; i++)
        {
            clock.Scale = 1;
            // One frame of 0.1 s has room for five steps, but the first of them sets the scale to
            // 0.
            test.World.Run(0.1, framesPerSecond: 10);
        }
        // Were the whole frame counted on one clock and a single step of 0.02 s on the other, they
        // would drift apart by 0.08 s a round, 8 s in the end. The tiny negative bound allows for
        // rounding.
        Assert.InRange(clock.Now - clock.StepNow, -1e-9, Clock.Step);
    }

    private sealed class StepCounter(Action count) : Component
    {
        protected override void OnStep() => count();
    }

    [Fact]
    public void Placing_in_the_world_and_below_a_parent_agree()
    {
        using var test = new TestWorld();
        var parent = test.AddObject();
        parent.Transform.Place(new(1, 2, 3), Maths.Rotations.Euler(10, 90, 0), new(2, 2, 2));
        var child = parent.AddChild("Child");
        // Setting the world position has to undo the parent's place, turn and doubled scale to
        // find the local one; the next three checks lead back by different ways.
        child.Transform.Position = new(5, 5, 5);
        Near(new(5, 5, 5), child.Transform.Position);
        Near(new(5, 5, 5), parent.Transform.ToWorld(child.Transform.LocalPosition));
        Near(new(5, 5, 5), child.Transform.Matrix.Translation);
        // Leaving the parent keeps the place in the world, so the local scale takes over the
        // parent's factor of 2.
        child.SetParent(null);
        Near(new(5, 5, 5), child.Transform.LocalPosition);
        Near(new(2, 2, 2), child.Transform.LocalScale);
        Near(new(1, 0, 0), Vector3.Transform(Vector3.UnitZ, Maths.Rotations.Yaw(90)));
        // Angles come back between 0 and 360: 300 must not turn into -60.
        Near(new(40, 300, 20), Maths.Rotations.ToEuler(Maths.Rotations.Euler(40, 300, 20)));
    }

    private static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 0.001f, $"{actual} is not {expected}.");
}
