/*
 * Checks how SpokenText.Split cuts a text into clauses, with the melody that each one gets and the
 * times at which they start and end.
 */
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Tests.Mission.Quests;

public sealed class SpokenTextTests
{
    /// <summary>
    /// The comma in 3,50 makes no cut, while a long text without any marks is cut all the same.
    /// </summary>
    [Theory]
    [InlineData("It costs 3,50. Why?", "States Asks")]
    [InlineData("Well, who took it?", "States Asks")]
    [InlineData("You, there! Come here.", "Insists Insists States")]
    [InlineData("Er... no", "States States")]
    [InlineData("你好，你去哪儿？快走！", "States Asks Insists")]
    [InlineData("أين هو؟", "Asks")]
    [InlineData("One that goes on and on without a comma and needs another breath before its end", "States States")]
    [InlineData("", "")]
    public void Marks_give_a_text_its_melody(string text, string melodies)
        => Assert.Equal(melodies, string.Join(' ', SpokenText.Split(text).Select(clause => clause.Melody)));

    [Fact]
    public void A_comma_is_a_short_silence_and_a_full_stop_a_longer_one()
    {
        var clauses = SpokenText.Split("First this one, then that one. And the last one.");
        // A clause ends at Start plus Seconds, so i must have a clause after it: three clauses
        // allow 0 and 1.
        float Silence(int i) => clauses[i + 1].Start - clauses[i].Start - clauses[i].Seconds;

        Assert.InRange(Silence(0), 0.1f, 0.2f);
        Assert.InRange(Silence(1), 0.25f, 0.35f);
        Assert.All(clauses, clause => Assert.InRange(clause.Seconds, 0.3f, SpokenText.LongestClause));
    }
}
