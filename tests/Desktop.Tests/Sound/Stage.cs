using Halyard.Desktop.Sound;
using Halyard.Engine;
using Halyard.Engine.Sound;

namespace Halyard.Desktop.Tests.Sound;

/// <summary>A world whose sound is mixed into memory, frame by frame.</summary>
internal sealed class Stage : IDisposable
{
    private const int SamplesInFrame = SoundClip.Rate / 50;

    private readonly SoundPlayer player;
    private readonly SoundDevice device = SoundDevice.OpenInMemory();

    public Stage() => player = new(World.Sound, device, World.Log);

    public World World { get; } = new();

    public int ExpectedErrors { get; init; }

    public SoundSource Add(string sound)
    {
        var set = World.Sound.Library.Find(sound)!;
        var source = World.Scenes.Kept.AddObject(sound).Add(new SoundSource()).Use(set.Category);
        source.Clip = set.Clips[0];
        source.Loops = set.Loops;
        return source;
    }

    /// <summary>Left and right in turn.</summary>
    public float[] Listen(double seconds)
    {
        float[] heard = new float[(int)(seconds * 50) * SamplesInFrame * 2];
        for (int at = 0; at < heard.Length; at += SamplesInFrame * 2)
        {
            Frame();
            device.Render(heard.AsSpan(at, SamplesInFrame * 2));
            player.CatchUp();
        }
        return heard;
    }

    public void Frame()
    {
        World.Frame(0.02);
        player.Update(0.02);
    }

    /// <summary>Files are decoded on workers, so the first tone comes when they are done.</summary>
    public void WaitForSound()
    {
        for (int i = 0; i < 2000; i++)
        {
            if (Listen(0.02).Any(sample => sample != 0)) return;
            Thread.Sleep(2);
        }
        Assert.Fail("Nothing was heard.");
    }

    /// <summary>Mean loudness of one side.</summary>
    public static double Level(float[] heard, int side)
    {
        double sum = 0;
        for (int i = side; i < heard.Length; i += 2) sum += heard[i] * heard[i];
        return Math.Sqrt(sum / (heard.Length / 2));
    }

    /// <summary>The largest step from one sample of a side to the next: a click stands out by it.</summary>
    public static float Steepest(float[] heard, int side)
    {
        float steepest = 0;
        for (int i = side + 2; i < heard.Length; i += 2) steepest = Math.Max(steepest, Math.Abs(heard[i] - heard[i - 2]));
        return steepest;
    }

    public void Dispose()
    {
        player.Dispose();
        World.Dispose();
        Assert.Equal(ExpectedErrors, World.Log.Errors);
    }
}
