using Halyard.Desktop.Interface;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;
using SkiaSharp;

namespace Halyard.Desktop.Tests.Interface;

public class ContrastTests
{
    [Theory]
    [InlineData(255, false, 1.1)]
    [InlineData(0, false, 19.2)]
    [InlineData(255, true, 6.7)]
    public void The_contrast_of_words_is_that_with_the_picture_and_the_cloth_behind_them(byte grey, bool hasCloth, double expected)
    {
        using var test = new TestWorld(scene =>
        {
            var canvas = scene.AddObject("Canvas");
            canvas.Add(new Rectangle());
            canvas.Add(new Canvas());
            var panel = canvas.AddArea("Panel").Fill().Object;
            if (hasCloth) panel.Add(new Backdrop(BackdropKind.Dark));
            var words = panel.AddLabel("Words", "", Letters.Lead, Palette.Cloth);
            (words.Text, words.Hem) = ("Back to the quest", Metrics.Hem);
            Sewing.AreaOf(words).Fill();
            var fading = panel.AddLabel("Fading", "", Letters.Lead, Palette.Cloth);
            fading.Text = "Gone";
            fading.Object.Add(new Group { Opacity = 0.5f });
        });
        using var painter = new InterfacePainter(test.World);
        test.World.Interface.Resize(640, 360);
        test.World.Frame(0);
        painter.Prepare();
        using var bitmap = new SKBitmap(640, 360);
        bitmap.Erase(new SKColor(grey, grey, grey));
        using var city = SKImage.FromBitmap(bitmap);
        var (text, contrast) = Assert.Single(new ContrastMeter(city).Measure(test.World.Interface.Canvases, painter.Paper));
        Assert.Equal("Back to the quest", text);
        Assert.Equal(expected, contrast, 0.2);
    }
}
