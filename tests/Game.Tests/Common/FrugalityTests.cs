/*
 * Makes sure that the calls a running game repeats constantly leave no garbage behind. Use goes
 * once through an event, a fact, a dial, slow work and the pool; UseMuch repeats that a thousand
 * times. The first round warms everything up and the second is measured on the test's own thread.
 * The Listener's count then proves that the calls really did their work.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Pools;
using Halyard.Game.Common.Timing;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Tests.Common;

public class FrugalityTests
{
    private sealed class AlarmEvent : BaseEvent;

    private readonly record struct Alarm(int Level);

    [Singleton]
    private sealed class Listener : Component, IFactReceiver<PedestrianSpawned>
    {
        public int Heard { get; set; }

        public void ReceiveEvent(PedestrianSpawned data) => Heard++;
    }

    [Fact]
    public void What_happens_all_the_time_allocates_nothing()
    {
        using var test = new TestWorld();
        var context = test.Begin(scene =>
        {
            var holder = scene.AddObject("Services");
            holder.Add<UniversalDialer>();
            holder.Add<GlobalFactManager>();
            holder.Add<FactManager>();
            holder.Add<PoolManager>();
            holder.Add<Listener>();
        });
        var (dialer, facts, pool) = (context.GetBean<IUniversalDialer>(), context.GetBean<IFactManager>(), context.GetBean<IPoolManager>());
        var listener = context.GetBean<Listener>();
        var events = new EventController<AlarmEvent, Alarm>();
        events.AddListener<AlarmEvent>(alarm => listener.Heard += alarm.Level, EventContextType.Scene);
        var slowWork = new SlowUpdateProc(() => listener.Heard++, 0.1f);
        var spark = new Template("Spark", spark => spark.AddChild("Glow"));

        // The first round pays for what is made only once, such as compiled code and the pool's
        // first copy. Without it the measurement would not show the steady state.
        UseMuch();
        test.World.Frame(0);
        long before = GC.GetAllocatedBytesForCurrentThread();
        UseMuch();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // Each use adds 4: the alarm's level of 2, one for the fact and one for the slow work. Two
        // rounds of 1000 make 2000 uses.
        Assert.Equal(4 * 2000, listener.Heard);

        void UseMuch()
        {
            for (int i = 0; i < 1000; i++) Use();
        }

        void Use()
        {
            events.RaiseEvent<AlarmEvent>(new(2));
            facts.SendEvent(new PedestrianSpawned(7, "NPC/Tourist1"));
            dialer.Dial<IDropResources>(7).DropResources(7);
            // Feeds a whole period each time, so the work is due on every call.
            slowWork.ProceedOnFixedUpdate(0.1f);
            // Gives the copy back at once, so one copy is enough for all rounds and the pool never
            // runs dry.
            pool.ReturnToPool(pool.GetFromPool(spark));
        }
    }
}
