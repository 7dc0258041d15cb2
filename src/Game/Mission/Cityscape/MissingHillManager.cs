using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Quests;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>Updates the state of the hill with the story's progress.</summary>
[Singleton]
public sealed class MissingHillManager : Component, IBean, IPostResolved
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private IQuestManager questManager = null!;

    public void PostResolved()
    {
        loadSceneManager.OnLocation(_ => Show());
        questManager.AddListener<QuestEvent>(_ => Show(), EventContextType.Scene);
    }

    private void Show()
    {
        if (World.Scenes.FindComponent<MissingHill>() is not { } hill) return;
        var plan = hill.Plan;
        foreach (var (quest, state) in (ReadOnlySpan<(string, HillState)>)
            [(plan.Opens, HillState.Park), (plan.Moors, HillState.Moored), (plan.Holds, HillState.Held), (plan.Shows, HillState.Adrift)])
        {
            if (!globalQuestManager.IsQuestFinished(quest)) continue;
            hill.State = state;
            return;
        }
    }
}
