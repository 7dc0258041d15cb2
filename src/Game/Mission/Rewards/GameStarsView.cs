/*
 * Shows a result as a row of stars, a score line and a line about the record, with one button to
 * go on. AddTo builds the whole pop-up hidden and adds its controller to the same object. While it
 * is open, the controller drives ShowResult and SetActiveResultStar each frame, whereas the star
 * scores and the record are written by calls from elsewhere. ShowRecord has to follow Open, which
 * blanks that line.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.Rewards;

/// <summary>The pop-up with the stars and the score of a quest or a mini-game.</summary>
public interface IGameStarsView : IView
{
    int StarCount { get; }

    void ShowResult(int score, bool isTimerQuest);

    /// <summary>Writes on each star what it takes.</summary>
    void ShowStarScores(int[] scores, bool isTimerQuest);

    void SetActiveResultStar(int starNumber, bool value);

    /// <summary>Tells how the score compares with the best one before it.</summary>
    void ShowRecord(int before, bool isBroken);
}

public sealed class GameStarsView : BaseView, IGameStarsView, IBackButtonListener
{
    /// <summary>
    /// Key under which each star's motion is stored and played, so both uses have to share it.
    /// </summary>
    private const string Light = nameof(Light);

    [Inject] private IGameStarsUIController controller = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private SceneObject[] starsObjects = [];
    private Label[] starScores = [];
    private Label scoreText = null!, record = null!;

    public int StarCount => starsObjects.Length;

    public static void AddTo(SceneObject canvas)
    {
        var cover = canvas.AddBackdrop("Stars", BackdropKind.Veil, 0.62f).Fill().Object;
        cover.IsActive = false;
        cover.Add(new GameStarsUIController());
        var view = cover.Add(new GameStarsView());
        view.starsObjects = [AddStar(-250, -110, 200), AddStar(0, -160, 260), AddStar(250, -110, 200)];
        // Scores are made from the stars in order, so one index serves both arrays;
        // SetActiveResultStar relies on that.
        view.starScores = [.. view.starsObjects.Select(AddScore)];
        view.scoreText = cover.AddLabel("Score", "", Letters.Poster, Palette.Cloth, align: TextAlign.Centre);
        Sewing.AreaOf(view.scoreText).Place(Spot.Middle, 0, 100, 1200, 160);
        view.record = cover.AddLabel("Record", "", Letters.Lead, Palette.Amber, align: TextAlign.Centre);
        Sewing.AreaOf(view.record).Place(Spot.Middle, 0, 196, 900, 48);
        var close = cover.AddButton("CloseStars", "Continue", view.Close, Weight.Main);
        close.Area.Place(Spot.Middle, 0, 270, 380, 72);
        cover.Add(new FocusScope { First = close });

        // Makes two icons: a dark one that is there from the start, and inside it the amber one,
        // which stays inactive until the star is earned. The amber one is returned, since that is
        // what gets switched.
        SceneObject AddStar(float x, float y, float size)
        {
            var place = Sewing.AreaOf(cover.AddIcon("Empty", "star", Palette.InkRaised, size)).Place(Spot.Middle, x, y, size, size);
            var star = Sewing.AreaOf(place.Object.AddIcon("Star", "star", Palette.Amber, size)).Fill().Object;
            star.IsActive = false;
            star.Add(new Motions()).With(Light, new(0.3f, Global.Interface.Look.Moves.Arrive) { Scale = 1.7f, Opacity = 0 });
            return star;
        }

        // The label hangs on the star's parent, not on the star, so what a star takes can be read
        // while the star itself is still off.
        static Label AddScore(SceneObject star)
        {
            var label = star.Parent!.AddLabel("Score", "", Letters.Heading, Palette.Cloth, align: TextAlign.Centre);
            Sewing.AreaOf(label).Place(Spot.Middle, 0, 12, 160, 60);
            return label;
        }
    }

    public override IUIController? GetCurrentController() => controller;

    public override ViewType GetViewType() => ViewType.PopUp;

    public void BackButtonClicked(bool isSceneContext) => Close();

    public override void Open()
    {
        // Without this, a result for which nobody calls ShowRecord would show the record line of
        // an earlier one.
        record.Text = "";
        base.Open();
    }

    /// <summary>
    /// The earlier best is written only if it still stands; for a broken record the number is not
    /// used.
    /// </summary>
    public void ShowRecord(int before, bool isBroken)
        => (record.Text, record.Colour) = isBroken ? (localizationManager.Translate("New best"), Palette.Amber)
            : (localizationManager.Translate(new("Best so far"), [before]), Palette.Cloth);

    public void ShowResult(int score, bool isTimerQuest) => scoreText.Text = Written(score, isTimerQuest);

    public void ShowStarScores(int[] scores, bool isTimerQuest)
    {
        // Stars without a score are blanked and surplus scores are ignored: two scores for three
        // stars leave the third label empty.
        for (int star = 0; star < starScores.Length; star++) starScores[star].Text = star < scores.Length ? Written(scores[star], isTimerQuest) : "";
    }

    public void SetActiveResultStar(int starNumber, bool value)
    {
        // The controller calls this each frame for each star, so an unchanged state has to end
        // here, or the motion and the sound would start again every frame. A number outside the
        // array is ignored too.
        if (starsObjects.ElementAtOrDefault(starNumber) is not { } star || star.IsActive == value) return;
        star.IsActive = value;
        starScores[starNumber].Colour = value ? Palette.Ink : Palette.Cloth;
        // Going dark is silent; it happens when the pop-up opens again and the stars of the last
        // result are cleared.
        if (!value) return;
        star.Get<Motions>().Play(Light);
        soundManager.PlayOneShotUI(SoundType.ButtonClick);
    }

    private static string Written(int score, bool isTime) => isTime ? Durations.Minutes(score) : $"{score}";
}
