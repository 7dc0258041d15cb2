/*
 * Checks three kinds of time: work done once a period, the speed of the game's clock, and the
 * server's time. SlowUpdateProc and TimeScaleManager are driven by direct calls. For the server's
 * time, the Server plays the requests and the Watch replaces the device's clock, so the seconds of
 * the world and of the device can be moved apart.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Requests;

namespace Halyard.Game.Tests.Common;

public class TimingTests
{
    private sealed class Party : ITimeScaleChanger;

    /// <summary>
    /// With a period of 1 and steps of 0.25 the work falls on feeds 1, 5 and 9. Steps longer than
    /// the period do it once per feed and make up for nothing missed; steps of 0 leave only the
    /// first time.
    /// </summary>
    [Theory]
    [InlineData(1, 0.25f, 9, "1 5 9")]
    [InlineData(0.1f, 0.5f, 3, "1 2 3")]
    [InlineData(5, 0, 3, "1")]
    public void Slow_work_is_done_once_a_period_beginning_at_once(float period, float delta, int feeds, string expected)
    {
        var done = new List<int>();
        int feed = 0;
        var work = new SlowUpdateProc(() => done.Add(feed), period);
        // The action captures the variable feed, so it writes down the number of the feed that set
        // it off.
        for (feed = 1; feed <= feeds; feed++) work.ProceedOnFixedUpdate(delta);
        Assert.Equal(expected, string.Join(' ', done));
    }

    [Fact]
    public void The_game_stands_while_anybody_pauses_and_else_is_slow_while_anybody_slows()
    {
        using var test = new TestWorld();
        var manager = test.AddObject().Add<TimeScaleManager>();
        var (dying, dialog, advert) = (new Party(), new Party(), new Party());
        manager.ReduceTimeScale(dying);
        manager.Pause(dialog);
        manager.Pause(advert);
        // Asking twice counts once: the single Resume of this party at the end brings back full
        // speed.
        manager.ReduceTimeScale(dying);
        Assert.Equal((0, true), (test.World.Clock.Scale, manager.IsPause()));
        manager.Resume(dialog);
        manager.Resume(advert);
        // Only now, with both pauses gone, does the slowing that was asked for first show.
        Assert.Equal((0.5f, false), (test.World.Clock.Scale, manager.IsPause()));
        manager.Resume(dying);
        Assert.Equal(1, test.World.Clock.Scale);
    }

    [Singleton]
    private sealed class Server : Component, IRequestManager
    {
        /// <summary>
        /// Null stands for an answer that got lost: the question is counted but the callback is
        /// never called.
        /// </summary>
        public Func<GetTimeResponse?> Answer { get; set; } = () => null;
        public int Questions { get; private set; }

        public void GetServerTimeRequest(Action<GetTimeResponse> callback, EventContextType contextType)
        {
            Questions++;
            if (Answer() is { } answer) callback(answer);
        }
    }

    private sealed class Watch : TimeManager
    {
        public DateTime Now { get; set; } = new(2030, 5, 1, 12, 0, 0, DateTimeKind.Utc);

        protected override DateTime GetUtcNow() => Now;
    }

    [Fact]
    public void Server_time_follows_the_device_a_little_way_and_never_back()
    {
        using var test = new TestWorld();
        var server = new Server();
        var watch = new Watch();
        test.Begin(scene =>
        {
            var holder = scene.AddObject("Holder");
            holder.Add(server);
            holder.Add(watch);
        });
        test.World.Run(10);
        Assert.Equal(1, server.Questions);
        Assert.False(watch.GetServerTime(out _));

        // The first answer got lost, so it asks again.
        var time = new DateTime(2031, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        server.Answer = () => new(200, new DateTimeOffset(time).ToUnixTimeMilliseconds());
        test.World.Run(60);
        Assert.Equal(2, server.Questions);
        // The device's clock is followed 100 seconds ahead, but a jump of a day gives only 2700
        // seconds, and a day back leaves the time of the answer.
        foreach (var (shift, expected) in ((int, int)[])[(100, 100), (86400, 2700), (-86400, 0)])
        {
            var before = watch.Now;
            watch.Now = before.AddSeconds(shift);
            Assert.True(watch.GetServerTime(out var now));
            Assert.Equal(time.AddSeconds(expected), now);
            watch.Now = before;
        }

        // From here on each answer is a failure, so the last good one grows old. After 2600
        // seconds more it is still within the 2700; after another 200 it is beyond them. The Watch
        // stands still meanwhile, so the age is counted in the world's time.
        server.Answer = () => new(500, 0, "out of order");
        test.World.Run(2600, framesPerSecond: 10);
        Assert.True(watch.ServerTimeAvailable());
        test.World.Run(200, framesPerSecond: 10);
        Assert.False(watch.ServerTimeAvailable());
    }
}
