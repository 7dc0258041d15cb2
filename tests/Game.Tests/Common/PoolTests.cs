/*
 * Follows pooled copies through their life: made ahead, handed out, returned, refilled and
 * destroyed by others. Most tests use BulletTemplate, whose Bullet components count their Init
 * calls and so show whether a copy was prepared afresh. Copies are counted by the PooledCopy
 * component that the pool puts on them. Refilling and preparation go on in World.Frame, so the
 * tests step frames before they count.
 */
using System.Diagnostics;
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Pools;

namespace Halyard.Game.Tests.Common;

public class PoolTests
{
    private sealed class Bullet : Component, IInitable
    {
        public int Uses { get; private set; }
        public bool IsFlying { get; private set; }

        public void Init()
        {
            Uses++;
            IsFlying = true;
        }

        public void DeInit() => IsFlying = false;
    }

    /// <summary>
    /// Two Bullets on one object show whether each component is initialised, and the scale of 2
    /// shows whether a reused copy gets the template's scale back.
    /// </summary>
    private static readonly Template BulletTemplate = new("Bullet", bullet =>
    {
        bullet.Transform.LocalScale = new(2);
        bullet.Add<Bullet>();
        bullet.Add<Bullet>();
        bullet.AddChild("Trail");
    });

    private sealed class Presets(int index) : Component, IQualityPresets
    {
        public int GetConfigsCount() => 3;

        public int GetCurrentConfigIndex() => index;
    }

    /// <summary>
    /// Of 10 wanted copies the three presets make 2, 5 and 10. Of 3 wanted ones the lowest still
    /// makes 1, though a fifth would be only 0.6.
    /// </summary>
    [Theory]
    [InlineData(0, 10, 2)]
    [InlineData(1, 10, 5)]
    [InlineData(2, 10, 10)]
    [InlineData(0, 3, 1)]
    public void Lower_presets_begin_with_fewer_copies(int preset, int wanted, int made)
    {
        using var test = new TestWorld();
        var pool = new PoolManager { PreinitConfig = [new(BulletTemplate, wanted)] };
        test.Begin(scene => scene.AddObject("Pools").Add(pool).Object.Add(new Presets(preset)));
        Assert.Equal(made, pool.Object.AllBelow<PooledCopy>(withInactive: true).Count());
    }

    [Fact]
    public void Expected_copies_are_made_behind_the_loading_screen()
    {
        using var test = new TestWorld();
        var pool = test.AddObject("Pools").Add<PoolManager>();
        pool.Expect(BulletTemplate, 4);
        test.World.Scenes.WaitsForPreparation = false;
        // No preparation is going on, so the expectation alone must not make any copies.
        test.World.Frame(0.02);
        Assert.Equal(0, Made());

        pool.GetFromPool(BulletTemplate);
        pool.Expect(BulletTemplate, 4);
        test.World.Preload.Delay();
        test.World.Frame(0);
        // The work is spread over frames: 2 copies stand after the first and all 4 after the
        // second, by which time Preload is free again.
        Assert.Equal(2, Made());
        test.World.Frame(0);
        Assert.False(test.World.Preload.IsBusy);
        Assert.Equal(4, Made());

        // Searches the roots of all scenes, since copies in use have no parent, and includes
        // inactive objects, since copies at rest are switched off.
        int Made() => test.World.Scenes.All.SelectMany(scene => scene.Roots).Sum(root => root.AllBelow<PooledCopy>(withInactive: true).Count());
    }

    [Fact]
    public void Copies_go_out_fresh_and_come_back_once()
    {
        using var test = new TestWorld();
        var pool = test.AddObject("Pools").Add<PoolManager>();
        var bullet = pool.GetFromPool<Bullet>(BulletTemplate, new(1, 2, 3));
        Assert.Equal((1, true), (bullet.Uses, bullet.IsFlying));
        Assert.All(bullet.Object.Components.OfType<Bullet>(), each => Assert.Equal(1, each.Uses));
        Assert.Equal((new Vector3(1, 2, 3), null), (bullet.Transform.Position, bullet.Object.Parent));
        Assert.Same(BulletTemplate, pool.PrefabOf(bullet.Object));

        bullet.Transform.LocalScale = new(9);
        var told = new List<string>();
        // The listeners run latest first. This one returns the copy again in the middle of its
        // return, which has to give true without calling the listeners anew.
        pool.AddBeforeReturnEvent(bullet.Object, thing => told.Add(pool.ReturnToPool(thing) ? "first" : "lost"));
        // A listener that throws must not keep the others from being called; its error goes to the
        // log, where ExpectError looks for it.
        pool.AddBeforeReturnEvent(bullet.Object, _ => throw new InvalidOperationException("bad listener"));
        pool.AddBeforeReturnEvent(bullet.Object, thing => told.Add(thing.IsActive ? "last" : "too late"));
        pool.ReturnToPoolWithDelay(bullet, 1);
        Assert.True(pool.ReturnToPool(bullet));
        // A second return is accepted but does nothing, so told keeps its two lines. Only an
        // object that came from no pool gives false.
        Assert.True(pool.ReturnToPool(bullet));
        Assert.False(pool.ReturnToPool(test.AddObject()));
        test.ExpectError("bad listener");
        Assert.Equal(["last", "first"], told);
        Assert.False(bullet.IsFlying || bullet.Object.IsActive);

        Assert.Same(bullet, pool.GetFromPool<Bullet>(BulletTemplate));
        // The scale of 9 set during the first use is gone.
        Assert.Equal(new(2), bullet.Transform.Scale);
        test.World.Run(2);
        Assert.True(bullet.IsFlying, "The delayed return was meant for the first use.");
        Assert.Throws<ArgumentException>(() => pool.GetFromPool(new Template("Bullet(Clone)", _ => { })));
    }

    [Fact]
    public void A_dry_pool_refills_slowly_and_forgets_what_others_destroy()
    {
        using var test = new TestWorld();
        var pool = test.AddObject("Pools").Add<PoolManager>();
        var bullets = new List<SceneObject>();
        for (int i = 0; i < 2; i++) bullets.Add(pool.GetFromPool(BulletTemplate));
        var config = bullets[0].Get<PooledCopy>().Pool;
        Assert.Equal(0, config.Vacant);
        test.World.Frame(0);
        // The empty pool refills by itself: one spare copy after the next frame, and 3 after five
        // seconds more.
        Assert.Equal(1, config.Vacant);
        test.World.Run(5);
        Assert.Equal(3, config.Vacant);

        while (bullets.Count < PoolConfig.MaximumCount) bullets.Add(pool.GetFromPool(BulletTemplate));
        // With the maximum of copies out the pool throws instead of growing, and its message names
        // the template.
        Assert.Contains("Bullet", Assert.Throws<InvalidOperationException>(() => pool.GetFromPool(BulletTemplate)).Message);
        bullets[50].Destroy();
        // The pool needs a frame before the place of the destroyed copy is free again.
        test.World.Frame(0);
        Assert.NotNull(pool.GetFromPool(BulletTemplate));
    }

    [Fact]
    public void A_pool_beats_creating_and_destroying()
    {
        using var test = new TestWorld();
        var pool = test.AddObject("Pools").Add<PoolManager>();
        var cart = new Template("Cart", cart =>
        {
            for (int wheel = 0; wheel < 4; wheel++) cart.AddChild("Wheel").Add<Bullet>();
        });
        double pooled = double.MaxValue, made = double.MaxValue;
        // The best of some turns each: the machine may be busy with something else.
        for (int turn = 0; turn < 20; turn++)
        {
            pooled = Math.Min(pooled, Time(() => pool.ReturnToPool(pool.GetFromPool(cart))));
            made = Math.Min(made, Time(() => cart.Instantiate(test.World).Destroy()));
        }
        TestContext.Current.TestOutputHelper?.WriteLine($"pool / create and destroy = {pooled / made:F2}");
        Assert.True(pooled < made, $"1,000 uses took {pooled:F2} ms with the pool and {made:F2} ms without.");

        double Time(Action use)
        {
            long start = Stopwatch.GetTimestamp();
            for (int i = 0; i < 1000; i++) use();
            // The frame is part of the measured time, so that work which either way puts off until
            // then is counted too.
            test.World.Frame(0);
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }
}
