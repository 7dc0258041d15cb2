/*
 * Invites the player to the arena, at most once after each PostResolved, and carries out his
 * answer. PostResolved must run first: it loads the count of refusals and the entry flag, and
 * derives the lock from both. CheckArenaAnnouncement opens the view once no condition holds it
 * back; the answer returns through OpenArenaScene or CancelArenaAnnouncement, which save what must
 * outlast the session.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;

namespace Halyard.Game.Global.Interface.News;

public sealed class AnnouncementManager : Component, IAnnouncementManager, IPostResolved
{
    private const string ViewArenaBannerKey = "LockArenaBanner", EnterArenaKey = "EnterArena";
    private const int MaxViewArenaNumber = 3;
    private const double StartDelayInterval = 60;

    /// <summary>Real seconds for which the announcement takes no answer, since a key pressed by then was meant for the menu.</summary>
    private const double DeafSeconds = 0.6;

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IAnnouncementView announcementView = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    /// <summary>
    /// The lock itself is not saved: PostResolved works it out from the two saved values, and
    /// showing the invitation sets it.
    /// </summary>
    private bool lockArenaBanner, enteredToArena;
    private int cancelArenaViewCounter;
    private double delayTime, deafUntil;

    private bool TakesAnswer => announcementView.IsActive() && Clock.UnscaledNow >= deafUntil;

    public string ArenaQuestName { get; init; } = "Arena/Enter";
    public string ArenaSceneName { get; init; } = "ArenaLocation1";
    public bool DisableArenaAnnouncement { get; init; }

    public void PostResolved()
    {
        cancelArenaViewCounter = preferenceManager.LoadValue(ViewArenaBannerKey, 0);
        enteredToArena = preferenceManager.LoadValue(EnterArenaKey, false);
        // A finished arena quest counts as an entry even where the flag was not saved. This must
        // come before the lock is worked out, which reads enteredToArena.
        if (!enteredToArena && ArenaQuestName.Length > 0
            && preferenceManager.LoadValue(GlobalQuestManager.FinishedQuestsKey, new HashSet<string>()).Contains(ArenaQuestName)) RememberEntry();
        // Both are needed: after three refusals without an entry, or an entry with two refusals,
        // the invitation may still come.
        lockArenaBanner = cancelArenaViewCounter >= MaxViewArenaNumber && enteredToArena;
        // Whoever comes from a quest elsewhere, perhaps from the end of the story, is left alone at first.
        loadSceneManager.AddListener<LoadSceneEvent>(_ => delayTime = Clock.Now + StartDelayInterval, EventContextType.Global);
        // Where play goes on without an answer, it must not keep the pointer.
        canvasManager.AddListener<PauseDeactivateEvent>(_ => announcementView.Close(), EventContextType.Global);
    }

    public void CheckArenaAnnouncement()
    {
        // The moment of delayTime itself is still too early: a scene loaded at 100 holds the
        // invitation back until the clock is past 160.
        if (DisableArenaAnnouncement || lockArenaBanner || Clock.Now <= delayTime) return;
        if (gameConditionManager.IsQuestActive() || gameConditionManager.IsTutorialActive() || loadSceneManager.IsLocationSceneLoaded(ArenaSceneName)) return;
        if (!globalQuestManager.IsOpen(ArenaQuestName)) return;
        // Set on showing and not on answering, so that a banner closed without an answer does not
        // come back either.
        lockArenaBanner = true;
        announcementView.OpenAndShowBonus(!enteredToArena);
        delayTime = Clock.Now + StartDelayInterval;
        deafUntil = Clock.UnscaledNow + DeafSeconds;
    }

    public void OpenArenaScene()
    {
        // While a quest runs or is being prepared, the answer is dropped and the view stays open.
        if (!TakesAnswer || gameConditionManager.IsQuestActive() || gameConditionManager.PreparingForQuest()) return;
        announcementView.Close();
        // It begins in the city, wherever he is now, unless he may not leave here.
        globalQuestManager.PrepareAndStartQuest(ArenaQuestName);
        // The start may come to nothing, so an entry is remembered only if a quest is now active
        // or in preparation. Otherwise the bonus stays on offer.
        if (!enteredToArena && (gameConditionManager.IsQuestActive() || gameConditionManager.PreparingForQuest())) RememberEntry();
    }

    public void CancelArenaAnnouncement()
    {
        if (!TakesAnswer) return;
        // The count stops at three, and bears on the lock only when PostResolved next reads it.
        cancelArenaViewCounter = Math.Clamp(cancelArenaViewCounter + 1, 0, MaxViewArenaNumber);
        preferenceManager.SaveValue(ViewArenaBannerKey, cancelArenaViewCounter);
        announcementView.Close();
    }

    private void RememberEntry()
    {
        enteredToArena = true;
        preferenceManager.SaveValue(EnterArenaKey, true);
    }
}
