using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Particles;
using Halyard.Engine.Picture;
using Halyard.Engine.Sound;

namespace Halyard.Engine.Timelines;

public enum TimelineClock
{
    Game,

    /// <summary>Advances in unscaled time, and so do its clips and effects.</summary>
    Unscaled,

    /// <summary>Advances only by <see cref="TimelinePlayer.Advance"/>; clips and effects run in unscaled time.</summary>
    Manual,
}

/// <summary>
/// Plays a <see cref="Timelines.Timeline"/> relative to its object. Camera, models, sounds and effects that the timeline brings along exist only
/// while it plays. Whoever lets it use a camera disables the game's own meanwhile.
/// </summary>
public sealed class TimelinePlayer : Component
{
    private readonly Dictionary<string, SceneObject> cast = [];
    /// <summary>Seconds in which the sounds of a film fade out at its end.</summary>
    private const float FadeSeconds = 0.9f;

    private readonly List<(ParticleSystem Effect, float Until)> runningEffects = [];
    private readonly List<(SoundSource Source, float Volume)> heard = [];
    private Performer?[] performers = [];
    private SceneObject? set;
    private int nextCue;

    public required Timeline Timeline { get; init; }

    public TimelineClock Runs { get; set; }

    /// <summary>Layers on which people stand, wherever the stage is uneven. Without any they stand on its plane.</summary>
    public LayerMask Ground { get; init; }

    public bool IsPlaying => set != null;

    /// <summary>Playback time in seconds, within the present loop.</summary>
    public float Time { get; private set; }

    /// <summary>The timeline's camera while it plays, if it has one.</summary>
    public Eye? Eye { get; private set; }

    /// <summary>Pauses the timeline and its actors, and disables its camera.</summary>
    public bool IsHeld
    {
        get;
        set
        {
            field = value;
            Eye?.IsEnabled = !value;
            foreach (var performer in performers) performer?.Animator?.IsEnabled = !value;
        }
    }

    /// <summary>Raised once for each <see cref="Play"/>: at the end, on <see cref="Stop"/>, or when the object is disabled.</summary>
    public event Action? Stopped;

    /// <summary>Raised for a named event of the timeline.</summary>
    public event Action<string>? Marked;

    /// <summary>Casts an object of the game in a role from the next <see cref="Play"/> on; null removes it. It keeps its parent.</summary>
    public void Cast(string role, SceneObject? thing)
    {
        if (Timeline.FindRole(role) < 0) throw new ArgumentException($"The timeline \"{Timeline.Name}\" has no role \"{role}\".", nameof(role));
        if (thing == null) cast.Remove(role);
        else cast[role] = thing;
    }

    /// <summary>Plays from the beginning. The first frame is shown at once.</summary>
    public void Play()
    {
        Stop();
        set = Object.AddChild("Set");
        performers = Array.ConvertAll(Timeline.Roles, Engage);
        if (Timeline.Camera != null) Eye = set.AddChild("Camera").Add(new Eye());
        (Time, nextCue, IsHeld) = (0, 0, false);
        Advance(0);
    }

    /// <summary>Stops where it is; events that have not been reached never happen.</summary>
    public void Stop()
    {
        if (set == null) return;
        foreach (var performer in performers) performer?.Leave();
        foreach (var (effect, _) in runningEffects) effect.Object.Destroy();
        runningEffects.Clear();
        heard.Clear();
        set.IsActive = false;
        set.Destroy();
        (set, Eye, performers) = (null, null, []);
        Stopped?.Invoke();
    }

    /// <summary>Stops, and leaves the models that the timeline has brought along where they are. They belong to the caller from then on.</summary>
    public SceneObject[] StopAndLeave(SceneObject? newParent)
    {
        SceneObject[] things = [.. set?.Children.Where(static thing => thing.Find<ModelRenderer>() != null) ?? []];
        performers = Array.FindAll(performers, performer => performer != null && !things.Contains(performer.Object));
        foreach (var thing in things) thing.SetParent(newParent);
        Stop();
        return things;
    }

    /// <summary>Lists the positions of the faces of all people who are on the stage.</summary>
    public void GetFaces(List<Vector3> faces)
    {
        faces.Clear();
        foreach (var performer in performers)
            if (performer is { Object: { IsAlive: true, IsActiveInTree: true }, Animator.Life: not null }) faces.Add(performer.Head());
    }

    public void Advance(float seconds)
    {
        if (!IsPlaying || IsHeld) return;
        Time += seconds;
        while (Timeline.Loops && Time >= Timeline.Seconds)
        {
            PassCues();
            if (!IsPlaying) return;
            foreach (var (effect, _) in runningEffects) effect.Stop();
            (Time, nextCue) = (Time - Timeline.Seconds, 0);
        }
        Time = Math.Min(Time, Timeline.Seconds);
        Show();
        PassCues();
        if (Time >= Timeline.Seconds) Stop();
    }

    protected override void OnFrame()
    {
        if (Runs != TimelineClock.Manual) Advance(Runs == TimelineClock.Game ? Clock.Delta : Clock.UnscaledDelta);
    }

    protected override void OnDisable() => Stop();

    private Performer? Engage(Role role)
    {
        if (!cast.TryGetValue(role.Name, out var thing) || !thing.IsAlive)
        {
            if (role.Model == null) return null;
            thing = set!.AddChild(role.Name);
            thing.Add(new ModelRenderer { Model = World.Models.Get(role.Model) });
        }
        return new(role, thing, Runs != TimelineClock.Game);
    }

    private Performer? PerformerOf(int role) => role >= 0 && performers[role] is { Object.IsAlive: true } performer ? performer : null;

    private void Show()
    {
        // Whoever moves along shares the height of his leader, who is therefore shown first.
        ShowRoles(areLeaders: true);
        ShowRoles(areLeaders: false);
        for (int i = runningEffects.Count - 1; i >= 0; i--)
        {
            var (effect, until) = runningEffects[i];
            if (Time >= until) effect.Stop();
            if (effect.IsShowing) continue;
            effect.Object.Destroy();
            runningEffects.RemoveAt(i);
        }
        if (Timeline.Camera is not { } camera) return;
        if (!Timeline.Loops)
            foreach (var (source, volume) in heard) source.Volume = volume * Math.Min(1, (Timeline.Seconds - Time) / FadeSeconds);
        Vector3 place = camera.Place.At(Time), lens = camera.Lens.At(Time);
        Eye!.Transform.LocalPosition = place;
        Eye.Transform.LocalRotation = Rotations.Look(camera.Look.At(Time) - place) * Rotations.About(Vector3.UnitZ, lens.Y);
        Eye.FieldOfView = lens.X;
        // The same for a whole shot: a tree that vanished as the camera comes near would catch the eye.
        var (from, to) = camera.Place.PieceAt(Time);
        Eye.KeepsFree = new(Transform.ToWorld(from), Transform.ToWorld(to), Radius: 1);
    }

    private void ShowRoles(bool areLeaders)
    {
        for (int i = 0; i < performers.Length; i++)
            if (Timeline.Roles[i] is var role && role.MovesWith < 0 == areLeaders)
                PerformerOf(i)?.Show(Time, Transform, Ground, PerformerOf(role.MovesWith), PerformerOf(role.LooksAt));
    }

    private void PassCues()
    {
        // Whoever hears a mark may stop the timeline.
        while (IsPlaying && nextCue < Timeline.Cues.Length && Timeline.Cues[nextCue].At <= Time)
        {
            var next = Timeline.Cues[nextCue++];
            var performer = PerformerOf(next.Role);
            if (next.Role >= 0 && performer == null) continue;
            switch (next)
            {
                case ClipCue cue: performer!.Act(cue); break;
                case SoundCue cue: Sound(cue, performer); break;
                case EffectCue cue: Emit(cue, performer); break;
                case MarkCue cue: Marked?.Invoke(cue.Name); break;
            }
        }
    }

    private void Sound(SoundCue cue, Performer? performer)
    {
        // One source for each cue, which a loop uses again.
        string name = $"Cue {nextCue}";
        var source = (set!.FindNamed(name) ?? set.AddChild(name)) is var place && place.Find<SoundSource>() is { } known ? known : place.Add(new SoundSource());
        source.Use(cue.Sound.Category);
        if (Eye != null) source.SpatialBlend = 0;
        if (performer != null) source.Transform.Position = performer.Object.Transform.Position;
        (source.Clip, source.Volume, source.Loops) = (cue.Sound.Draw(World.RandomFor(nameof(Timelines))), cue.Volume, cue.Sound.Loops);
        if (!Timeline.Loops) heard.Add((source, cue.Volume));
        source.Play();
    }

    private void Emit(EffectCue cue, Performer? performer)
    {
        var parent = cue.Bone != null && performer?.Animator is { } animator ? animator.GetBone(cue.Bone) : performer?.Object ?? set!;
        var effect = parent.AddChild("Effect").Add(new ParticleSystem { Plan = cue.Plan, Scale = cue.Scale, IsUnscaled = Runs != TimelineClock.Game });
        (effect.Transform.LocalPosition, effect.Transform.LocalEuler) = (cue.Place, cue.Turn);
        if (cue.Seconds > 0) effect.Play();
        else effect.Emit();
        runningEffects.Add((effect, cue.Seconds > 0 ? cue.At + cue.Seconds : float.PositiveInfinity));
    }
}
