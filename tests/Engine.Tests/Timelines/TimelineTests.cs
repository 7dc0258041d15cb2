/*
 * Plays timelines read from JSON in a test world and checks where cast, camera, effects and marks
 * stand at chosen times. Stage reads the text, sets a player on a turned stage, casts the hero and
 * returns a list that collects mark names and "stopped". The tests then call Play and move time
 * either with Frames, which runs the whole world, or with Advance on a player with a manual clock.
 * Two tests play nothing: one asks a KeyedPath directly, the other reads wrong names.
 */
using System.Numerics;
using System.Text;
using Halyard.Engine.Animation;
using Halyard.Engine.Content;
using Halyard.Engine.Maths;
using Halyard.Engine.Particles;
using Halyard.Engine.Physics;
using Halyard.Engine.Timelines;

namespace Halyard.Engine.Tests.Timelines;

public sealed class TimelineTests
{
    private const string Scene = """
        { "seconds": 4,
          "camera": [{ "place": [0, 1, -5], "look": [0, 1, 0] }, { "at": 2, "place": [0, 1, -3] }, { "at": 3, "cut": true, "place": [9, 1, 0] }],
          "roles": { "Hero": { "move": [{ "place": [0, 0, 0] }, { "at": 4, "place": [0, 0, 8] }], "clips": [{ "clip": "Walk" }, { "at": 1, "clip": "Wave" }] } },
          "effects": [{ "at": 0.5, "look": "small-fire", "seconds": 3 }],
          "marks": [{ "at": 1, "name": "One" }, { "at": 4, "name": "Last" }] }
        """;

    [Fact]
    public void An_unscaled_timeline_plays_through_a_pause_on_its_stage_and_leaves_nothing()
    {
        using var test = new TestWorld();
        var (player, hero, heard) = Stage(test, Scene);
        var own = hero.Machine;
        test.World.Clock.Scale = 0;
        player.Runs = TimelineClock.Unscaled;
        player.Play();

        Frames(test, 2.5f);
        // The stage stands at x 100 and turns local z into world x. After 2.5 of 4 seconds the
        // hero has gone 5 of 8 units, and the camera rests on its key of second 2, at 100 - 3 =
        // 97.
        Assert.Equal(105, hero.Transform.Position.X, 0.05f);
        Assert.Equal(97, player.Eye!.Transform.Position.X, 0.01f);
        // The range covers the whole camera piece before the cut, local z -5 to -3, and not just
        // the place of the eye.
        Assert.Equal((95, 97), ((int)MathF.Round(player.Eye.KeepsFree!.Value.From.X), (int)MathF.Round(player.Eye.KeepsFree.Value.To.X)));
        Assert.Equal("Wave", hero.GetClip(hero.State().Name)!.Name);
        Assert.True(player.Object.FindBelow<ParticleSystem>()!.Count > 0);
        Frames(test, 0.6f);
        // At 3.1 seconds the cut has happened, and local x 9 has become world z -9.
        Assert.Equal(-9, player.Eye.Transform.Position.Z, 0.01f);
        Assert.Equal(-9, player.Eye.KeepsFree.Value.From.Z, 0.01f);

        Frames(test, 1);
        Assert.Equal(["One", "Last", "stopped"], heard);
        Assert.Same(own, hero.Machine);
        Assert.Empty(test.World.Picture.Eyes);
        Assert.Empty(player.Object.Children);
    }

    /// <summary>
    /// A time before the first key gets the first piece and one after the last key the last piece.
    /// A time right on a cut belongs to the piece that begins there, so 3 gives 3 to 5 while 2.5
    /// still gives 1 to 2.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 2)]
    [InlineData(2.5f, 1, 2)]
    [InlineData(3, 3, 5)]
    [InlineData(9, 3, 5)]
    public void A_piece_of_a_path_reaches_from_cut_to_cut_also_where_it_begins_with_one(float time, float from, float to)
    {
        var path = new KeyedPath([new(1, new(1), IsCut: true), new(2, new(2)), new(3, new(3), IsCut: true), new(4, new(4)), new(5, new(5))], isSmooth: true);
        Assert.Equal((new Vector3(from), new Vector3(to)), path.PieceAt(time));
    }

    [Fact]
    public void A_loop_passes_its_marks_in_every_round_and_stops_once()
    {
        using var test = new TestWorld();
        var (player, _, heard) = Stage(test, Scene.Replace("\"seconds\": 4,", "\"seconds\": 4, \"loops\": true,"));
        player.Runs = TimelineClock.Manual;
        player.Play();
        // One round of 4 seconds and 1.5 of the next, so "One" is passed at 1 and again at 5.
        player.Advance(5.5f);
        player.Stop();
        player.Stop();
        Assert.Equal(["One", "Last", "One", "stopped"], heard);
    }

    [Fact]
    public void A_role_that_moves_along_keeps_its_distance()
    {
        using var test = new TestWorld();
        var (player, hero, _) = Stage(test,
            Scene.Replace("\"roles\": {", "\"roles\": { \"Dog\": { \"with\": \"Hero\", \"place\": [1, 0, -2], \"turn\": 90 },"));
        var dog = test.AddObject("Dog").Transform;
        player.Cast("Dog", dog.Object);
        player.Runs = TimelineClock.Manual;
        player.Play();
        player.Advance(3);
        // The stage's turn makes (-2, 0, -1) of the offset (1, 0, -2), and its 90 degrees add to
        // the 90 of the role.
        Assert.InRange(Vector3.Distance(hero.Transform.Position + new Vector3(-2, 0, -1), dog.Position), 0, 0.01f);
        Assert.Equal(180, dog.Euler.Y, 0.01f);
    }

    /// <summary>
    /// A path at height 0 is put on the ground, be that lower or higher; one at height 2 is left
    /// alone. With onGround the path's height counts from the ground, so 0.4 gives -0.2 + 0.4 = 0.2
    /// and later 0.3 + 0.4 = 0.7.
    /// </summary>
    [Theory]
    [InlineData("[0, 0, 0]", "[0, 0, 8]", "", -0.2f, 0.3f)]
    [InlineData("[0, 2, 0]", "[0, 2, 8]", "", 2, 2)]
    [InlineData("[0, 0.4, 0]", "[0, 0.4, 8]", "\"onGround\": true, ", 0.2f, 0.7f)]
    public void People_stand_on_the_ground_unless_they_are_above_it(string from, string to, string decision, float first, float last)
    {
        using var test = new TestWorld();
        var (player, hero, _) = Stage(test, Scene.Replace("[0, 0, 0]", from).Replace("[0, 0, 8]", to).Replace("\"move\"", decision + "\"move\"")
            .Replace("\"roles\": {", "\"roles\": { \"Bag\": { \"with\": \"Hero\", \"place\": [0.3, 0.5, 0] },"), LayerMask.Everything);
        foreach (var (x, top) in (ReadOnlySpan<(float, float)>)[(100, -0.2f), (108, 0.3f)])
        {
            var ground = test.AddObject("Ground");
            ground.Transform.Position = new(x, top - 1, 0);
            ground.Add(new BoxCollider { Size = new(8, 2, 8) });
        }
        var bag = test.AddObject("Bag").Transform;
        player.Cast("Bag", bag.Object);
        player.Runs = TimelineClock.Manual;
        test.World.Frame(0.05);
        player.Play();
        Assert.Equal(first, hero.Transform.Position.Y, 0.01f);
        Assert.Equal(first + 0.5f, bag.Position.Y, 0.01f);
        // Ends at 3.9 seconds, before the timeline is over, with the hero at x 107.8 on the second
        // box, which begins at 104.
        for (int i = 0; i < 39; i++) player.Advance(0.1f);
        Assert.Equal(last, hero.Transform.Position.Y, 0.01f);
        Assert.Equal(last + 0.5f, bag.Position.Y, 0.01f);
    }

    [Fact]
    public void Names_that_lead_nowhere_are_told_with_their_line()
    {
        using var test = new TestWorld();
        var faults = new Faults("scene");
        test.World.Timelines.Read("scene", DataValue.Parse(Encoding.UTF8.GetBytes(Scene.Replace("Wave", "Weave").Replace("small-fire", "no-fire")), faults));
        Assert.Equal(["scene(3): There is no clip \"Weave\".", "scene(4): There is no effect \"no-fire\"."], faults.All);
    }

    private static (TimelinePlayer, Animator, List<string>) Stage(TestWorld test, string json, LayerMask ground = default)
    {
        var timeline = test.World.Timelines.Read("scene", DataValue.Parse(Encoding.UTF8.GetBytes(json), new("scene")));
        var player = test.AddObject("Stage").Add(new TimelinePlayer { Timeline = timeline, Ground = ground });
        player.Transform.Place(new(100, 0, 0), Rotations.Yaw(90));
        var hero = test.AddObject("Hero").Add(new Animator { Machine = test.World.Animation.GetMachine("people/preview") });
        player.Cast("Hero", hero.Object);
        List<string> heard = [];
        player.Marked += heard.Add;
        player.Stopped += () => heard.Add("stopped");
        return (player, hero, heard);
    }

    private static void Frames(TestWorld test, float seconds)
    {
        for (int i = 0; i < seconds * 20; i++) test.World.Frame(0.05);
    }
}
