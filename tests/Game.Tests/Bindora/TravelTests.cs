/*
 * Travels through five scenes that share one global scene and checks that listeners, pauses,
 * queued work and fact receivers end with the scene that made them. Visitor registers with every
 * service and never signs off, so the clearing is left to the services. Weather lives in the
 * global scene and counts on through all visits. Visitors of all missions write into one list,
 * where a line from an earlier scene or a second copy of a line shows what was left behind.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Threads;
using Halyard.Game.Common.Timing;
using Halyard.Game.Mission.Boss;

namespace Halyard.Game.Tests.Bindora;

public class TravelTests
{
    private class RainEvent : BaseEvent;

    private readonly record struct Rain(float Strength);

    private interface IWeather : IBean, IEventController<RainEvent, Rain>;

    /// <summary>A service of the whole game that counts kills in all missions.</summary>
    [Singleton]
    private sealed class Weather : Component, IWeather, IFactReceiver<HitBossContainer>
    {
        private readonly EventController<RainEvent, Rain> events = new();

        public int BossHits { get; private set; }

        /// <summary>
        /// Exposes the controller only through the interface, by which AddListener reaches it.
        /// </summary>
        EventController<RainEvent, Rain> IEventController<RainEvent, Rain>.Events => events;

        public void Begin(float strength) => events.RaiseEvent<RainEvent>(new(strength));

        public void ReceiveEvent(HitBossContainer data) => BossHits++;
    }

    /// <summary>Registers itself wherever a part of a mission can, and never takes anything back.</summary>
    [Singleton]
    private sealed class Visitor(List<string> heard) : Component, IPostResolved, ITimeScaleChanger, IFactReceiver<HitBossContainer>
    {
        [Inject] private readonly IWeather weather = null!;
        [Inject] private readonly ITimeScaleManager timeScale = null!;
        [Inject] private readonly IMainThreadExecutor mainThread = null!;

        public void PostResolved()
        {
            string scene = Object.Scene.Name;
            weather.AddListener<RainEvent>(rain => heard.Add($"{scene} rain {rain.Strength}"), EventContextType.Scene);
            timeScale.Pause(this);
            // Twice what one frame can run, so work is still waiting when the next scene is
            // loaded.
            for (int i = 0; i < 2 * MainThreadExecutor.RunsPerFrame; i++) mainThread.Run(() => heard.Add($"{scene} work"));
        }

        public void ReceiveEvent(HitBossContainer data) => heard.Add($"{Object.Scene.Name} boss");
    }

    [Fact]
    public void From_scene_to_scene_nothing_is_left_behind_and_nothing_doubled()
    {
        using var test = new TestWorld();
        var scenes = test.World.Scenes;
        var heard = new List<string>();
        scenes.Register(new("Global", scene =>
        {
            scene.AddObject("Context").Add<GlobalContext>();
            var services = scene.AddObject("Services");
            services.Add<Weather>();
            services.Add<TimeScaleManager>();
            services.Add<MainThreadExecutor>();
            services.Add<GlobalFactManager>();
        }));
        foreach (string name in (string[])["Menu", "Mission", "Other mission"])
        {
            scenes.Register(new(name, scene =>
            {
                scene.AddObject("Context").Add(new SceneContext { GlobalContextSceneName = "Global" });
                scene.AddObject("Facts").Add<FactManager>();
                if (name != "Menu") scene.AddObject("Visitor").Add(new Visitor(heard));
            }));
        }

        int visits = 0;
        // The same mission comes twice in a row to show doubled registrations, and a menu comes
        // last to show that the pause is gone.
        foreach (string name in (string[])["Menu", "Mission", "Other mission", "Other mission", "Menu"])
        {
            scenes.Load(name, LoadMode.Alone);
            test.World.Frame(0);
            bool isMission = name != "Menu";
            // Work of the current scene may have run already and is no fault. What remains would
            // come from an earlier scene.
            heard.RemoveAll(line => line == $"{name} work");
            Assert.Empty(heard);

            // The strength is the number of the visit, so a line also tells in which round it was
            // raised.
            scenes.FindComponent<Weather>()!.Begin(++visits);
            SceneContext.Instance.GetBean<IFactManager>().SendEvent(new HitBossContainer(50));
            Assert.Equal(isMission ? [$"{name} rain {visits}", $"{name} boss"] : [], heard);
            // Weather receives facts in every scene, and the visitor is the second receiver in a
            // mission.
            Assert.Equal(isMission ? 2 : 1, scenes.FindComponent<GlobalFactManager>()!.ReceiversCount);
            Assert.Equal(isMission ? 0 : 1, test.World.Clock.Scale);
            // Exactly one hit for each visit, menus included: the counter survives the change of
            // scene and is never reached twice by one event.
            Assert.Equal(visits, scenes.FindComponent<Weather>()!.BossHits);
            heard.Clear();
        }
    }
}
