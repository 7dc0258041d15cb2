using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Engine;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Tests.Rendering;

[Collection(WindowTests.Name)]
public sealed class TextureUploadTests(OneWindow shared)
{
    /// <summary>The driver decodes what was compressed, so a wrong bit anywhere in a block shows.</summary>
    [Theory]
    [InlineData("bricks", true, 2.0)]
    [InlineData("shop", true, 1.0)]
    [InlineData("bricks", false, 0.0)]
    public void A_picture_from_a_file_arrives_whole_with_its_mipmaps(string surface, bool isColour, double mostMeanError)
    {
        using var world = new World();
        var material = world.Models.Get("city/surfaces").Materials.Single(known => known.Name == surface);
        var image = (isColour ? material.ColourImage : material.NormalImage)!;
        using var gpu = new GpuDevice(shared.Window.Gl);
        gpu.KnownState();
        var store = new ImageStore(gpu, world.Log);
        var stored = store.Find(image);

        store.Use(stored, frame: 0);
        int pieces = 0;
        for (; store.Work(waits: true); pieces++) Assert.True(stored.Texture == null || !store.HasWork, "A half-filled texture is shown.");

        Assert.True(pieces > 1);
        byte[] whole = Level(0), quarter = Level(2);
        Assert.InRange(image.Pixels.Zip(whole, (a, b) => Math.Abs(a - b)).Average(), 0, mostMeanError);
        Assert.Equal(whole.Average(value => value), quarter.Average(value => value), tolerance: 3);
        store.Delete();

        byte[] Level(int level)
        {
            byte[] pixels = new byte[(image.Width >> level) * (image.Height >> level) * 4];
            gpu.Edit(stored.Texture!);
            gpu.Gl.GetTexImage(TextureTarget.Texture2D, level, PixelFormat.Rgba, PixelType.UnsignedByte, pixels.AsSpan());
            return pixels;
        }
    }
}
