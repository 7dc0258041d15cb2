using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Quests;

namespace Halyard.Game.Mission.World.City;

/// <summary>Whoever has brought the hill home finds it moored from then on.</summary>
[Singleton]
public sealed class MissingHillManager : Component, IBean, IPostResolved
{
    /// <summary>The quest at whose end it is moored.</summary>
    private const string LastQuest = "TestLineExternal/Quest01";

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;

    public void PostResolved() => loadSceneManager.AddListener<LoadSceneEvent>(loaded =>
    {
        if (loaded.SceneContainer.SceneType == SceneType.Location && loaded.Scene!.Find<MissingHill>() is { } hill && globalQuestManager.IsQuestFinished(LastQuest))
            hill.State = HillState.Moored;
    }, EventContextType.Scene);
}
