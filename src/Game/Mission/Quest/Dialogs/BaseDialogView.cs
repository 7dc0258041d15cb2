using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Mission.Quest.Dialogs;

public interface IBaseDialogView : IView
{
    void SetQuestPlayerPortrait();

    void SetNPCQuestPortrait(string model);

    void HidePortrait();

    /// <summary>Shows or hides the phone, which takes the place of a missing portrait.</summary>
    void TogglePhoneIcon(bool status);

    /// <summary>Shows a line. Returns the seconds until it begins, since the phone may ring first.</summary>
    float ShowReplica(string actorName, string replicaText, bool isDark);
}

/// <summary>
/// The panel at the foot of the screen on which a line is typed, with the speaker's name. It has a portrait of whoever the camera does not show.
/// </summary>
public abstract class BaseDialogView : BaseView, IBaseDialogView, IBackButtonListener
{
    /// <summary>Width of the panel without a portrait, beside which the speaker stands.</summary>
    protected const float SheetWidth = 976, SheetHeight = 196;

    private const float PortraitSize = 256, TextStart = PortraitSize + 64, TextMargin = 56;

    [Inject] private IQuestPortraitSetter portraitSetter = null!;

    private SceneObject speakerPortraitHolder = null!, phoneImage = null!, actorPanel = null!;
    private ImageVisual speakerPortrait = null!;
    private Label actorText = null!;

    protected DialogTyper DialogTyper { get; private set; } = null!;

    protected SceneObject Sheet { get; private set; } = null!;

    public abstract void BackButtonClicked(bool isSceneContext);

    public override void Close()
    {
        base.Close();
        if (IsAlive) HidePortrait();
    }

    public void SetQuestPlayerPortrait()
    {
        portraitSetter.ShowPlayer();
        ShowPortrait();
    }

    public void SetNPCQuestPortrait(string model)
    {
        portraitSetter.ShowNPC(model);
        ShowPortrait();
    }

    public void HidePortrait()
    {
        speakerPortraitHolder.IsActive = false;
        portraitSetter.DeleteRenderTexture();
    }

    public void TogglePhoneIcon(bool status)
    {
        phoneImage.IsActive = status && !speakerPortraitHolder.IsActive;
        actorPanel.IsActive = actorText.Text != "";
        float start = phoneImage.IsActive || speakerPortraitHolder.IsActive ? TextStart : TextMargin;
        Sewing.AreaOf(DialogTyper).Fill(start, actorPanel.IsActive ? 52 : 72, TextMargin, 12);
        actorPanel.Get<Rectangle>().Position = new(start - 20, 28);
        Sheet.Get<Rectangle>().Size = new(SheetWidth + start - TextMargin, SheetHeight);
    }

    public float ShowReplica(string actorName, string replicaText, bool isDark)
    {
        actorText.Text = actorName;
        float delay = Prepare(isCard: actorName == "", isDark);
        DialogTyper.TypeDialog(replicaText, delay);
        return delay;
    }

    /// <summary>Makes the screen ready for a line. Returns the seconds until it may begin.</summary>
    /// <param name="isCard">Whether nobody says it: a title card.</param>
    /// <param name="isDark">Whether only the words are to be seen.</param>
    protected virtual float Prepare(bool isCard, bool isDark) => 0;

    /// <param name="foot">Distance from the lower edge of the screen.</param>
    protected void BuildSheet(SceneObject screen, float foot)
    {
        Sheet = screen.AddArea("Sheet").Place(Spot.LowerLeft, Metrics.Margin, foot, SheetWidth, SheetHeight).Object;
        Sheet.Add(new Backdrop(BackdropKind.Sheet));
        var line = Sheet.AddArea("Line").Object;
        DialogTyper = line.Add(new DialogTyper { DialogText = line.Add(new Label { Style = Letters.Speech, Colour = Palette.Ink, Wraps = true, MostLines = 3 }) });

        speakerPortraitHolder = AddWindow("Portrait");
        speakerPortrait = speakerPortraitHolder.AddArea("Face").Fill(8, 0, 8, 8).Object.Add(new ImageVisual { Colour = Colour.White });
        phoneImage = AddWindow("Phone");
        Sewing.AreaOf(phoneImage.AddIcon("Icon", "phone", Palette.Cloth, 128)).Place(Spot.Middle, 0, 0, 128, 128);

        actorPanel = Sheet.AddArea("Speaker").Place(Spot.UpperLeft, TextStart - 20, -28, 0, 56).Fit(height: false).Object;
        actorPanel.Add(new NameFlag());
        actorPanel.Add(new Stack { IsRow = true, Padding = new(20, 0, 44, 0) });
        actorText = actorPanel.AddLabel("Name", "", Letters.Label, Palette.Cloth);
        Sewing.AreaOf(actorText).Fit(height: false);

        SceneObject AddWindow(string name)
        {
            var window = Sheet.AddArea(name).Place(Spot.LowerLeft, 24, 24, PortraitSize, PortraitSize).Object;
            window.IsActive = false;
            window.Add(new Backdrop(BackdropKind.Plate));
            return window;
        }
    }

    private void ShowPortrait() => (speakerPortraitHolder.IsActive, speakerPortrait.Source) = (true, portraitSetter.GetPortraitTexture());

    private sealed class NameFlag : Visual
    {
        public override void Paint(IPaper paper, Vector2 size) => paper.Flag(Vector2.Zero, size, Palette.Ink);
    }
}
