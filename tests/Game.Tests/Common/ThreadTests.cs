/*
 * Checks what becomes of background work when its scene is replaced. A first job is held in the
 * middle by two signals while more jobs queue up behind it and the scene is loaded anew. Results
 * come back through the main-thread executor, which works in World.Frame, so the list done is
 * filled on the test's thread and needs no lock.
 */
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Threads;

namespace Halyard.Game.Tests.Common;

public class ThreadTests
{
    [Fact]
    public void Slow_work_of_a_scene_ends_with_it_and_that_of_the_game_goes_on()
    {
        using var test = new TestWorld();
        test.World.Scenes.Register(new("Global", scene =>
        {
            scene.AddObject("Context").Add<GlobalContext>();
            var threads = scene.AddObject("Threads");
            threads.Add<ExternalThreadExecutor>();
            threads.Add<MainThreadExecutor>();
        }));
        test.World.Scenes.Register(new("Mission", scene => scene.AddObject("Context").Add(new SceneContext { GlobalContextSceneName = "Global" })));
        test.World.Scenes.Load("Mission", LoadMode.Alone);
        test.World.Frame(0);
        var worker = GlobalContext.Instance.GetBean<IExternalThreadExecutor>();
        var mainThread = GlobalContext.Instance.GetBean<IMainThreadExecutor>();

        var done = new List<string>();
        using var begun = new ManualResetEventSlim();
        using var goOn = new ManualResetEventSlim();
        worker.Run(task =>
        {
            bool before = task.IsSceneChanged();
            begun.Set();
            // Holds the worker until the scene has changed, so the two answers of IsSceneChanged
            // below come from before and after.
            goOn.Wait(TestContext.Current.CancellationToken);
            mainThread.RunGlobal(() => done.Add($"running: {before} {task.IsSceneChanged()}"));
        }, EventContextType.Scene);
        // Without this wait the scene could change before the first job has begun, and then it
        // might never run.
        begun.Wait(TestContext.Current.CancellationToken);
        worker.Run(_ => mainThread.RunGlobal(() => done.Add("waiting in the scene")), EventContextType.Scene);
        // The failure of this job must not end the worker, or the last job would never be reached.
        worker.Run(_ => throw new InvalidOperationException("broken line"), EventContextType.Global);
        worker.Run(_ => mainThread.RunGlobal(() => done.Add("waiting in the game")), EventContextType.Global);

        // Loading the scene of the same name again counts as a change too.
        test.World.Scenes.Load("Mission", LoadMode.Alone);
        test.World.Frame(0);
        goOn.Set();
        // The worker finishes in its own time, so frames are run until both results have arrived;
        // the limit only ends a test that hangs.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            test.World.Frame(0);
            return done.Count == 2;
        }, TimeSpan.FromSeconds(30)));
        Assert.Equal(["running: False True", "waiting in the game"], done);
        test.ExpectError("broken line");
    }
}
