/*
 * Checks which voice a person gets, which recording a line turns into in that voice, and what is
 * heard of it in the street. The tests of PersonVoice and of StreetVoices.Reach need no world and
 * compare plain values. The others play or provoke sounds in a Yard or a Ring, and then ask
 * StreetVoices or read the voices that the world is playing.
 */
using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.People;

public sealed class VoiceTests
{
    [Fact]
    public void A_voice_belongs_to_the_looks_and_neighbours_seldom_share_one()
    {
        var info = new NPCInfo { VocalizeHit = "NPC/Vocalize/Hit/Man" };
        var random = new Engine.Maths.RandomSource(1);
        // Even places are men and odd ones women; the checks below rely on this order.
        var people = Enumerable.Range(0, 100).Select(i => new NPCVisualConfig(random.Range(0, int.MaxValue), []) { IsWoman = i % 2 == 1 }).ToArray();
        var voices = Array.ConvertAll(people, look => PersonVoice.Of(info, look));

        // The voices are worked out a second time from the same looks and have to be equal, so
        // nothing but the looks and the record may decide them.
        Assert.Equal(voices, people.Select(look => PersonVoice.Of(info, look)));
        Assert.All(voices.Index(), voice => Assert.Contains(voice.Index % 2 == 1 ? "/Woman" : "/Man", voice.Item.Speak("NPC/Pedestrian/Man1")));
        Assert.True(voices.Distinct().Count() > 50);
        // Pairing each with the next but one compares people of the same sex, as 0 with 2 and 1
        // with 3. Of these 98 pairs at most 10 may share a voice.
        Assert.InRange(voices.Zip(voices.Skip(2)).Count(pair => pair.First == pair.Second), 0, 10);
        Assert.Equal("NPC/Pedestrian/Wistle", voices[0].Speak("NPC/Pedestrian/Wistle"));
    }

    /// <summary>
    /// The last word of the cry takes on the sex and number of the voice: Man becomes Man4 for
    /// Man4, while number 1 is left unwritten. Cop gets Woman appended for a woman, and Zombie,
    /// which names no sex, stays as it is.
    /// </summary>
    [Theory]
    [InlineData("Man1", "NPC/Vocalize/Hit/Man", "NPC/Vocalize/Hit/Man")]
    [InlineData("Man4", "NPC/Vocalize/Hit/Man", "NPC/Vocalize/Hit/Man4")]
    [InlineData("Woman1", "NPC/Vocalize/Cop", "NPC/Vocalize/CopWoman")]
    [InlineData("Woman5", "NPC/Vocalize/Joy/Man", "NPC/Vocalize/Joy/Woman5")]
    [InlineData("Man4", "NPC/Vocalize/Hit/Zombie", "NPC/Vocalize/Hit/Zombie")]
    public void Everybody_cries_in_his_own_throat(string name, string cry, string heard) => Assert.Equal(heard, new PersonVoice(name, 1).Speak(cry));

    [Fact]
    public void Whoever_walks_the_streets_has_recordings_of_his_talk_and_his_cries()
    {
        using var yard = new Yard();
        var sounds = yard.Find<IDatabaseManager>();
        for (int i = 0; i < 40; i++)
        {
            // Forty different looks, men and women in turn, stand for the street. A voice that
            // names a recording without a record makes GetInfo give null.
            var voice = PersonVoice.Of(new(), new(i * 1009, []) { IsWoman = i % 2 == 1 });
            foreach (string line in (string[])["NPC/Pedestrian/Man1", "NPC/Vocalize/Hit/Man", "NPC/Vocalize/Joy/Man"])
                Assert.NotNull(sounds.GetInfo<SoundInfo>(voice.Speak(line)));
        }
    }

    [Fact]
    public void A_crowd_in_panic_cries_out_each_once_few_at_a_time_and_no_two_in_one_voice()
    {
        using var ring = new Ring();
        for (int i = 0; i < 12; i++) ring.Spawn(Ring.PasserBy, i - 6, 8 + i % 3, NPCBehaviourType.RunningNonStop);
        var (cries, most) = (new HashSet<long>(), 0);
        ring.Run(8, () =>
        {
            var now = ring.Yard.World.Sound.Voices.Where(voice => voice.Clip.Name.Contains("coward", StringComparison.OrdinalIgnoreCase)).ToArray();
            // The last two characters of the clip name are cut off before the comparison, so two
            // recordings that differ only there count as one voice and may not sound together.
            Assert.Distinct(now.Select(voice => voice.Clip.Name[..^2]));
            most = Math.Max(most, now.Length);
            // A cry goes on for many frames but keeps its start, so the set counts it once.
            cries.UnionWith(now.Select(voice => voice.Start));
        });
        Assert.InRange(most, 1, 2);
        Assert.InRange(cries.Count, 4, 9);
    }

    [Fact]
    public void A_voice_is_taken_until_its_owner_has_spoken()
    {
        using var yard = new Yard();
        var voices = yard.Find<StreetVoices>();
        var mouth = yard.Build(new(0, 2, 3), Vector3.One * 0.01f).Transform;
        // His silence belongs to nobody.
        using (yard.World.Enter()) voices.Play(new("Man4", 1), "NPC/Vocalize/Hit/Man", mouth, 30);
        // The second value differs from the one played and the voice still counts as heard, so the
        // name alone decides.
        Assert.Equal((true, false), (voices.IsHeard(new("Man4", 0.95f)), voices.IsHeard(new("Man1", 1))));
        yard.Run(2);
        Assert.False(voices.IsHeard(new("Man4", 1)));
    }

    [Fact]
    public void Distance_and_walls_take_the_high_tones_of_a_voice_first()
    {
        var (near, far, hidden) = (StreetVoices.Reach(new(0, 0, 2), false), StreetVoices.Reach(new(0, 0, 50), false), StreetVoices.Reach(new(0, 0, 50), true));

        Assert.True(near.Tone.Highs > 0.9f && far.Tone.Highs < 0.5f && hidden.Tone.Highs < 0.05f);
        Assert.True(hidden.Volume < far.Volume);
        // Even at 50 and behind a wall the low tones stay whole; only the high ones and the volume
        // give way.
        Assert.Equal(1, hidden.Tone.Lows);
    }

    /// <summary>
    /// The mouth is 10 above the ear. A slab at 5 lies between them and halves the volume; one at
    /// 9.8 is so near the mouth that it counts as leaned on, and one at 12 is beyond it.
    /// </summary>
    [Theory]
    [InlineData(5, 0.5f)]
    [InlineData(9.8f, 1)]
    [InlineData(12, 1)]
    public void Only_a_wall_between_ear_and_mouth_muffles_a_voice_and_not_the_one_he_leans_on(float wall, float volume)
    {
        using var yard = new Yard();
        yard.Run(0.1);
        // Mouth and slab are both placed from where the listener is, so the result does not hang
        // on where the hero starts.
        var ear = yard.World.Sound.ListenerPosition;
        var mouth = yard.Build(ear + Vector3.UnitY * 10, Vector3.One * 0.01f).Transform;
        yard.Build(ear + Vector3.UnitY * wall, new(4, 0.1f, 4));
        using (yard.World.Enter()) yard.Find<StreetVoices>().Play(new("Man1", 1), "NPC/Vocalize/Hit/Man", mouth);
        yard.Frame();
        // Single also demands that exactly one voice of a person is playing; the prefix leaves out
        // other sounds.
        var heard = yard.World.Sound.Voices.Single(voice => voice.Clip.Name.StartsWith("npc/", StringComparison.OrdinalIgnoreCase));
        Assert.Equal(volume, heard.Source.Volume);
    }
}
