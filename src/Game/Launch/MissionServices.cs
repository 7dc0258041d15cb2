using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Modules;
using Halyard.Game.Common.Pools;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Launch;

/// <summary>Services that every mission has for itself. Add them before anything else in the scene.</summary>
public static class MissionServices
{
    /// <param name="scene">Of the mission.</param>
    /// <param name="ahead">Objects to create behind the loading screen.</param>
    public static SceneContext AddTo(Scene scene, List<PreinitInfo>? ahead = null)
    {
        var context = scene.AddObject("SceneContext").Add(new SceneContext { GlobalContextSceneName = GlobalScene.Name });
        var services = scene.AddObject("MissionServices");
        services.Add(new UniversalDialer());
        services.Add(new FactManager());
        services.Add(new ModuleManager());
        services.Add(new PoolManager { PreinitConfig = ahead ?? [] });
        return context;
    }
}
