using System.Diagnostics;
using System.Runtime.InteropServices;
using Halyard.Engine;
using Halyard.Engine.Physics;

namespace Halyard.Desktop;

/// <summary>
/// Triggers garbage collections. By itself the runtime collects large arrays only when the heap has doubled, and seldom gives memory back; a streamed
/// city would so take twice what it needs.
/// </summary>
internal sealed unsafe class MemoryKeeper
{
    /// <summary>
    /// Bytes by which the heap grows in play before it is collected in the background, which stops the game twice for a moment. What dies young needs
    /// no such collection and does not count; the large arrays of new tiles do.
    /// </summary>
    private const long MostGrowth = 72L << 20;

    /// <summary>The same where the processor draws: memory is scarcer, as it also holds what would lie on a graphics card, and frames are long in any case.</summary>
    private const long MostGrowthWithoutCard = 48L << 20;

    /// <summary>
    /// Seconds of play after which the heap is collected in the background however little it has grown. The runtime lets the thread that does so go after twenty idle
    /// seconds. A collection that has to start a new one now and then fails to, and then stops the game for a tenth of a second and more.
    /// </summary>
    private const double MostIdleSeconds = 17;

    /// <summary>
    /// Bytes allocated on all threads between two collections behind a loading screen, where a whole city is built. They stop nobody there and keep
    /// the peak low.
    /// </summary>
    private const long BetweenCoveredCollections = 80L << 20;

    /// <summary>
    /// Seconds of play after which the allocator gives back what is free in it, where the processor draws. The driver's memory is then ours, and within a minute it frees
    /// a hundred megabytes here and there. Threads that want memory wait some milliseconds meanwhile, which is little in frames that take as long as those.
    /// </summary>
    private const double BetweenTrims = 10;

    /// <summary>
    /// The same behind a loading screen and for some seconds after it, where the driver compiles most of its shaders and leaves more free memory than ever after.
    /// </summary>
    private const double BetweenFirstTrims = 1, FirstSeconds = 15;

    /// <summary>
    /// The GNU allocator's M_MMAP_THRESHOLD: from this size on each piece is a mapping of its own, which goes back to the system when it is freed.
    /// </summary>
    private const int MappingThreshold = -3;

    /// <summary>Its M_TRIM_THRESHOLD: the free memory at the end of the heap from which on that goes back, too.</summary>
    private const int TrimThreshold = -1;

    /// <summary>Its M_ARENA_MAX: the number of heaps from which on threads share those that there are.</summary>
    private const int MostHeaps = -8;

    private readonly World world;
    private long allocatedAtCollection = GC.GetTotalAllocatedBytes();

    /// <summary>The smallest heap since the last collection began: what that has left, once it has ended.</summary>
    private long least = long.MaxValue;

    /// <summary>By the clock on the wall: where pictures take long, the game's own is slower than the driver that fills the memory.</summary>
    private long trimmedAt, coveredAt, collectedAt = Stopwatch.GetTimestamp();
    private bool wasWaiting;

    /// <summary>Whether a scene has arrived of which there was no picture yet.</summary>
    private bool isUnseen;
    private int scenes;

    public MemoryKeeper(World world)
    {
        this.world = world;
        // A scene is entered within one frame, in which hundreds of megabytes are allocated.
        world.Interlude.Moving += _ => CollectIfDue();
        GiveBackFreed(true);
    }

    /// <summary>Called once a frame, before it is drawn.</summary>
    public void Follow()
    {
        // The loading screen stops time until all is there.
        bool isCovered = world.Picture.IsCovered, isWaiting = isCovered && (world.Clock.Scale == 0 || world.Scenes.WaitsForPreparation);
        bool hasLeft = isCovered && world.Scenes.All.Count < scenes, hasArrived = wasWaiting && !isWaiting;
        if (isWaiting != wasWaiting) GiveBackFreed(isWaiting);
        (wasWaiting, scenes) = (isWaiting, world.Scenes.All.Count);
        isUnseen |= hasArrived;
        if (isUnseen && !isCovered)
        {
            isUnseen = false;
            if (world.Picture.IsDrawnByProcessor) GiveBack();
            else AgeYoung();
        }
        else if (hasLeft || hasArrived) Collect();
        else CollectIfDue();
        if (isCovered) coveredAt = Stopwatch.GetTimestamp();
        double pause = SecondsSince(coveredAt) < FirstSeconds ? BetweenFirstTrims : BetweenTrims;
        if (!world.Picture.IsDrawnByProcessor || SecondsSince(trimmedAt) < pause) return;
        trimmedAt = Stopwatch.GetTimestamp();
        Task.Run(TrimAllocator);
    }

    /// <summary>
    /// Keeps the GNU allocator from making more heaps. By itself it makes several for each core, and what is free in one is no use to a thread of another: after some
    /// play and a second arrival that took tens of megabytes more. Called first of all, since threads that run already have heaps of their own.
    /// </summary>
    public static void ShareHeap() => Set(MostHeaps, 1);

    /// <summary>
    /// Collects and compacts everything. That stops all threads for a tenth of a second, so it is only for the time between two games, and before the first picture of
    /// a scene where the processor draws, which takes it longer still.
    /// </summary>
    public static void GiveBack()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        Task.Run(TrimAllocator);
    }

    /// <summary>
    /// Moves all young objects to the oldest generation, which takes two collections. Called before the first picture of a scene: what an arrival leaves among the young
    /// would be copied in the first seconds of play, while all threads stand.
    /// </summary>
    private static void AgeYoung()
    {
        for (int age = 0; age < GC.MaxGeneration; age++) GC.Collect(GC.MaxGeneration - 1, GCCollectionMode.Forced, blocking: true);
    }

    private static double SecondsSince(long moment) => Stopwatch.GetElapsedTime(moment).TotalSeconds;

    /// <summary>The GNU allocator keeps what the graphics driver has freed, unless it is asked.</summary>
    private static void TrimAllocator()
    {
        if (Export("malloc_trim") is var trim and not 0) ((delegate* unmanaged<nuint, int>)trim)(0);
    }

    /// <summary>
    /// Chooses whether freed pieces of some megabytes go back to the system, as while a city is loaded, or are used again: fresh memory costs a hundred times as
    /// much, and while the city streams a driver asks for some in every second. By itself the allocator would keep all up to the largest piece that was ever freed.
    /// </summary>
    private static void GiveBackFreed(bool gives)
    {
        Set(MappingThreshold, gives ? 1 << 20 : 8 << 20);
        Set(TrimThreshold, gives ? 1 << 17 : 32 << 20);
    }

    /// <summary>Sets a parameter of the GNU allocator, where there is one.</summary>
    private static void Set(int parameter, int value)
    {
        if (Export("mallopt") is var set and not 0) ((delegate* unmanaged<int, int, int>)set)(parameter, value);
    }

    /// <summary>A function of the system's C library; 0 where it has none of that name.</summary>
    private static nint Export(string name) => NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), name, out nint function) ? function : 0;

    private void CollectIfDue()
    {
        long size = GC.GetTotalMemory(forceFullCollection: false);
        least = Math.Min(least, size);
        bool isDue = world.Picture.IsCovered
            ? GC.GetTotalAllocatedBytes() - allocatedAtCollection > BetweenCoveredCollections
            : size - least > (world.Picture.IsDrawnByProcessor ? MostGrowthWithoutCard : MostGrowth) || SecondsSince(collectedAt) > MostIdleSeconds;
        if (isDue) Collect(trims: world.Picture.IsCovered);
    }

    /// <param name="trims">
    /// Whether the allocator then gives back what is free in it, as while a city is built. Each thread that needs memory waits meanwhile: once a city has been left,
    /// the loading screen would stand for a fifth of a second.
    /// </param>
    private void Collect(bool trims = false)
    {
        if (world.Picture.IsCovered) SolidMesh.FreeSpareMemory();
        (allocatedAtCollection, least, collectedAt)
            = (GC.GetTotalAllocatedBytes(), GC.GetTotalMemory(forceFullCollection: false), Stopwatch.GetTimestamp());
        // On a worker: whoever starts a background collection waits for one that a worker has begun, and does its first part himself.
        Task.Run(() =>
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            if (trims) TrimAllocator();
        });
    }
}
