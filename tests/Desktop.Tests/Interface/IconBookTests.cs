using Halyard.Desktop.Interface;
using SkiaSharp;

namespace Halyard.Desktop.Tests.Interface;

public sealed class IconBookTests
{
    /// <summary>The only dots of the picture lie in its corners at the upper left and lower right.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(5)]
    public async Task The_shape_of_a_picture_is_as_much_wider_on_all_sides(int margin)
    {
        const int width = 20, height = 15;
        using var dots = new SKBitmap(width, height);
        dots.SetPixel(0, 0, SKColors.Black);
        dots.SetPixel(width - 1, height - 1, SKColors.Red);
        string file = Path.GetTempFileName(), dotsFile = Path.GetTempFileName();
        using (var stream = File.Create(dotsFile)) dots.Encode(stream, SKEncodedImageFormat.Png, 100);
        using var book = new IconBook(file, name => name == "weapons/dots" ? dotsFile : name);
        var picture = await book.FindPicture("weapons/dots");
        File.Delete(file);
        File.Delete(dotsFile);
        Assert.Null(await book.FindPicture("weapons/none"));

        using var shape = SKBitmap.FromImage(await book.FindShape("weapons/dots", picture!, margin));
        Assert.Equal((width + 2 * margin, height + 2 * margin), (shape.Width, shape.Height));
        for (int y = 0; y < shape.Height; y++)
            for (int x = 0; x < shape.Width; x++)
            {
                bool isWide = x <= 2 * margin && y <= 2 * margin || x >= width - 1 && y >= height - 1;
                Assert.Equal(isWide ? 255 : 0, shape.GetPixel(x, y).Alpha);
            }
    }
}
