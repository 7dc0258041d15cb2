using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Quest;

public enum CutSceneType { Prison = 1 }

public interface ICutScenesManager : IBean
{
    /// <summary>Calls back once, when the scene is over.</summary>
    void PlayCutScene(CutSceneType type, Action over);
}
