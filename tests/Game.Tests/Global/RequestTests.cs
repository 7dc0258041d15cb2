/*
 * Tests the talk with remote services: the time request, the limit on sending, and the loading of
 * parameters. Ask runs a whole request against a LoopbackServer: Begin builds the scene, Wait
 * passes frames until the token is loaded, the request goes out, and Wait passes frames again
 * until the callback has run. Work done on other threads shows up only while frames pass, which is
 * why Wait mixes frames with short sleeps. The parameter test replaces the remote source with
 * Source, and the limit test replaces the clock with Watch.
 */
using System.Text;
using Halyard.Engine.Logging;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Threads;
using Halyard.Game.Global.RemoteConfig;
using Halyard.Game.Global.Requests;

namespace Halyard.Game.Tests.Global;

/// <summary>
/// xUnit does not run tests of one collection in parallel, so these never overlap with others in
/// OnTheWire.
/// </summary>
[Collection<OnTheWire>]
public class RequestTests
{
    /// <summary>
    /// The extra field must not disturb the reading of message.
    /// </summary>
    private const string Now = "{\"message\":1767000000000,\"extra\":[1]}";

    /// <summary>Gives the token away, or whatever else a test wants the game to hear.</summary>
    private sealed class Source : Component, IRemoteConfigSource
    {
        /// <summary>
        /// Called anew on each fetch, so a test can make the first one throw and let a later one
        /// succeed.
        /// </summary>
        public Func<Dictionary<string, string>> Values { get; set; } = () => new() { ["RemoteServicesAccessToken"] = "secret" };

        public int Asked { get; private set; }

        public async Task<IReadOnlyDictionary<string, string>> Fetch()
        {
            Asked++;
            // Hands the caller an unfinished task, so the values or the exception arrive later, as
            // from a real network.
            await Task.Yield();
            return Values();
        }
    }

    /// <summary>
    /// Each row holds a name, the raw reply for the request of a given index, the number of
    /// requests expected and the text Ask must return. A reply of status 200 with an unusable body
    /// is final after one request, while broken, oversized or non-200 replies use up all three
    /// tries. In "good after two errors" indexes 0 and 1 get a 503 and index 2 the good reply,
    /// which makes 3. Status 0 means that no complete reply was accepted.
    /// </summary>
    public static TheoryData<string, Func<int, string>, int, string> Servers => new()
    {
        { "good", _ => LoopbackServer.Good(Now), 1, "200 1767000000000 fine" },
        { "good after two errors", i => i < 2 ? "HTTP/1.1 503 Busy\r\nContent-Length: 0\r\nConnection: close\r\n\r\n" : LoopbackServer.Good(Now), 3,
            "200 1767000000000 fine" },
        { "hangs up in the middle", _ => LoopbackServer.Good(Now)[..^5], 3, "0 0" },
        { "speaks another language", _ => "220 mail.example ESMTP\r\n", 3, "0 0" },
        { "no JSON", _ => LoopbackServer.Good("<html>Log in to the hotel's network</html>"), 1, "200 0" },
        { "other JSON", _ => LoopbackServer.Good("{\"message\":\"soon\"}"), 1, "200 0" },
        { "the end of time", _ => LoopbackServer.Good("{\"message\":9223372036854775807}"), 1, "200 9223372036854775807" },
        { "too much", _ => LoopbackServer.Good(new(' ', 1 << 20)), 3, "0 0" },
        { "leads away", _ => $"HTTP/1.1 302 Found\r\nLocation: /trap\r\nContent-Length: 0\r\nConnection: close\r\n\r\n", 3, "302 0" },
    };

    [Theory]
    [MemberData(nameof(Servers))]
    public void Whatever_the_server_says_there_is_one_answer(string what, Func<int, string> says, int attempts, string expected)
    {
        using var server = new LoopbackServer(says);
        // Tuple elements are evaluated from left to right, so the requests are counted only after
        // Ask has finished.
        Assert.Equal((expected, attempts), (Ask(server), server.Requests.Count));
        Assert.All(server.Requests, request => Assert.Contains("GET /getTime_1_0 ", request));
        Assert.Contains("Auth-Token: secret", server.Requests.First());
        Assert.DoesNotContain(server.Requests, request => request.Contains("trap"));
        _ = what;
    }

    [Fact]
    public void A_server_that_never_finishes_is_left_after_a_while()
    {
        using var server = new LoopbackServer(async (_, line) =>
        {
            await line.WriteAsync(Encoding.UTF8.GetBytes("HTTP/1.1 200 OK\r\n\r\n"));
            while (true)
            {
                // A byte every 20 milliseconds keeps the line busy, so a limit on silence alone
                // would never strike; the attempt needs a limit on its whole length. The loop ends
                // only when a write fails.
                await line.WriteAsync(" "u8.ToArray());
                await Task.Delay(20);
            }
        });
        Assert.Equal("0 0", Ask(server, timeout: 300));
    }

    [Fact]
    public void Nobody_is_asked_more_than_ten_times_a_minute()
    {
        var watch = new Watch();
        var checker = new RequestSpamChecker(watch);
        for (int i = 0; i < 10; i++)
        {
            Assert.True(checker.TrySend());
            watch.Seconds += 1;
        }
        Assert.False(checker.TrySend());
        // The sends happened at seconds 0 to 9. At 61 the one from second 0 has dropped out and
        // makes room for one more; the one from second 1 is exactly 60 seconds old and still
        // counts, so the next try is refused.
        watch.Seconds = 61;
        Assert.True(checker.TrySend());
        Assert.False(checker.TrySend());
    }

    [Fact]
    public void Parameters_are_taken_over_one_by_one_once_somebody_answers()
    {
        using var test = new TestWorld();
        var source = new Source { Values = () => throw new IOException("There is no network.") };
        var context = Begin(test, source, null);
        var parameters = context.GetBean<IRemoteConfigManager>();
        int loaded = 0;
        parameters.AddListener<OnLoadRemoteConfigEvent>(_ => loaded++, EventContextType.Global);
        // Before any answer has come, the built-in defaults must be readable.
        Assert.Equal((180, 35.5, true, ""), (parameters.GetLongValue(RemoteConfigParameterName.GameplayStatusUpdateTime),
            parameters.GetDoubleValue(RemoteConfigParameterName.MediumQualityFPSThreshold), parameters.GetBoolValue(RemoteConfigParameterName.EnableAnalytics),
            parameters.GetStringValue(RemoteConfigParameterName.RemoteServicesAccessToken)));
        // Values are not converted between types: GameplayStatusUpdateTime holds the whole number
        // 180, yet read as a double it gives 1.0.
        Assert.Equal((1, 1.0, false), (parameters.GetLongValue(RemoteConfigParameterName.MobHealth),
            parameters.GetDoubleValue(RemoteConfigParameterName.GameplayStatusUpdateTime), parameters.GetBoolValue(RemoteConfigParameterName.IsSystemLanguage)));

        Wait(test, () => test.World.Log.Recent().Any(line => line.Severity == Severity.Warning));
        test.World.Frame(0);
        // Each entry stands alone. " 40,25 " is trimmed and its comma read as a decimal point,
        // "soon" is no number and leaves the default of 180, and the unknown name "Unheard" does
        // not stop the rest.
        source.Values = () => new() { ["HighQualityFPSThreshold"] = " 40,25 ", ["GameplayStatusUpdateTime"] = "soon", ["EnableDontDie"] = "False", ["Unheard"] = "1" };
        // The second try comes 100 seconds after the first has failed.
        for (int i = 0; i < 98; i++) test.World.Frame(1);
        Assert.Equal(1, source.Asked);
        // 98 + 4 = 102 seconds pass the mark of 100. The margin on both sides absorbs the small
        // frames already spent in Wait.
        for (int i = 0; i < 4; i++) test.World.Frame(1);
        Wait(test, () => loaded > 0);
        Assert.Equal((2, 40.25, 180, false), (source.Asked, parameters.GetDoubleValue(RemoteConfigParameterName.HighQualityFPSThreshold),
            parameters.GetLongValue(RemoteConfigParameterName.GameplayStatusUpdateTime), parameters.GetBoolValue(RemoteConfigParameterName.EnableDontDie)));
        // After a success no further fetch may follow, however long play goes on.
        for (int i = 0; i < 300; i++) test.World.Frame(1);
        Assert.Equal((2, 1), (source.Asked, loaded));
    }

    private sealed class Watch : TimeProvider
    {
        public long Seconds { get; set; }

        /// <summary>
        /// One tick per second makes Seconds the timestamp itself.
        /// </summary>
        public override long TimestampFrequency => 1;

        public override long GetTimestamp() => Seconds;
    }

    /// <summary>Status and time of the answer, and whether it can be used.</summary>
    private static string Ask(LoopbackServer server, int timeout = 2000)
    {
        using var test = new TestWorld();
        var context = Begin(test, new(), new() { Backend = server.Address, RetryTimeouts = [timeout, timeout, timeout] });
        // The request carries the token in a header, so it must be loaded before anything is sent.
        Wait(test, () => context.GetBean<IRemoteConfigManager>().GetStringValue(RemoteConfigParameterName.RemoteServicesAccessToken) != "");
        var answers = new List<GetTimeResponse>();
        context.GetBean<IRequestManager>().GetServerTimeRequest(answers.Add, EventContextType.Global);
        // The callback may not run inside the call itself, only in a later frame.
        Assert.Empty(answers);
        Wait(test, () => answers.Count > 0);
        var answer = Assert.Single(answers);
        return $"{answer.HttpCode} {answer.Message}{(answer.IsOk ? " fine" : "")}";
    }

    private static SceneContext Begin(TestWorld test, Source source, RequestManager? requests) => test.Begin(scene =>
    {
        var holder = scene.AddObject("Services");
        holder.Add(new MainThreadExecutor());
        holder.Add(source);
        holder.Add(new RemoteConfigManager());
        if (requests != null) holder.Add(requests);
    }, new() { IsTestContext = true });

    /// <summary>Lets frames pass until other threads have done their part.</summary>
    private static void Wait(TestWorld test, Func<bool> isDone)
    {
        // The limit is 30 seconds of real time. Running out of it raises nothing here, so callers
        // must assert afterwards what they waited for.
        long end = Environment.TickCount64 + 30_000;
        while (!isDone() && Environment.TickCount64 < end)
        {
            test.World.Frame(0.001);
            Thread.Sleep(1);
        }
    }
}
