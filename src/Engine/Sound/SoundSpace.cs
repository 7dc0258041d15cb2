/*
 * Keeps the list of voices that sources begin and end, and once a frame moves them on, places them
 * around the listener and tells the mixer how far the other sounds should stand back. Ended voices
 * go to a pool and are handed out again, so whoever holds one must let go of it when it ends. The
 * library is loaded when it is first asked for.
 */
using System.Numerics;
using Halyard.Engine.Content;

namespace Halyard.Engine.Sound;

/// <summary>All audible sources and voices of a world, for whoever plays them. It works the same without a sound card.</summary>
public sealed class SoundSpace
{
    private readonly World world;
    private readonly Lazy<SoundLibrary> library;
    private readonly List<Voice> voices = [];
    private readonly Stack<Voice> spare = new();
    /// <summary>
    /// Counted up for each start and each jump, so that no two get the same number and none gets 0,
    /// which End writes into a voice.
    /// </summary>
    private long starts;

    internal SoundSpace(World world)
    {
        this.world = world;
        library = new(Load);
    }

    public SoundLibrary Library => library.Value;

    public Mixer Mixer => Library.Mixer;

    public IReadOnlyList<Voice> Voices => voices;

    public Ear? Ear { get; internal set; }

    public Acoustics Acoustics { get; set; } = Acoustics.Open;

    public Vector3 ListenerPosition => Listener().Position;

    internal Voice Begin(SoundSource source, SoundClip clip, float volume, bool isOnce, double position)
    {
        if (!spare.TryPop(out var voice)) voice = new();
        voice.Begin(source, clip, ++starts, world.Clock.RealNow, volume, isOnce, position);
        voices.Add(voice);
        return voice;
    }

    internal void Jump(Voice voice, double position) => voice.Jump(++starts, world.Clock.RealNow, position);

    internal void End(Voice voice)
    {
        // A voice that has already ended is no longer in the list. Pushed a second time, it would
        // later be handed to two sources at once.
        if (!voices.Remove(voice)) return;
        voice.Start = 0;
        spare.Push(voice);
    }

    internal void EndAll(SoundSource source)
    {
        // Backwards, because End removes from the list while it is walked.
        for (int i = voices.Count - 1; i >= 0; i--)
            if (voices[i].Source == source) End(voices[i]);
    }

    /// <summary>Updates all voices. Sound runs on unscaled time: it goes on in a pause, and slow motion does not change it.</summary>
    internal void Frame(double seconds)
    {
        // A world that has not used sound yet does not load the library for this. Once it is
        // loaded the mixer runs on without voices, so that fades still reach their end.
        if (voices.Count == 0 && !library.IsValueCreated) return;
        Mixer.Advance(seconds);
        var (position, rotation) = Listener();
        float covered = 0, led = 0;
        for (int i = voices.Count - 1; i >= 0; i--)
        {
            var voice = voices[i];
            if (voice.Advance(world.Clock.RealNow, seconds))
            {
                voice.Place(position, rotation);
                covered = Math.Max(covered, voice.Covers);
                led = Math.Max(led, voice.Leads);
                continue;
            }
            // The source lets go first, or it would go on steering a voice that the pool has given
            // to another. It holds no reference to clips played once.
            if (!voice.IsOnce) voice.Source.Ended();
            End(voice);
        }
        // The strongest demand counts, not the sum. Both reach the buses only with the next
        // Advance, as this frame's has already run.
        Mixer.Recede(covered);
        Mixer.MakeRoom(led);
    }

    private (Vector3 Position, Quaternion Rotation) Listener()
    {
        var transform = Ear?.Transform ?? world.Picture.MainEye?.Transform;
        return transform == null ? (Vector3.Zero, Quaternion.Identity) : (transform.ShownPosition, transform.Rotation);
    }

    /// <summary>
    /// Runs once, through the Lazy. Faults go to the log as errors, and the game goes on with the
    /// entries that were accepted.
    /// </summary>
    private SoundLibrary Load()
    {
        Faults mixing = new("content/sounds/mixing.json"), sounds = new("content/sounds/sounds.json");
        var loaded = SoundLibrary.Load(world.Content.PathOf("sounds"), mixing, sounds);
        foreach (string fault in mixing.All.Concat(sounds.All)) world.Log.Error(fault);
        return loaded;
    }
}
