/*
 * Checks how the sound manager limits voices: a near sound displaces the farthest, repeated thuds
 * merge into one, and walking is heard over the town. The tests ask for sounds directly or walk
 * the hero, then look at the returned ids or the playing clips.
 */
using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Tests.Mission.Hero;

public class NoiseTests
{
    [Fact]
    public void Where_too_much_sounds_at_once_he_hears_what_is_near()
    {
        using var yard = new Yard();
        using var _ = yard.World.Enter();
        var sound = GlobalContext.Instance.GetBean<ISoundManager>();
        int limit = yard.World.Sound.Library.Find("Hit/Guard")!.Category.Limit;
        int[] ids = new int[limit];
        // The category is filled to its limit from 5 m outwards, so the last id is the farthest
        // and the one that must give way to the sound at 1 m.
        for (int i = 0; i < limit; i++) ids[i] = sound.Play("Hit/Guard", yard.Place + new Vector3(5 + i, 0, 0), 0);
        yard.Run(0.1);
        int near = sound.Play("Hit/Guard", yard.Place + Vector3.UnitX, 0);
        yard.Run(0.1);
        Assert.True(sound.IsPlaying(near));
        Assert.False(sound.IsPlaying(ids[^1]));
        Assert.All(ids[..^1], id => Assert.True(sound.IsPlaying(id)));
    }

    [Fact]
    public void A_body_that_falls_on_all_its_limbs_is_one_thud()
    {
        using var yard = new Yard();
        using var _ = yard.World.Enter();
        var sound = GlobalContext.Instance.GetBean<ISoundManager>();
        int heard = 0;
        // A thud is asked for again and again during 0.15 s, and only ids of 0 or more count as
        // heard.
        yard.Run(0.15, () => heard += sound.Play("Hit/BodyToBody", yard.Place, 0) >= 0 ? 1 : 0);
        Assert.Equal(1, heard);
    }

    [Fact]
    public void His_steps_are_heard_and_the_town_around_him()
    {
        using var yard = new Yard();
        var heard = new HashSet<string>();
        // Clips are collected throughout the walk, since a single step may be over by its end.
        yard.Hold("W", 1.5, () => heard.UnionWith(yard.World.Sound.Voices.Select(voice => voice.Clip.Name)));
        Assert.Contains("ambient/city", heard);
        Assert.Contains(heard, name => name.StartsWith("move/human_run"));
    }
}
