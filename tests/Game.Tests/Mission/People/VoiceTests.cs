using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Looks;

namespace Halyard.Game.Tests.Mission.People;

public sealed class VoiceTests
{
    [Fact]
    public void A_voice_belongs_to_the_looks_and_neighbours_seldom_share_one()
    {
        var info = new NPCInfo { VocalizeHit = "NPC/Vocalize/Hit/Man" };
        var random = new Engine.Maths.RandomSource(1);
        var people = Enumerable.Range(0, 100).Select(i => new NPCVisualConfig(random.Range(0, int.MaxValue), []) { IsWoman = i % 2 == 1 }).ToArray();
        var voices = Array.ConvertAll(people, look => PersonVoice.Of(info, look));

        Assert.Equal(voices, people.Select(look => PersonVoice.Of(info, look)));
        Assert.All(voices.Index(), voice => Assert.Contains(voice.Index % 2 == 1 ? "/Woman" : "/Man", voice.Item.Speak("NPC/Pedestrian/Man1")));
        Assert.True(voices.Distinct().Count() > 50);
        Assert.InRange(voices.Zip(voices.Skip(2)).Count(pair => pair.First == pair.Second), 0, 10);
        Assert.Equal("NPC/Pedestrian/Wistle", voices[0].Speak("NPC/Pedestrian/Wistle"));
    }
}
