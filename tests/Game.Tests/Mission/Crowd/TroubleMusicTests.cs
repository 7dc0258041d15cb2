/*
 * Checks which music is heard as the wanted level rises and falls, by reading the volume of the
 * voices in the world's sound. Each test builds its own `Square`, raises the level with the
 * "stars" cheat, and runs the world for some seconds so that volumes can move before they are
 * read. `Loudness` and `Station` turn the voices into plain numbers for the music and the radio.
 */
using Halyard.Game.Content;
using Halyard.Game.Global.Sound.Radio;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Tests.Mission.Crowd;

public sealed class TroubleMusicTests
{
    [Fact]
    public void The_chase_is_heard_from_the_second_star_on_and_makes_room_for_the_phrase_that_ends_it()
    {
        using var square = new Square();
        square.Ring.Cheat("stars");
        square.Ring.Run(2);
        Assert.Equal((0, 0), Heard(square));
        square.Ring.Cheat("stars");
        square.Ring.Run(3);
        Assert.Equal((0, 1), Heard(square));
        // Radio on and points cleared happen in one action, so the radio is already active when
        // the chase ends.
        square.Ring.Do(() =>
        {
            square.Yard.Find<IRadioManager>().SetActiveRadio(true, RadioType.Radio);
            square.Police.ResetCriminalPoints(sendStatistics: false, setCooldown: false);
        });
        square.Ring.Run(1);
        // One second after the reset the chase must be partly faded, neither cut off nor still at
        // full volume.
        Assert.InRange(Heard(square).Chase, 0.1f, 0.9f);
        square.Ring.Run(2);
        // `Assert.Single` also proves that the chase pieces are gone by now, since no other clip
        // starting with "music" may remain beside the closing phrase.
        Assert.Equal("music/won", Assert.Single(square.Yard.World.Sound.Voices, voice => voice.Clip.Name.StartsWith("music")).Clip.Name);
        Assert.Equal(0, Station(square));
        square.Ring.Run(6);
        Assert.DoesNotContain(square.Yard.World.Sound.Voices, voice => voice.Clip.Name.StartsWith("music"));
        // The station returns to full volume once the phrase's voice has gone, nine seconds after
        // the reset.
        Assert.Equal(1, Station(square));
    }

    [Fact]
    public void It_grows_with_the_stars()
    {
        using var square = new Square();
        for (int star = 0; star < 2; star++) square.Ring.Cheat("stars");
        square.Ring.Run(4);
        Assert.Equal(0, Storm());
        square.Ring.Cheat("stars");
        square.Ring.Run(4);
        float three = Storm();
        square.Ring.Cheat("stars");
        square.Ring.Run(4);
        // The upper bound is read now, after the fourth cheat, so the storm must have gained at
        // least 0.1 since `three` was stored.
        Assert.InRange(three, 0.1f, Storm() - 0.1f);

        // `Single` throws when the voice is missing, so the earlier check for 0 demands a storm
        // that is present but silent.
        float Storm() => square.Yard.World.Sound.Voices.Single(voice => voice.Clip.Name == "music/storm").Source.Volume;
    }

    [Fact]
    public void A_brawl_has_a_piece_of_its_own_and_the_radio_gives_way_to_it()
    {
        using var square = new Square();
        var hero = square.Yard.Player;
        square.Ring.Do(() => square.Yard.Find<IRadioManager>().SetActiveRadio(true, RadioType.Radio));
        square.Ring.Run(1);
        Assert.Equal((0, 1), (Loudness(square, "music/brawl"), Station(square)));
        // Forty steps of 0.1 s make about four seconds in which the strike request is repeated;
        // its answer is ignored, as only the asking matters for the music.
        for (int i = 0; i < 40; i++)
        {
            square.Ring.Do(() => square.Yard.Find<FightTurns>().MayStrike(-5, hero.GetPlayerPosition(), hero.GetPlayerID(), isReady: false));
            square.Ring.Run(0.1f);
        }
        Assert.Equal((1, 0), (Loudness(square, "music/brawl"), Station(square)));
        // The police have their own, and only one piece plays at a time.
        for (int star = 0; star < 2; star++) square.Ring.Cheat("stars");
        square.Ring.Run(4);
        Assert.Equal((0, 1), (Loudness(square, "music/brawl"), Loudness(square, "music/chase")));
        // Volume is not filtered here, so silent voices count too: the list must hold these four
        // names once each, with no brawl among them.
        Assert.Equal(["chase", "drive", "storm", "tension"], square.Yard.World.Sound.Voices.Select(voice => voice.Clip.Name)
            .Where(name => name.StartsWith("music/")).Select(name => name["music/".Length..]).Order());
        square.Ring.Do(() => square.Police.ResetCriminalPoints(sendStatistics: false, setCooldown: false));
        square.Ring.Run(12);
        Assert.Equal((0, 0, 1), (Loudness(square, "music/brawl"), Loudness(square, "music/chase"), Station(square)));
    }

    [Fact]
    public void Who_turns_to_another_station_in_a_chase_hears_it_in_place_of_the_music()
    {
        using var square = new Square();
        var radio = square.Yard.Find<IRadioManager>();
        square.Ring.Do(() => radio.SetActiveRadio(true, RadioType.Radio));
        for (int star = 0; star < 2; star++) square.Ring.Cheat("stars");
        square.Ring.Run(4);
        Assert.Equal((1, 0), (Loudness(square, "music/chase"), Station(square)));
        square.Ring.Do(() => radio.SwitchStation(nextStation: true));
        square.Ring.Run(3);
        // The wanted level is untouched, so the chase falls silent because of the station change
        // alone.
        Assert.Equal((0, 1), (Loudness(square, "music/chase"), Station(square)));
        // Without a radio the chase has its music again.
        square.Ring.Do(() => radio.SetActiveRadio(false, RadioType.None));
        square.Ring.Run(3);
        Assert.Equal(1, Loudness(square, "music/chase"));
    }

    /// <summary>
    /// Throws unless exactly one radio voice exists, so a silenced station must keep its voice at
    /// volume 0.
    /// </summary>
    private static float Station(Square square)
        => square.Yard.World.Sound.Voices.Single(voice => voice.Clip.Name.StartsWith("radio")).Source.Volume;

    private static (float Tension, float Chase) Heard(Square square) => (Loudness(square, "music/tension"), Loudness(square, "music/chase"));

    /// <summary>
    /// An absent tune sums to 0, just like a silent one, and several voices of one clip are added
    /// together. Rounding to three decimals lets tests compare exactly: 0.9996 counts as 1.
    /// </summary>
    private static float Loudness(Square square, string tune)
        => MathF.Round(square.Yard.World.Sound.Voices.Where(voice => voice.Clip.Name == tune).Sum(voice => voice.Source.Volume), 3);
}
