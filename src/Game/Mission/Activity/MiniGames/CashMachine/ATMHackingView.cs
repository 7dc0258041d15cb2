/*
 * Shows the cash machine's path and turns pointer input into movement of the handle. A drag moves
 * the handle from here, while stick and keys reach it through the controller's Steer; both end in
 * MoveHandle. The controller reads HandlePosition back to judge whether the handle is still on the
 * path, and answers through ResetPosition. AddTo has to build the screen before anything else is
 * called, since Build creates the path, clock and labels that the other methods use.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.Activity.MiniGames.CashMachine;

/// <summary>
/// The screen of a cash machine: a path, and a handle that has to be dragged along it. Positions count from the lower left corner of the path's area.
/// </summary>
public interface IATMHackingView : IView
{
    float Width { get; }

    float Height { get; }

    Vector2 HandlePosition { get; }

    /// <summary>Whether the pointer drags the handle.</summary>
    bool IsDragged { get; }

    void SetTime(int time, int stars);

    /// <summary>Draws the path and puts the handle on its first point.</summary>
    void CreateGraphicScheme(Vector2[] scheme, float width);

    /// <summary>
    /// Positions outside the area are clamped to its edge, so HandlePosition can differ from what
    /// was asked for.
    /// </summary>
    void MoveHandle(Vector2 position);

    /// <param name="heat">How far the penny is too fast for a corner, up to 1.</param>
    void ShowHeat(float heat);

    /// <param name="alarm">How near the police are, up to 1.</param>
    void ShowAlarm(float alarm);

    /// <summary>Puts the handle back.</summary>
    /// <param name="corner">0 for the first point.</param>
    void ResetPosition(int corner);
}

public sealed class ATMHackingView : BaseView, IATMHackingView, IBackButtonListener, IPointerTarget
{
    /// <summary>Distance in reference pixels from which the handle can be grabbed.</summary>
    public const float MovableDistance = 50;

    private const string Drop = nameof(Drop);

    /// <summary>
    /// The plate is the area plus its margins: 1240 + 2 * 56 = 1352 wide and 560 + 132 + 56 = 748
    /// high.
    /// </summary>
    private const float AreaWidth = 1240, AreaHeight = 560, Frame = 56, Head = 132;

    private readonly IconVisual[] stars = new IconVisual[3];

    [Inject] private IATMHackingUIController controller = null!;
    [Inject] private AtmHackingActor actor = null!;
    [Inject] private ISoundManager soundManager = null!;

    private AtmPathVisual path = null!;
    private GameClock clock = null!;
    private Motions plate = null!;
    private Label task = null!;
    /// <summary>
    /// Id of the pointer that holds the handle, null while none does. Other pointers are ignored
    /// until it is released.
    /// </summary>
    private int? dragId;

    public float Width => AreaWidth;
    public float Height => AreaHeight;
    public Vector2 HandlePosition => path.Handle;
    public bool IsDragged => dragId != null;

    public PointerUse Uses => PointerUse.Press | PointerUse.Drag;

    private Rectangle Area => path.Object.Get<Rectangle>();

    public static void AddTo(SceneObject canvas)
    {
        var cover = canvas.AddBackdrop("CashMachine", BackdropKind.Veil, 0.42f).Fill().Object;
        // Switched off before the components are added, so the screen starts hidden.
        cover.IsActive = false;
        cover.Add(new ATMHackingUIController());
        cover.Add(new KeyScreen { Situation = KeySituations.CashMachine });
        cover.Add(new FocusScope { TakesAny = false });
        cover.Add(new ATMHackingView()).Build(cover);
    }

    public override IUIController? GetCurrentController() => controller;

    public override ViewType GetViewType() => ViewType.PopUp;

    /// <summary>
    /// Goes through the actor, so that the game itself ends and not just its screen.
    /// </summary>
    public void BackButtonClicked(bool isSceneContext) => actor.GiveUp();

    /// <summary>
    /// Clears what the last game may have left: a drag that was never released, and the amber task
    /// text from ResetPosition.
    /// </summary>
    public override void Open()
    {
        (dragId, task.Colour) = (null, Palette.InkQuiet);
        base.Open();
        plate.Play(Drop);
    }

    public void SetTime(int time, int stars)
    {
        clock.Show(time);
        // With 2 stars, indices 0 and 1 turn amber and 2 stays dim.
        for (int i = 0; i < this.stars.Length; i++) this.stars[i].Colour = i < stars ? Palette.Amber : Palette.InkRaised;
    }

    public void CreateGraphicScheme(Vector2[] scheme, float width) => path.Draw(scheme, width);

    /// <summary>Pennies sound the higher the nearer the safe is.</summary>
    public void MoveHandle(Vector2 position)
    {
        // The tick sounds only when Move returns true, at pitch 1 plus the share collected: 0.5
        // gives 1.5.
        if (path.Move(Vector2.Clamp(position, Vector2.Zero, new(AreaWidth, AreaHeight))))
            soundManager.SetPitch(soundManager.Play(SoundType.SliderTick, 0), 1 + path.Collected);
    }

    public void ShowHeat(float heat) => path.Heat = heat;

    public void ShowAlarm(float alarm) => path.Alarm = alarm;

    public void ResetPosition(int corner)
    {
        // Where the path reports false there is neither sound nor warning. Otherwise the amber
        // text stays until the next Open.
        if (!path.Reset(corner)) return;
        soundManager.PlayOneShotUI(SoundType.Refused);
        // It says what is too fast.
        task.Colour = Palette.Amber;
    }

    public void Pressed(Pointer pointer)
    {
        // A press takes hold less than 50 pixels from either the path's start or the handle; at
        // exactly 50 it misses.
        if (IsDragged || Vector2.Distance(PlaceOf(pointer), path.Start) >= MovableDistance
            && Vector2.Distance(PlaceOf(pointer), path.Handle) >= MovableDistance) return;
        dragId = pointer.Id;
        pointer.SkipsThreshold = true;
    }

    public void Dragged(Pointer pointer)
    {
        if (dragId == pointer.Id) MoveHandle(PlaceOf(pointer));
    }

    public void Released(Pointer pointer)
    {
        if (dragId != pointer.Id) return;
        dragId = null;
        // Letting go puts the handle back. Steer zeroes the passed corners while a drag lasts, so
        // it returns to the first point.
        controller.ResetScheme();
    }

    /// <summary>
    /// Converts from canvas to area coordinates, in which the path's points and the handle are
    /// measured.
    /// </summary>
    private Vector2 PlaceOf(Pointer pointer) => Area.FromCanvas(pointer.Position);

    private void Build(SceneObject cover)
    {
        var box = cover.AddBackdrop("Plate", BackdropKind.Plate).Place(Spot.Right, 40, -20, AreaWidth + 2 * Frame, AreaHeight + Head + Frame).Object;
        plate = box.Add(new Motions()).With(Drop, Global.Interface.Look.Moves.Dropped);
        Sewing.AreaOf(box.AddLabel("Bank", "Harbour Penny Bank", Letters.Heading, Palette.Cloth)).Place(Spot.UpperLeft, Frame, 24, 760, 56);
        task = box.AddLabel("Task", "Pull the penny along the line", Letters.Body, Palette.InkQuiet);
        Sewing.AreaOf(task).Place(Spot.UpperLeft, Frame, 82, 860, 36);
        var timeText = box.AddLabel("Time", "", Letters.Title, Palette.Cloth, align: TextAlign.End);
        Sewing.AreaOf(timeText).Place(Spot.UpperRight, Frame, 24, 240, 84);
        clock = new(timeText);
        for (int i = 0; i < stars.Length; i++)
        {
            stars[i] = box.AddIcon("Star", "star", Palette.InkRaised, 56);
            // Offsets count from the right edge, so the index is reversed to fill the stars from
            // left to right: star 0 sits at 56 + 260 + 128 = 444, star 2 at 316.
            Sewing.AreaOf(stars[i]).Place(Spot.UpperRight, Frame + 260 + (stars.Length - 1 - i) * 64, 38, 56, 56);
        }
        // Has the same size as the limits in MoveHandle, so a clamped handle stays inside it.
        path = box.AddArea("Path").Place(Spot.Lower, 0, Frame, AreaWidth, AreaHeight).Object.Add(new AtmPathVisual());
        // Both axes name the situation that AddTo gives the KeyScreen; change them together.
        cover.AddHints(
            new(InterfaceKey.Left, "Move the penny")
            {
                Axes = [(nameof(InputType.VerticalMove), KeySituations.CashMachine), (nameof(InputType.HorizontalMove), KeySituations.CashMachine)],
            },
            new(InterfaceKey.Back, "Give up: that is a crime"));
    }
}
