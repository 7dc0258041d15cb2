using Halyard.Engine.Animation;
using Halyard.Engine.Content;
using Halyard.Engine.Development;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Logging;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Navigation;
using Halyard.Engine.Objects;
using Halyard.Engine.Particles;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Preferences;
using Halyard.Engine.Routines;
using Halyard.Engine.Scenes;
using Halyard.Engine.Sound;
using Halyard.Engine.Time;
using Halyard.Engine.Timelines;

namespace Halyard.Engine;

/// <summary>
/// A whole running game without window or sound card. Its owner decides how time passes: the program by the real clock, a test as fast as it can.
/// Many worlds can exist side by side, each on one thread at a time.
/// </summary>
public sealed class World : IDisposable
{
    /// <summary>The random seed of tests and scripts that name none.</summary>
    public const int UsualSeed = 1;

    [ThreadStatic] private static World? running;

    private readonly Dictionary<Type, object> companions = [];
    private readonly Dictionary<string, RandomSource> streams = [];
    private readonly Action listen, readInput;
    private int lastId;

    /// <param name="log">Takes what the world has to tell.</param>
    /// <param name="content">Where models and other authored files lie; else they are looked for beside the program.</param>
    /// <param name="preferences">The file of what outlives the program; without one it is forgotten.</param>
    /// <param name="seed">All chance of this world follows from it.</param>
    public World(Log? log = null, ContentFolder? content = null, string? preferences = null, int seed = UsualSeed)
    {
        Seed = seed;
        Random = new(seed);
        Calendar = new(Clock);
        Log = log ?? new();
        Preferences = new(preferences, Log);
        Content = content ?? ContentFolder.Find();
        Models = new(Content, Log);
        Effects = new(Content, Log);
        Timelines = new(this);
        Failures = new(Clock, Log);
        Interlude = new(Picture);
        Lifecycle = new(Failures, Interlude);
        Routines = new(Clock, Failures);
        Scenes = new(this);
        Physics = new(this);
        Animation = new(this);
        Preload = new(this);
        Interface = new(this);
        (readInput, listen) = (Input.BeginFrame, Interface.Listen);
        Sound = new(this);
        Actions = new(this);
        Report = new(Log);
        WorldReport.AddTo(this);
        Commands.Add(new PictureCommand(Picture));
        Commands.Add(new DateCommand(Calendar));
        Commands.Add(new SoundCommand(this));
    }

    /// <summary>The world whose code runs on this thread right now, if any.</summary>
    public static World? Running => running;

    public Log Log { get; }
    public ContentFolder Content { get; }

    /// <summary>Saved settings and progress, written to the disk whenever the program loses the focus or quits.</summary>
    public PreferenceStore Preferences { get; }

    public Clock Clock { get; } = new();
    public InputState Input { get; } = new();
    public Calendar Calendar { get; }
    public int Seed { get; }

    /// <summary>Random numbers for gameplay. What draws them by the frame, or only for eye and ear, takes <see cref="RandomFor"/>.</summary>
    public RandomSource Random { get; }

    public Layers Layers { get; } = new();
    public ModelLibrary Models { get; }
    public Preloader Preload { get; }
    public EffectLibrary Effects { get; }
    public TimelineLibrary Timelines { get; }
    public SceneCollection Scenes { get; }
    public PhysicsSpace Physics { get; }
    public NavigationSpace Navigation { get; } = new();
    public AnimationSystem Animation { get; }
    public PictureSpace Picture { get; } = new();

    /// <summary>Keeps the loading screen moving during long work.</summary>
    public Interlude Interlude { get; }

    public InterfaceSpace Interface { get; }
    public SoundSpace Sound { get; }

    /// <summary>The state of the game by name.</summary>
    public Report Report { get; }

    /// <summary>Cheats and other developer's commands.</summary>
    public CommandList Commands { get; } = new();

    /// <summary>Actions of play scripts that take many frames and use the player's own controls.</summary>
    public ScriptActions Actions { get; }

    /// <summary>Costs of the last frames.</summary>
    public FrameTimes Times { get; } = new();

    /// <summary>Whether something in the game asks the program to end.</summary>
    public bool IsQuitting { get; private set; }

    /// <summary>Raised right before a component starts. A listener that disables it keeps it from starting.</summary>
    public event Action<Component> ComponentStarting
    {
        add => Lifecycle.Starting += value;
        remove => Lifecycle.Starting -= value;
    }

    /// <summary>Exceptions that ended a callback and nothing else.</summary>
    public Failures Failures { get; }

    internal Lifecycle Lifecycle { get; }
    internal RoutineRunner Routines { get; }

    /// <summary>Runs one frame. This is the order in which everything happens.</summary>
    public void Frame(double seconds)
    {
        using var _ = Enter();
        Times.BeginFrame();
        Interlude.BeginFrame();
        Clock.BeginFrame(seconds);
        Failures.TakeOverFromWorkers();
        Failures.Guard(readInput, "The input's commands failed.");
        Scenes.Work();
        Preload.Frame();
        Lifecycle.RunStarts();
        Failures.Guard(listen, "The interface failed to answer.");
        Times.BeginSteps();
        while (Clock.BeginStep())
        {
            Step();
            // The first steps of a scene, in which its streets fill, are due all at once.
            Interlude.Offer();
        }
        Clock.EndSteps();
        Times.EndSteps();

        Lifecycle.RunStarts();
        Lifecycle.RunFrames();
        Routines.AfterFrame();
        // The first frame of a scene also poses its people and sets out its props.
        Interlude.Offer();

        Navigation.Frame(Clock.UnscaledNow, Scenes.WaitsForPreparation);
        Physics.ShowBetweenSteps(Clock.BetweenSteps);
        Animation.Frame();
        Lifecycle.RunStarts();
        Interlude.Offer();
        Lifecycle.RunLateFrames();
        Interface.Arrange();
        Sound.Frame(seconds);

        Routines.AtEndOfFrame();
        Lifecycle.EmptyGraves();
        Input.EndFrame();
        Times.EndLogic();
    }

    /// <summary>Runs frames of equal length for some seconds of game time: an hour takes seconds.</summary>
    public void Run(double seconds, double framesPerSecond = 50)
    {
        long frames = (long)Math.Round(seconds * framesPerSecond);
        for (long i = 0; i < frames; i++) Frame(1 / framesPerSecond);
    }

    /// <summary>Builds objects whose callbacks come only when all of them exist.</summary>
    public void Build(Action build)
    {
        using var _ = Enter();
        Lifecycle.Build(build);
    }

    /// <summary>The single instance of a class in this world, created on first use: for services that can't be passed around.</summary>
    public T Companion<T>() where T : class, new()
    {
        if (companions.TryGetValue(typeof(T), out object? known)) return (T)known;
        var made = new T();
        companions.Add(typeof(T), made);
        return made;
    }

    /// <summary>A random stream of one subject, derived from the seed. What others draw does not change it.</summary>
    public RandomSource RandomFor(string subject)
    {
        if (!streams.TryGetValue(subject, out var stream)) streams[subject] = stream = RandomSource.Derive(Seed, subject);
        return stream;
    }

    /// <summary>Makes this the thread's running world until the result is disposed. Frames and builds do so by themselves.</summary>
    public Visit Enter() => new(this);

    /// <summary>Notifies all components that the program lost or regained the focus.</summary>
    public void Suspend(bool suspended)
    {
        using var _ = Enter();
        Lifecycle.TellSuspended(suspended);
        // The picture goes on while the player looks elsewhere, so it doesn't wait for the disk.
        if (suspended) Task.Run(Preferences.Flush);
    }

    public void Quit()
    {
        if (IsQuitting) return;
        IsQuitting = true;
        using var _ = Enter();
        Lifecycle.TellQuit();
        Preferences.Flush();
    }

    public void Dispose()
    {
        using (Enter())
        {
            Scenes.UnloadAll();
            while (Scenes.Kept.Roots.Count > 0) Lifecycle.DestroyNow(Scenes.Kept.Roots[^1]);
        }
        Physics.Dispose();
    }

    internal int NextId() => ++lastId;

    private void Step()
    {
        Lifecycle.RunStarts();
        Physics.BeginStep();
        Lifecycle.RunSteps();
        Animation.Step();
        Physics.Simulate();
        Physics.TellContacts();
        Clock.EndStep();
    }

    /// <summary>A scope in which a world is the running one; at its end the thread returns to the one before.</summary>
    public readonly struct Visit : IDisposable
    {
        private readonly World? before;

        internal Visit(World world)
        {
            before = running;
            running = world;
        }

        public void Dispose() => running = before;
    }
}
