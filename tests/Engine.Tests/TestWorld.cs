using Halyard.Engine.Logging;
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;

namespace Halyard.Engine.Tests;

/// <summary>A world in which every logged error fails the test unless it was expected.</summary>
internal sealed partial class TestWorld : IDisposable
{
    private readonly List<string> errors = [];
    private readonly World.Visit? visit;

    /// <summary>With one scene, empty unless it is built here. The test runs inside the world, as a callback would.</summary>
    public TestWorld(Action<Scene>? build = null)
    {
        World = new(WatchedLog());
        Prepare(World);
        World.Scenes.Register(new("Test", build ?? (_ => { })));
        World.Scenes.Load("Test", LoadMode.Alone);
        World.Frame(0);
        visit = World.Enter();
    }

    private TestWorld(Func<Log, World> start, bool _) => World = start(WatchedLog());

    public World World { get; }

    /// <summary>Watches a world that somebody else starts with the log that he is given.</summary>
    public static TestWorld Of(Func<Log, World> start) => new(start, true);

    public SceneObject AddObject(string name = "Thing") => World.Scenes.Active.AddObject(name);

    public void Step(int steps = 1) => World.Run(steps * Time.Clock.Step);

    /// <summary>Takes an error that the test provoked off the list.</summary>
    public string ExpectError(string part)
    {
        string found = Assert.Single(errors, error => error.Contains(part));
        errors.Remove(found);
        return found;
    }

    public void Dispose()
    {
        visit?.Dispose();
        World.Dispose();
        Assert.True(errors.Count == 0, string.Join('\n', errors.Take(10)));
    }

    /// <summary>What the tested project gives every world.</summary>
    static partial void Prepare(World world);

    private Log WatchedLog()
    {
        var log = new Log();
        log.Written += line =>
        {
            if (line.Severity != Severity.Error) return;
            lock (errors) errors.Add(line.ToString());
        };
        return log;
    }
}
