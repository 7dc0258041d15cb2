/*
 * Uploads a material's picture piece by piece, reads it back from the graphics card and compares
 * it with the source pixels. The store is worked until it has nothing left to do, and only then
 * are mipmap levels 0 and 2 fetched. Both reads need the live texture, so they come before the
 * store is deleted.
 */
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Engine;
using Halyard.Engine.Models;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Tests.Rendering;

[Collection(WindowTests.Name)]
public sealed class TextureUploadTests(OneWindow shared)
{
    /// <summary>The driver decodes what was compressed, so a wrong bit anywhere in a block shows.</summary>
    [Theory]
    [InlineData("bricks", ImageUse.Colour, 2.0)]
    [InlineData("shop", ImageUse.Colour, 1.0)]
    [InlineData("asphalt", ImageUse.Colour, 3.0)]
    [InlineData("bricks", ImageUse.Normals, 4.0)]
    [InlineData("bricks", ImageUse.Roughness, 1.0)]
    public void A_picture_from_a_file_arrives_whole_with_its_mipmaps(string surface, ImageUse use, double mostMeanError)
    {
        using var world = new World();
        var material = world.Models.Get("city/surfaces").Materials.Single(known => known.Name == surface);
        var image = (use switch { ImageUse.Colour => material.ColourImage, ImageUse.Normals => material.NormalImage, _ => material.RoughnessImage })!;
        using var gpu = new GpuDevice(shared.Window.Gl);
        gpu.KnownState();
        var store = new ImageStore(gpu, world.Log);
        var stored = store.Find(image);

        store.Use(stored, frame: 0);
        int pieces = 0;
        // While work remains the texture must still be null, so a draw between two pieces cannot
        // pick up a partly filled one.
        for (; store.Work(waits: true); pieces++) Assert.True(stored.Texture == null || !store.HasWork, "A half-filled texture is shown.");

        Assert.True(pieces > 1);
        byte[] whole = Level(0), quarter = Level(2);
        // A normal map's blue is not read.
        int[] channels = use == ImageUse.Normals ? [0, 1, 3] : [0, 1, 2, 3];
        Assert.All(channels, channel => Assert.InRange(Of(image.Pixels, channel).Zip(Of(whole, channel), (a, b) => Math.Abs(a - b)).Average(), 0, mostMeanError));
        // Shrinking averages neighbouring pixels, so the mean hardly moves; an empty or wrongly
        // filled level 2 would shift it.
        Assert.Equal(whole.Average(value => value), quarter.Average(value => value), tolerance: 3);
        store.Delete();

        static IEnumerable<byte> Of(byte[] pixels, int channel) => pixels.Where((_, i) => i % 4 == channel);

        byte[] Level(int level)
        {
            byte[] pixels = new byte[(image.Width >> level) * (image.Height >> level) * 4];
            gpu.Edit(stored.Texture!);
            gpu.Gl.GetTexImage(TextureTarget.Texture2D, level, PixelFormat.Rgba, PixelType.UnsignedByte, pixels.AsSpan());
            // In the order in which shaders read them.
            int[] order = new int[4];
            for (int i = 0; i < 4; i++)
            {
                gpu.Gl.GetTexParameter(GLEnum.Texture2D, GLEnum.TextureSwizzleR + i, out int from);
                // Red, Green, Blue and Alpha are consecutive constants, so the difference is a
                // channel index from 0 to 3.
                order[i] = from - (int)PixelFormat.Red;
            }
            // With order[0] = 3, byte 4, the red of the second pixel, is taken from byte 7, its
            // stored alpha.
            return [.. pixels.Select((_, i) => pixels[i - i % 4 + order[i % 4]])];
        }
    }
}
