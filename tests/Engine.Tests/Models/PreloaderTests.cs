/*
 * Asks the preloader for models, machines and other work, runs frames until it is no longer busy,
 * and checks that all of it is ready and kept.
 */
namespace Halyard.Engine.Tests.Models;

public sealed class PreloaderTests
{
    [Fact]
    public void What_was_named_is_in_memory_when_the_preloader_is_done_and_stays_there()
    {
        using var test = new TestWorld();
        var world = test.World;
        world.Scenes.WaitsForPreparation = false;

        world.Preload.Models("people/hero", "vehicles/taxi", "people/hero");
        world.Preload.Machines("people/on-foot");
        bool isPainted = false;
        world.Preload.Others(() => isPainted = true);
        Assert.True(world.Preload.IsBusy);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            world.Frame(0);
            return !world.Preload.IsBusy;
        }, TimeSpan.FromMinutes(1)));

        Assert.True(isPainted);
        world.Models.Forget("vehicles/taxi");
        // The hero was named twice but is listed once, and the taxi is still there although the
        // library was told to forget it.
        Assert.Equal([world.Models.GetIfReady("people/hero")!, world.Models.GetIfReady("vehicles/taxi")!], world.Preload.Ready);
        Assert.True(world.Animation.GetClips("people/clips").Prepare().IsCompleted);
    }
}
