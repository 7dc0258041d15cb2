using System.Runtime.InteropServices;
using Halyard.Engine;

namespace Halyard.Desktop;

/// <summary>
/// Triggers garbage collections. By itself the runtime collects large arrays only when the heap has doubled, and seldom gives memory back; a streamed
/// city would so take twice what it needs.
/// </summary>
internal sealed unsafe class MemoryKeeper(World world)
{
    /// <summary>
    /// Bytes allocated on all threads between two background collections: about twenty tiles of the city. Each stops the game briefly.
    /// </summary>
    private const long BetweenCollections = 256L << 20;

    /// <summary>The same behind a loading screen, where a whole city is built and most of what that takes is soon garbage.</summary>
    private const long BetweenCoveredCollections = 96L << 20;

    private long allocatedAtCollection = GC.GetTotalAllocatedBytes();
    private bool wasWaiting;
    private int scenes;

    /// <summary>Called once a frame, before it is drawn.</summary>
    public void Follow()
    {
        // The loading screen stops time until all is there. What it still hides after that warms up what the collection has cooled down.
        bool isCovered = world.Picture.IsCovered, isWaiting = isCovered && (world.Clock.Scale == 0 || world.Scenes.WaitsForPreparation);
        bool hasLeft = isCovered && world.Scenes.All.Count < scenes, hasArrived = wasWaiting && !isWaiting;
        (wasWaiting, scenes) = (isWaiting, world.Scenes.All.Count);
        long allocated = GC.GetTotalAllocatedBytes(), most = isCovered ? BetweenCoveredCollections : BetweenCollections;
        if (hasArrived) GiveBack();
        else if (hasLeft || allocated - allocatedAtCollection > most) GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        else return;
        allocatedAtCollection = allocated;
    }

    /// <summary>
    /// Collects and compacts everything. That stops the game for a tenth of a second, while the window still shows the loading screen.
    /// </summary>
    public static void GiveBack()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // The GNU allocator keeps what the graphics driver has freed, unless it is asked.
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out nint trim)) ((delegate* unmanaged<nuint, int>)trim)(0);
    }
}
