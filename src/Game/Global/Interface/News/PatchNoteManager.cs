using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Interface.News;

/// <summary>Announces new features: in the main menu always, on a screen of its own once for each version.</summary>
public sealed class PatchNoteManager : Component, IPatchNoteManager, IPostResolved
{
    private const double DelayInterval = 2;
    private const string VersionsKey = "FeatureVersions";

    private readonly List<PatchNoteInfo> patchNoteInfos = [];

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IPatchNoteView patchNoteView = null!;
    [Inject] private IMainUIView mainUiView = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IMainUIAnnouncements mainUiAnnouncements = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorId = null!;
    private List<string> previouslyShownVersions = [];
    private bool hasBeenShownPreviously = true;
    private double delayTime;

    public required NewFeaturesData NewFeaturesContainer { get; init; }

    public void PostResolved()
    {
        previouslyShownVersions = preferenceManager.LoadValue(VersionsKey, new List<string>());
        hasBeenShownPreviously = previouslyShownVersions.Contains(NewFeaturesContainer.RelevantGameVersion);
        delayTime = Clock.Now + DelayInterval;
        Announce();
        localizationManager.AddListener<LanguageChangedEvent>(_ => Announce(), EventContextType.Global);
    }

    public void GetPatchNoteInfos(List<PatchNoteInfo> into) => into.AddRange(patchNoteInfos);

    public bool CheckConditionsAndShow(bool forceCheck)
    {
        if (hasBeenShownPreviously || gameConditionManager.isFirstSession() || patchNoteInfos.Count == 0) return false;
        if (gameConditionManager.IsQuestActive() || gameConditionManager.IsTutorialActive() || Clock.Now < delayTime || !mainUiView.IsActive()) return false;
        OpenPatchNote(-1);
        return true;
    }

    private void Announce()
    {
        foreach (var note in patchNoteInfos) mainUiAnnouncements.RemoveAnnouncement(note.Id);
        patchNoteInfos.Clear();
        foreach (var feature in NewFeaturesContainer.FeatureInfos)
        {
            int id = runtimeGeneratorId.GetUniqueID();
            string title = localizationManager.Translate(feature.Title);
            patchNoteInfos.Add(new(id, title, localizationManager.Translate(feature.Description), feature.Image, feature.ShopItemName, feature.ThemeColor));
            mainUiAnnouncements.AddAnnouncement(new(id, feature.Icon, title, feature.ThemeColor, OpenPatchNote));
        }
    }

    private void OpenPatchNote(int id)
    {
        if (!hasBeenShownPreviously)
        {
            previouslyShownVersions.Add(NewFeaturesContainer.RelevantGameVersion);
            preferenceManager.SaveValue(VersionsKey, previouslyShownVersions);
            hasBeenShownPreviously = true;
        }
        patchNoteView.Open();
        if (id != -1) patchNoteView.SelectPatchNote(id);
    }
}
