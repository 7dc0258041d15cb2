/*
 * Checks which clips and gains reach the player as ground, shots, distance and hour change. The
 * tests act through the yard or the sound manager, let the world run, then read the names of the
 * voices that sound or the gain of the music. xUnit creates the class anew for each case, so the
 * yard in the field is not shared between cases.
 */
using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Engine.Sound;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Location.Water;

namespace Halyard.Game.Tests.Mission.Hero;

/// <summary>What the player hears around the hero.</summary>
public sealed class HearingTests : IDisposable
{
    private readonly Yard yard = new();

    private IEnumerable<string> Heard => yard.World.Sound.Voices.Select(voice => voice.Clip.Name);

    public void Dispose() => yard.Dispose();

    [Fact]
    public void Steps_sound_by_the_ground()
    {
        foreach (var ground in Enum.GetValues<Substance>())
        {
            // Floors lie 10 m apart in height, each above the last, so he always stands on the
            // newest. The box is 1 m thick, hence the half metre below.
            float height = 100 + 10 * (int)ground;
            var floor = yard.World.Scenes.Active.AddObject("Floor");
            floor.Transform.Position = new(0, height - 0.5f, 0);
            // Water has a solid stone floor to stand on, and the bounds added next make it count
            // as water.
            floor.Add(new BoxCollider { Size = new(40, 1, 40), Substance = ground == Substance.Water ? Substance.Stone : ground });
            if (ground == Substance.Water) Get<IWaterManager>().AddBounds(floor.Add(new WaterBounds { Size = new(40, 1.2f, 40) }));
            yard.Put(0, height, 0);
            yard.Run(1);
            var steps = new HashSet<string>();
            // Names are gathered during the walk, because a step may have ended before it stops.
            yard.Hold("W", 1.5, () => steps.UnionWith(Heard.Where(clip => clip.StartsWith("move/human"))));
            Assert.NotEmpty(steps);
            // Stone and glass use clips directly under move, without a further slash; any other
            // ground must appear in the name, as "/water_" does for Water.
            Assert.All(steps, clip => Assert.Matches(ground is Substance.Stone or Substance.Glass ? @"^move/\w+$" : $"/{ground}_".ToLowerInvariant(), clip));
        }
    }

    [Fact]
    public void Birds_fall_silent_at_a_shot_and_come_back_once_it_is_quiet()
    {
        const string birds = "ambient/city/life";
        yard.Run(3);
        Assert.Contains(birds, Heard);
        using (yard.World.Enter()) Get<ISoundManager>().Play("Attack/Pistol/Normal", yard.Place, 0);
        yard.Run(1.5);
        Assert.DoesNotContain(birds, Heard);
        Assert.Contains("ambient/city", Heard);
        yard.Run(22);
        Assert.Contains(birds, Heard);
    }

    [Theory]
    [InlineData("Attack/Pistol/Normal", 1, 2.5)]    // his own shot
    [InlineData("Attack/Pistol/Normal", 30, 1)]     // somebody else's
    [InlineData("NPC/Vocalize/Cop", 20, 3)]         // a call that concerns him
    [InlineData("NPC/Vocalize/Cop", 60, 0)]
    public void Music_makes_room_for_his_own_shots_and_for_whoever_calls_him(string name, float metres, float room)
    {
        var music = yard.World.Sound.Mixer.Find("Music");
        float before = music.Gain;
        using (yard.World.Enter()) Get<ISoundManager>().Play(name, yard.Place + Vector3.UnitX * metres, 0);
        yard.Run(0.1);
        // The old gain is divided by the new one, so quieter music gives positive decibels.
        Assert.Equal(room, Decibels.FromGain(before / music.Gain), 0.5f);
    }

    [Fact]
    public void Of_two_hundred_engines_the_nearest_are_heard()
    {
        const string engine = "Car/Engine/Truck/Traffic";
        const float spacing = 0.25f, leastLead = 5;
        var sound = Get<ISoundManager>();
        int[] ids = new int[200];
        // The farthest ask first, and whoever is not heard asks again.
        yard.Run(1, () =>
        {
            using var _ = yard.World.Enter();
            // Distances run from 3 m to 3 + 199 * 0.25 = 52.75 m.
            for (int i = ids.Length - 1; i >= 0; i--)
                if (!sound.IsPlaying(ids[i])) ids[i] = sound.Play(engine, yard.Place + Vector3.UnitX * (3 + i * spacing), 0);
        });
        // A loop makes room only for one that is some metres nearer, so the very nearest may be silent.
        Assert.InRange(Array.FindLastIndex(ids, sound.IsPlaying), 0, leastLead / spacing);
        Assert.Equal(yard.World.Sound.Library.Find(engine)!.Category.Limit, Heard.Count(clip => clip.Contains("truck")));
    }

    [Fact]
    public void The_surroundings_sound_different_after_sunset()
    {
        Assert.Equal(["ambient/city", "ambient/city/life"], Heard.Where(clip => clip.StartsWith("ambient")).Order());
        yard.World.Picture.Hour = 23;
        yard.Run(7);
        Assert.Equal(["ambient/city_night", "ambient/city_night/life"], Heard.Where(clip => clip.StartsWith("ambient")).Order());
    }

    /// <summary>
    /// The world is entered only for the lookup, so tests that play a sound enter it themselves
    /// around the call.
    /// </summary>
    private T Get<T>() where T : class, IBean
    {
        using var _ = yard.World.Enter();
        return SceneContext.Instance.GetBean<T>();
    }
}
