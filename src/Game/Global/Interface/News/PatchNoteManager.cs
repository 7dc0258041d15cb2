/*
 * Keeps the list of current notes, the newspaper's latest issue first and then the features the
 * player may know of, and mirrors it as notices in the main menu. PostResolved loads which
 * versions were shown and calls Announce, which runs again on a change of language, or on a pause
 * if the story has moved on. CheckConditionsAndShow and the notices both end in OpenPatchNote,
 * which marks the version as shown and opens the view.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Tutorial;

namespace Halyard.Game.Global.Interface.News;

/// <summary>Announces the city's news and new features: in the main menu always, the latter on a screen of its own once for each version.</summary>
public sealed class PatchNoteManager : Component, IPatchNoteManager, IPostResolved
{
    private const double DelayInterval = 2;
    private const string VersionsKey = "FeatureVersions";
    private const string Newspaper = "Halyard Lantern";

    private readonly List<PatchNoteInfo> patchNoteInfos = [];

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IPatchNoteView patchNoteView = null!;
    [Inject] private IMainUIView mainUiView = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IMainUIAnnouncements mainUiAnnouncements = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorId = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    private List<string> previouslyShownVersions = [];
    /// <summary>
    /// True until PostResolved has read the saved versions, so nothing can open by itself before
    /// that.
    /// </summary>
    private bool hasBeenShownPreviously = true;

    /// <summary>Whether the program began with the tutorial before him. To such a player nothing is new yet, since all is.</summary>
    private bool isNewPlayer;

    private double delayTime;
    /// <summary>
    /// The issue now in the list, kept to tell at a pause whether a later one is out.
    /// </summary>
    private LanternIssue? issue;

    public required NewFeaturesData NewFeaturesContainer { get; init; }

    /// <summary>
    /// Evaluated anew at each use, so a quest finished in the meantime lets its feature in.
    /// </summary>
    private IEnumerable<FeatureInfo> KnownFeatures
        => NewFeaturesContainer.FeatureInfos.Where(feature => feature.After == "" || globalQuestManager.IsQuestFinished(feature.After));

    public void PostResolved()
    {
        previouslyShownVersions = preferenceManager.LoadValue(VersionsKey, new List<string>());
        hasBeenShownPreviously = previouslyShownVersions.Contains(NewFeaturesContainer.RelevantGameVersion);
        // Read once and kept, so finishing the tutorial does not make the screen pop up in the
        // same session.
        isNewPlayer = Lessons.IsTutorialDue(World, preferenceManager);
        delayTime = Clock.Now + DelayInterval;
        Announce();
        localizationManager.AddListener<LanguageChangedEvent>(_ => Announce(), EventContextType.Global);
        // One note is the newspaper, hence the - 1: with three features the list holds four notes,
        // and a fourth known feature makes 4 differ from 3. Without a change the notices and their
        // ids are left alone.
        canvasManager.AddListener<PauseActivateEvent>(_ =>
        {
            // The story may have gone on since.
            if (LanternIssue.Latest(databaseManager, globalQuestManager) != issue || KnownFeatures.Count() != patchNoteInfos.Count - 1) Announce();
        }, EventContextType.Global);
    }

    public void GetPatchNoteInfos(List<PatchNoteInfo> into) => into.AddRange(patchNoteInfos);

    public bool CheckConditionsAndShow(bool forceCheck)
    {
        // A version already shown and a new player rule the screen out for good in this session;
        // the conditions on the next line may have passed by a later call.
        if (hasBeenShownPreviously || isNewPlayer || gameConditionManager.isFirstSession() || patchNoteInfos.Count == 0) return false;
        if (gameConditionManager.IsQuestActive() || gameConditionManager.IsTutorialActive() || Clock.Now < delayTime || !mainUiView.IsActive()) return false;
        // No note has the id -1: it stands for no choice, and the view stays on its first tab.
        OpenPatchNote(-1);
        return true;
    }

    private void Announce()
    {
        // The ids must be taken before the list is cleared, or the old notices could not be
        // removed below.
        int[] old = [.. patchNoteInfos.Select(note => note.Id)];
        patchNoteInfos.Clear();
        issue = LanternIssue.Latest(databaseManager, globalQuestManager);
        // The issue is dressed up as a feature so that Add can treat both alike. Its empty shop
        // item keeps the show button hidden.
        Add(new(issue.HeadlineKey, issue.NewsKey, "speech", "", "speech", Palette.Amber), Newspaper);
        foreach (var feature in KnownFeatures) Add(feature, localizationManager.Translate(feature.Title));
        // Last of all, since the open menu takes the notice away where none is left.
        foreach (int id in old) mainUiAnnouncements.RemoveAnnouncement(id);
    }

    /// <param name="caption">For lists and for the notice in the main menu, where a headline has no room.</param>
    private void Add(FeatureInfo feature, string caption)
    {
        // A new id at each Announce, even for the same feature, so old and new notices can stand
        // side by side until the old ones go.
        int id = runtimeGeneratorId.GetUniqueID();
        var (title, description) = (localizationManager.Translate(feature.Title), localizationManager.Translate(feature.Description));
        patchNoteInfos.Add(new(id, title, description, feature.Image, feature.ShopItemName, feature.ThemeColor) { Caption = caption });
        mainUiAnnouncements.AddAnnouncement(new(id, feature.Icon, caption, feature.ThemeColor, OpenPatchNote));
    }

    /// <summary>
    /// Opening from a notice also counts as shown, so the screen will not come up by itself
    /// afterwards. The version is added and saved only the first time.
    /// </summary>
    private void OpenPatchNote(int id)
    {
        if (!hasBeenShownPreviously)
        {
            previouslyShownVersions.Add(NewFeaturesContainer.RelevantGameVersion);
            preferenceManager.SaveValue(VersionsKey, previouslyShownVersions);
            hasBeenShownPreviously = true;
        }
        patchNoteView.Open();
        // Must follow the opening, because the controller's OnOpen refreshes the view, and that
        // goes back to the first tab.
        if (id != -1) patchNoteView.SelectPatchNote(id);
    }
}
