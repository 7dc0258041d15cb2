using Halyard.Desktop.Interface;
using Halyard.Engine.Content;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Services;
using Halyard.Game.Launch;

namespace Halyard.Desktop.Tests.Interface;

public class FitTests
{
    [Fact]
    public void Every_text_fits_its_place_on_every_screen_in_every_language()
    {
        using var test = TestWorld.Launch("Menu", services: ServiceLevel.Trial);
        var world = test.World;
        using var painter = new InterfacePainter(world);
        world.Interface.Resize(1280, 720);
        var tour = Launcher.Tour(world);
        var cut = new List<string>();
        foreach (var language in tour.Languages)
        {
            tour.Speak(language);
            foreach (string screen in tour.Names)
            {
                tour.Go(screen);
                painter.Prepare();
                if (screen.StartsWith("options")) tour.WalkDown(painter.Prepare);
            }
            cut.AddRange(world.Interface.CutTexts.Select(text => $"{language}: {text}"));
        }
        Assert.Equal(Enum.GetValues<LanguageType>().Length - 1, tour.Languages.Count);
        Assert.Empty(cut);
    }

    [Theory]
    [InlineData("abc def", "abc def")]
    [InlineData("گھر", "گھر")]
    [InlineData("گھر Slack 88، رات", "، رات|Slack 88|گھر ")]
    [InlineData("قیمت 1,920 ہے", " ہے|1,920|قیمت ")]
    [InlineData("বাংলা", "বাংলা")]
    [InlineData("12 km", "12 km", true)]
    public void Words_that_run_to_the_left_and_others_stand_in_the_order_of_reading(string text, string expected, bool isLeftward = false)
    {
        var stretches = new List<ReadingOrder.Stretch>();
        ReadingOrder.Split(text, isLeftward || ReadingOrder.RunsLeft(text[0]), stretches);
        Assert.Equal(expected, string.Join('|', stretches.Select(stretch => text.Substring(stretch.Start, stretch.Length))));
    }

    [Fact]
    public void A_sign_that_no_font_has_is_reported_once_as_a_whole()
    {
        // From a plane for private use, so it takes two units of UTF-16.
        const int sign = 0xF1234;
        using var lettering = new Lettering(ContentFolder.Find().PathOf("interface/Signal.ttf"));
        lettering.Set($"Tea {char.ConvertFromUtf32(sign)}", new("Text", 40));
        Assert.Equal([sign], lettering.Missing);
    }
}
