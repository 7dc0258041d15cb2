/*
 * Presents the score of an arena run. The controller listens for the end of a run, fetches the
 * result from the arena manager, opens the pop-up and pushes each figure into it through the view
 * interface. The view only formats what it is given and sends its button and the back button to
 * the controller, which closes it and opens the rank board. AddTo builds the dialog and puts
 * controller and view on the same cover object.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Hud;

namespace Halyard.Game.Mission.Activity.Arena;

public interface IArenaRunResultView : IView
{
    void SetTimeBonusValue(int seconds);

    void SetTimeBonusRating(int rating);

    void SetWaveBonusValue(int waves);

    void SetWaveBonusRating(int rating);

    void SetTotalRating(int rating);

    /// <param name="before">The most waves of any run before; 0 hides it.</param>
    void SetRecord(int before, bool isBroken);
}

/// <summary>Shows what a run was worth as soon as it is over, and then the rank board.</summary>
public sealed class ArenaRunResultUiController : PausingUIController, IBean, IPostResolved
{
    [Inject] private IArenaManager arenaManager = null!;
    [Inject] private IArenaRunResultView view = null!;
    [Inject] private IArenaRankView rankView = null!;

    /// <summary>
    /// The event carries no figures, so Show asks the manager for them. That works because the
    /// event is raised once the run has been scored.
    /// </summary>
    public void PostResolved() => arenaManager.AddListener<ArenaRunFinishedEvent>(_ => Show(), EventContextType.Scene);

    public void OkButtonClicked()
    {
        view.Close();
        rankView.Open();
    }

    private void Show()
    {
        var run = arenaManager.GetLastRunRatingResult();
        view.Open();
        // The cast drops the fraction: 83.9 seconds are shown as 83.
        view.SetTimeBonusValue((int)run.TotalTime);
        view.SetTimeBonusRating(run.TotalTimeScore);
        view.SetWaveBonusValue(run.FinishedWavesCount);
        view.SetWaveBonusRating(run.FinishedWavesScore);
        view.SetTotalRating(run.TotalScore);
        // Only more waves than before make a record. With 7 before, a run of 7 still shows the old
        // best, and a run of 8 is a new one.
        view.SetRecord(arenaManager.RecordBefore, run.FinishedWavesCount > arenaManager.RecordBefore);
    }
}

public sealed class ArenaRunResultView : BaseView, IArenaRunResultView, IBackButtonListener
{
    [Inject] private ArenaRunResultUiController controller = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private SceneObject banner = null!;
    private Label timeValue = null!, timeRating = null!, waveValue = null!, waveRating = null!, record = null!, total = null!;

    /// <summary>
    /// Rows and labels are added from top to bottom as they are to be read. The texts that depend
    /// on the run start empty and are filled by the setters.
    /// </summary>
    public static void AddTo(SceneObject canvas)
    {
        var (cover, banner) = canvas.AddBannerDialog("ArenaRun", 760);
        cover.Add(new ArenaRunResultUiController());
        var view = cover.Add(new ArenaRunResultView { banner = banner });
        banner.AddLabel("Title", "Arena/RunOver", Letters.Heading, Palette.Ink, align: TextAlign.Centre);
        (view.waveValue, view.waveRating) = AddRow("Waves", "Arena/Waves");
        view.record = banner.AddLabel("Record", "", Letters.Label, Palette.ClothQuiet);
        (view.timeValue, view.timeRating) = AddRow("Time", "Arena/Time");
        view.total = banner.AddLabel("Total", "", Letters.Title, Palette.TealDeep, align: TextAlign.Centre);
        // The lambda reads the controller field at the click and not here, where injection has not
        // filled it yet.
        cover.Add(new FocusScope { First = banner.AddAnswers().AddButton("CloseArenaRun", "Continue", () => view.controller.OkButtonClicked(), Weight.Main) });

        (Label, Label) AddRow(string name, string key)
        {
            var row = banner.AddArea(name);
            row.Size = new(0, 52);
            Sewing.AreaOf(row.Object.AddLabel("Name", key, Letters.Lead, Palette.Ink)).Place(Spot.Left, 0, 0, 300, 48);
            var value = row.Object.AddLabel("Value", "", Letters.Lead, Palette.ClothQuiet, align: TextAlign.End);
            // The offset of 150 clears the rating's width of 140, so the two right-aligned texts
            // keep 10 apart.
            Sewing.AreaOf(value).Place(Spot.Right, 150, 0, 160, 48);
            var rating = row.Object.AddLabel("Rating", "", Letters.Heading, Palette.TealDeep, align: TextAlign.End);
            Sewing.AreaOf(rating).Place(Spot.Right, 0, 0, 140, 48);
            return (value, rating);
        }
    }

    public override IUIController? GetCurrentController() => controller;

    public override ViewType GetViewType() => ViewType.PopUp;

    /// <summary>Drops the result in, after the quest's own reward has been shown.</summary>
    public override void OnFocus()
    {
        banner.IsActive = true;
        base.OnFocus();
    }

    public override void OnFocusLost()
    {
        // Hidden for as long as something else has the focus; OnFocus brings it back.
        banner.IsActive = false;
        base.OnFocusLost();
    }

    /// <summary>
    /// Takes the same way as the button, so going back also leads to the rank board.
    /// </summary>
    public void BackButtonClicked(bool isSceneContext) => controller.OkButtonClicked();

    public void SetTimeBonusValue(int seconds) => timeValue.Text = Durations.Short(seconds);

    public void SetTimeBonusRating(int rating) => timeRating.Text = $"+{rating}";

    public void SetWaveBonusValue(int waves) => waveValue.Text = $"{waves}";

    public void SetWaveBonusRating(int rating) => waveRating.Text = $"+{rating}";

    public void SetTotalRating(int rating) => total.Text = $"+{rating}";

    public void SetRecord(int before, bool isBroken)
    {
        // Hidden only if there is neither an old record nor a new one, which means a run without a
        // single beaten wave and none before it.
        record.Object.IsActive = isBroken || before > 0;
        (record.Text, record.Colour) = isBroken ? (localizationManager.Translate("New best"), Palette.TealDeep)
            : (localizationManager.Translate(new("Best so far"), [before]), Palette.ClothQuiet);
    }
}
