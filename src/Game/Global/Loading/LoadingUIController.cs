using Halyard.City.Storage;
using Halyard.Engine.Routines;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Tutorial;

namespace Halyard.Game.Global.Loading;

[Singleton]
public sealed class LoadingUIController : BaseUIController, ILoadingUIController, ITimeScaleChanger
{
    /// <summary>Time constant in seconds with which the shown progress approaches its end; nobody knows how long a load takes.</summary>
    private const float ProgressTime = 30;

    /// <summary>Seconds for which a long load shows one thing and its texts.</summary>
    private const float SubjectSeconds = 13;

    private const float CloseViewDelay = 0.1f;
    private const int FirstProgress = 2, StopUpdateProgressValue = 99;

    /// <summary>A hint about the Line, which a new player has to earn yet.</summary>
    private const string AboutLine = "Hint1";

    private static readonly string[] HintKeys = ["Hint2", "Hint3", "Hint4", "Hint5", "Hint6", "Hint7", "Hint8"];

    /// <summary>What a new player sees first: models, and texts that tell where he is, who he is, and who waits for him.</summary>
    private static readonly (string Model, string TitleKey, string AboutKey)[] Prologue =
    [
        ("city/moored_piano", "Halyard", "About Halyard"), ("city/lamp_iron", "Ivo Marl", "About Ivo Marl"),
        ("city/sandwich", "Dot Hawser", "About Dot Hawser"),
    ];

    private readonly EventController<LoadingEvent, LoadingEventParameters> eventController = new();

    [Inject] private readonly ILoadingView loadingView = null!;
    [Inject] private readonly LoadingPreview loadingPreview = null!;
    [Inject] private readonly IDatabaseManager databaseManager = null!;
    [Inject] private readonly ILocalizationManager localizationManager = null!;
    [Inject] private readonly ITimeScaleManager timeScaleManager = null!;
    [Inject] private readonly IPreferenceManager preferenceManager = null!;
    private float waited;
    private int subjects;
    private double? subjectEnd;
    private int displayedValue;
    private bool isClosing;

    EventController<LoadingEvent, LoadingEventParameters> IEventController<LoadingEvent, LoadingEventParameters>.Events => eventController;

    public void OpenLoading()
    {
        if (isClosing) StopRoutines();
        isClosing = false;
        if (IsOpened) return;
        OnOpen();
        eventController.RaiseEvent<LoadingEvent>(new(true));
    }

    public void CloseLoading()
    {
        if (!IsOpened || isClosing) return;
        StartRoutine(CloseSoon());
    }

    public override void OnOpen()
    {
        base.OnOpen();
        (waited, subjects, displayedValue) = (0, 0, 0);
        World.Interlude.Moving += MoveOn;
        loadingView.Open();
        ShowNextSubject();
    }

    public override void OnClose()
    {
        base.OnClose();
        World.Interlude.Moving -= MoveOn;
        timeScaleManager.Resume(this);
        loadingView.Close();
        loadingPreview.Hide();
    }

    protected override void OnFrame()
    {
        if (!IsOpened) return;
        MoveOn(Clock.UnscaledDelta);
        // Its time begins with the second frame, since the first one may take seconds before anything is seen.
        subjectEnd ??= Clock.RealNow + SubjectSeconds;
        if (Clock.RealNow >= subjectEnd && !isClosing) ShowNextSubject();
        if (CityStore.IsBuilding) loadingView.SetHint(localizationManager.Translate("BuildingCity"));
    }

    private void ShowNextSubject()
    {
        int index = subjects++;
        subjectEnd = null;
        bool isNewcomer = Lessons.IsTutorialDue(World, preferenceManager);
        string[] hints = isNewcomer ? HintKeys : [AboutLine, .. HintKeys];
        loadingView.SetHint(localizationManager.Translate(World.Random.Pick(hints)));
        if (index < Prologue.Length && isNewcomer)
        {
            var (model, titleKey, aboutKey) = Prologue[index];
            loadingPreview.Show(model, default);
            loadingView.SetContent(localizationManager.Translate(titleKey), localizationManager.Translate(aboutKey));
            return;
        }
        var items = databaseManager.GetAllInfoByType<ShopItemInfo>().Where(item => item.IsToShowInPreviewOnLoadScreen && item.ShopModel != "").ToList();
        var selectedItem = items.Random(World.Random);
        loadingPreview.Show(selectedItem?.ShopModel ?? "", selectedItem?.PreviewScreenRotationAngles ?? default);
        if (selectedItem != null)
            loadingView.SetContent(localizationManager.Translate(selectedItem.TitleKey), localizationManager.Translate(selectedItem.DescriptionKey));
    }

    private void MoveOn(float seconds)
    {
        if (isClosing && displayedValue == 100) return;
        waited += seconds;
        float share = Math.Min(1, waited / ProgressTime);
        // Quick at first, slower and slower towards the end.
        float progress = StopUpdateProgressValue - (StopUpdateProgressValue - FirstProgress) * MathF.Pow(1 - share, 3);
        if ((int)progress == displayedValue) return;
        displayedValue = (int)progress;
        loadingView.SetLoadingPercent(displayedValue);
    }

    private IEnumerator<Wait> CloseSoon()
    {
        isClosing = true;
        if (!World.Scenes.WaitsForPreparation)
        {
            // The place is there already, and nothing may befall the hero before he sees it. It gets a frame to say what it still needs.
            timeScaleManager.Pause(this);
            do yield return Wait.NextFrame;
            while (World.Preload.IsBusy);
            // People, cars and all that lives begin now: the first moments cost most, and nobody misses them.
            timeScaleManager.Resume(this);
        }
        loadingView.SetLoadingPercent(displayedValue = 100);
        yield return Wait.RealSeconds(CloseViewDelay);
        isClosing = false;
        OnClose();
        eventController.RaiseEvent<LoadingEvent>(new(false));
    }
}
