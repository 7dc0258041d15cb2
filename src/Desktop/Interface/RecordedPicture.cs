using System.Runtime.InteropServices;
using SkiaSharp;

namespace Halyard.Desktop.Interface;

/// <summary>
/// What was painted on a canvas, for playing it back. PERF: the displays change in every frame, and an <see cref="SKPicture"/> for each would be the most
/// garbage of a quiet one.
/// </summary>
internal readonly partial struct RecordedPicture
{
    private const string Library = "libSkiaSharp";

    private readonly nint handle;

    private RecordedPicture(nint handle) => this.handle = handle;

    /// <summary>Ends a recording. Whoever gets the picture frees it.</summary>
    public static RecordedPicture End(SKPictureRecorder recorder) => new(EndRecording(recorder.Handle));

    public void DrawOn(SKCanvas target)
    {
        if (handle != 0) DrawPicture(target.Handle, handle, 0, 0);
    }

    public void Free()
    {
        if (handle != 0) Release(handle);
    }

    [LibraryImport(Library, EntryPoint = "sk_picture_recorder_end_recording")]
    private static partial nint EndRecording(nint recorder);

    [LibraryImport(Library, EntryPoint = "sk_canvas_draw_picture")]
    private static partial void DrawPicture(nint canvas, nint picture, nint matrix, nint paint);

    [LibraryImport(Library, EntryPoint = "sk_picture_unref")]
    private static partial void Release(nint picture);
}
