using System.Diagnostics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Things;

namespace Halyard.Desktop.Rendering;

/// <summary>Ways in which a scene uses the shaders of a material.</summary>
internal enum Rehearsed { Shadows, Reflections, Portraits, Day, Dusk, Night, Water }

/// <summary>
/// Uses every shader behind the loading screen as the coming scene will, with each kind of material and texture: many drivers compile a shader only when it is
/// first used, and that held up the first pictures of a scene for seconds. What has been used once takes no time again.
/// </summary>
internal sealed class Rehearsal(GpuDevice gpu, StandIns standIns, EyePicture eye)
{
    /// <summary>Least and most milliseconds of a frame; in between it takes as long as the rest of the frame, so that the loading screen still moves.</summary>
    private const double Least = 16, Most = 150;

    private const Rehearsed Last = Rehearsed.Water;

    private Rehearsed next = Last + 1;
    private long endedAt;
    private int taken;
    private Shape? shape;

    /// <summary>The first draw call of the present view that was not made yet.</summary>
    private int due;

    /// <summary>Whether there is more to do, so that the loading screen has to stay.</summary>
    public bool IsDue => next <= Last || standIns.HasWork;

    /// <summary>Whether no view was drawn before, as far as the shaders know.</summary>
    public bool IsFirst => taken == 1;

    /// <summary>Goes on until the time of a frame is over.</summary>
    /// <param name="draw">Draws a view in one of those ways.</param>
    public void Play(long frame, Action<EyePicture, Rehearsed> draw)
    {
        long start = Stopwatch.GetTimestamp();
        double time = Math.Clamp(Stopwatch.GetElapsedTime(endedAt, start).TotalMilliseconds, Least, Most);
        while (time - Stopwatch.GetElapsedTime(start).TotalMilliseconds is > 0 and var left)
        {
            if (next > Last)
            {
                if (!TakeNext(frame)) break;
                taken++;
            }
            if (shape != null) Show(shape, next);
            gpu.BeginPart(due, left);
            draw(eye, next);
            due = gpu.EndPart();
            if (due > 0) break;
            next = shape != null ? next + 1 : Last + 1;
        }
        endedAt = Stopwatch.GetTimestamp();
    }

    /// <summary>Begins anew with other shaders.</summary>
    public void Forget()
    {
        standIns.Forget();
        eye.Clear();
        (next, taken, shape, due) = (Last + 1, 0, null, 0);
    }

    private bool TakeNext(long frame)
    {
        eye.Clear();
        (shape, next) = (standIns.NextShape(frame), default);
        if (shape != null) return true;
        // Particles neither cast shadows nor are they mirrored, and all hours light them alike.
        eye.Overlays.Rehearsed = standIns.NextPicture(frame);
        next = eye.Overlays.Rehearsed != null ? Rehearsed.Day : Last + 1;
        return next <= Last;
    }

    private void Show(Shape shape, Rehearsed way)
    {
        var whole = new Batch(shape, 0, 1, IsOdd: false) { IsOccluder = true };
        if (way == Rehearsed.Shadows) eye.View.Take(whole);
        // Neither what lives nor what fades is mirrored.
        else if (way == Rehearsed.Reflections) eye.View.Take(shape.IsRigid ? [whole] : []);
        // Cameras that draw for the interface look at people.
        else if (way == Rehearsed.Portraits) eye.View.Take(shape.IsRigid ? [] : [whole]);
        else eye.View.Take(whole, new(shape, 0, 1, IsOdd: true));
    }
}
