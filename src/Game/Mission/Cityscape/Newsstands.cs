/*
 * Puts the latest issue on the placards of the kiosks: NewsstandManager gets it by way of the
 * database and the global quests, and Newsstands passes its number to the surfaces.
 */
using Halyard.City.Look;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>The city's kiosks, which all show the same placards.</summary>
public sealed class Newsstands(Surfaces surfaces) : Component
{
    public void Show(LanternIssue issue) => surfaces.ShowNews(issue.Number);
}

/// <summary>Changes the placards of the kiosks with the story's progress.</summary>
[Singleton]
public sealed class NewsstandManager : Component, IBean, IPostResolved
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private IQuestManager questManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;

    public void PostResolved()
    {
        // Covers progress made before this location was loaded; the listener below covers what
        // changes while it is open.
        loadSceneManager.OnLocation(_ => Show());
        questManager.AddListener<QuestEvent>(_ => Show(), EventContextType.Scene);
    }

    /// <summary>
    /// Without kiosks in the scenes, the null-conditional call skips the lookup of the issue as
    /// well.
    /// </summary>
    private void Show() => World.Scenes.FindComponent<Newsstands>()?.Show(LanternIssue.Latest(databaseManager, globalQuestManager));
}
