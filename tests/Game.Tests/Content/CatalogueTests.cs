/*
 * Loads the game's real content and fails if ContentCheck finds any fault in it. The loading time
 * is only printed, so a slow machine cannot fail the test.
 */
using System.Diagnostics;
using Halyard.Engine.Content;
using Halyard.Game.Content;
using Halyard.Game.Launch;

namespace Halyard.Game.Tests.Content;

public class CatalogueTests
{
    [Fact]
    public void All_content_is_sound()
    {
        long start = Stopwatch.GetTimestamp();
        var catalogue = Catalogue.Load(ContentFolder.Find());
        double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        TestContext.Current.TestOutputHelper?.WriteLine($"{catalogue.Records.Count} records in {time:F0} ms");
        Assert.Empty(ContentCheck.Run(ContentFolder.Find()));
    }
}
