using Halyard.Engine;
using Halyard.Engine.Interface;
using SkiaSharp;

namespace Halyard.Desktop.Interface;

/// <summary>Draws a world's interface with Skia. Each canvas is recorded when it has changed and only played back while it has not.</summary>
internal sealed class InterfacePainter : IDisposable
{
    private sealed class Recording(Canvas canvas)
    {
        public Canvas Canvas { get; } = canvas;
        public int Version { get; set; } = -1;
        public RecordedPicture Picture { get; set; }
    }

    private readonly World world;
    private readonly InterfaceSpace space;
    private readonly Lettering lettering;
    private readonly IconBook icons;
    private readonly List<Recording> recordings = [];
    private readonly SKPictureRecorder recorder = new();
    private bool isCovered;

    public InterfacePainter(World world)
    {
        (this.world, space) = (world, world.Interface);
        lettering = new(world.Content.PathOf("interface/Signal.ttf"));
        icons = new(world.Content.PathOf("interface/icons.txt"), name => world.Content.PathOf($"pictures/{name}.png"));
        Paper = new(lettering, icons);
        space.Letters = lettering;
        space.DisturbAll();
    }

    public SkiaPaper Paper { get; }
    public Lettering Lettering => lettering;

    /// <summary>Incremented whenever a canvas looks different.</summary>
    public int Version { get; private set; }

    /// <summary>Records the changed canvases, without calls to the graphics driver.</summary>
    public void Prepare()
    {
        lettering.SetLanguage(space.Language, space.ReadsRightToLeft);
        // A world that is stepped must look the same at the same step.
        Paper.Waits = world.Scenes.WaitsForPreparation;
        if (isCovered != world.Picture.IsCovered) (isCovered, Version) = (!isCovered, Version + 1);
        for (int i = recordings.Count - 1; i >= 0; i--)
        {
            if (recordings[i].Canvas.IsRunning) continue;
            recordings[i].Picture.Free();
            recordings.RemoveAt(i);
            Version++;
        }
        for (int i = 0; i < space.Canvases.Count; i++) Record(Find(space.Canvases[i], i));
    }

    public void Draw(SKCanvas target)
    {
        // The loading screen shows the sky, so it would not hide the displays of the scene that is arriving behind it.
        foreach (var recording in recordings)
            if (!isCovered || recording.Canvas.Object.Scene == world.Scenes.Kept) recording.Picture.DrawOn(target);
    }

    public void Dispose()
    {
        foreach (var recording in recordings) recording.Picture.Free();
        recorder.Dispose();
        Paper.Dispose();
        icons.Dispose();
        lettering.Dispose();
    }

    /// <summary>The recording of a canvas, moved to its place in the drawing order.</summary>
    private Recording Find(Canvas canvas, int place)
    {
        int index = place;
        while (index < recordings.Count && recordings[index].Canvas != canvas) index++;
        if (index == place && index < recordings.Count) return recordings[index];
        var recording = index < recordings.Count ? recordings[index] : new(canvas);
        if (index < recordings.Count) recordings.RemoveAt(index);
        recordings.Insert(place, recording);
        return recording;
    }

    private void Record(Recording recording)
    {
        if (recording.Version == recording.Canvas.PaintVersion) return;
        recording.Version = recording.Canvas.PaintVersion;
        recording.Picture.Free();
        recording.Picture = default;
        Paper.Paint(recording.Canvas, recorder.BeginRecording(SKRect.Create(space.Pixels.X, space.Pixels.Y)));
        recording.Picture = RecordedPicture.End(recorder);
        if (Paper.IsUnfinished) recording.Version = -1;
        Version++;
    }
}
