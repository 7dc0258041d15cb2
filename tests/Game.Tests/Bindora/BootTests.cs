/*
 * Loads a mission scene that names a global scene and checks in which order the beans of both are
 * resolved, created, enabled and started. The beans write these moments into a shared diary, and
 * each Take is compared with just the lines since the one before. The first load has to bring in
 * the global scene, so some beans wake before their fields are filled. The second load finds the
 * global beans alive and wakes only those of the mission.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;

namespace Halyard.Game.Tests.Bindora;

public class BootTests
{
    private interface ISound : IBean;

    private interface ITraffic : IBean;

    [Singleton]
    private sealed class Sound(Diary diary) : Witness(diary), ISound;

    private sealed class Radio(Diary diary) : Witness(diary)
    {
        [Inject] public readonly ISound Sound = null!;
    }

    [Singleton]
    private sealed class Police(Diary diary) : Witness(diary)
    {
        [Inject] public readonly ITraffic Traffic = null!;
        [Inject] public readonly ISound Sound = null!;
    }

    /// <summary>
    /// The array asks for every witness, Police and Traffic itself included, yet it does not make
    /// Traffic wait for them: Traffic is resolved before Police, which needs it.
    /// </summary>
    [Singleton]
    private sealed class Traffic(Diary diary) : Witness(diary), ITraffic
    {
        [Inject] public readonly IWitness[] Everybody = null!;
    }

    private readonly Diary diary = new();

    [Fact]
    public void A_mission_brings_the_global_scene_and_everything_wakes_in_order()
    {
        using var test = new TestWorld();
        var scenes = test.World.Scenes;
        scenes.Register(new("Global", scene =>
        {
            var radio = new Template("Radio", radio => radio.Add(new Radio(diary)));
            scene.AddObject("Context").Add(new GlobalContext { SingletonBeanPrefabs = { radio } });
            scene.AddObject("Sound").Add(new Sound(diary));
        }));
        scenes.Register(new("Mission", scene =>
        {
            scene.AddObject("Context").Add(new SceneContext { GlobalContextSceneName = "Global" });
            scene.AddObject("Police").Add(new Police(diary));
            var traffic = scene.AddObject("Traffic");
            // Keeps Traffic asleep while the scene is built, so that even on the first load it is
            // created only after it is resolved, unlike Police.
            traffic.IsActive = false;
            traffic.Add(new Traffic(diary));
        }));

        scenes.Load("Mission", LoadMode.Alone);
        test.Step();
        Assert.Equal(
        [
            // The very first scene has to wait for the global one.
            "Police created without fields", "Police enabled",
            "Radio(Clone) created without fields", "Radio(Clone) enabled",
            "Sound resolved", "Radio(Clone) resolved", "Sound created", "Sound enabled",
            "Traffic resolved", "Police resolved", "Traffic created", "Traffic enabled",
            "Police started", "Radio(Clone) started", "Sound started", "Traffic started",
        ], diary.Take());

        var police = scenes.FindComponent<Police>()!;
        var radio = scenes.FindComponent<Radio>()!;
        Assert.Same(scenes.FindComponent<Traffic>(), police.Traffic);
        Assert.Same(radio.Sound, police.Sound);
        Assert.Same(SceneContext.Instance, police.Context);
        Assert.Same(GlobalContext.Instance, radio.Context);
        var everybody = scenes.FindComponent<Traffic>()!.Everybody.Select(bean => ((Component)bean).Object.Name);
        // Beans of the scene come before those of the global context.
        Assert.Equal(["Police", "Traffic", "Radio(Clone)", "Sound"], everybody);

        scenes.Load("Mission", LoadMode.Alone);
        test.Step();
        // From then on nothing is created before its context is ready.
        Assert.Equal(["Traffic resolved", "Police resolved", "Traffic created", "Traffic enabled", "Police created", "Police enabled",
            "Traffic started", "Police started"], diary.Take());
        Assert.True(radio.IsAlive);
    }
}
