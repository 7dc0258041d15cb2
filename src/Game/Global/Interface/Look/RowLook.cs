/*
 * Paints a settings row from the state of the Control on the same object. Paint works out the ink
 * and the shared measures, writes the caption at the left, then hands the value part to a painter
 * chosen by the control's type. AddTrack lays the area that takes pointers over the stretch where
 * PaintSlider or PaintStepper draws, so the offsets in both places have to change together.
 */
using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws a row of the settings: its name, and at the end its value.</summary>
public sealed class RowLook : Visual
{
    /// <summary>Width of the value's part.</summary>
    public const float ValueWidth = 440;

    private const float Pad = 32, FlagWidth = 78;

    private Control? control;

    /// <summary>Texts beside a switch.</summary>
    public string OnWord { get; set => Set(ref field, value); } = "";

    public string OffWord { get; set => Set(ref field, value); } = "";

    /// <summary>Formats the value of a slider; by default as a percentage.</summary>
    public Func<Slider, string>? Figure { get; init; }

    /// <summary>
    /// Looked up on first use and then kept, so the control must be on the object before the first
    /// paint and stay there.
    /// </summary>
    private Control Control => control ??= Object.Get<Control>();

    /// <summary>Adds the rectangles in which pointers change a value to where they are drawn.</summary>
    public static void AddTrack(Rectangle row, Control control)
    {
        // The slider's track stops one flag width short of the value's end, because the flag flies
        // to the right of its mast. It is 440 - 78 = 362 wide, the same length over which
        // PaintSlider moves the mast.
        if (control is Slider slider) slider.Track = Add(FlagWidth);
        if (control is Stepper stepper) stepper.Track = Add(0);

        Rectangle Add(float atEnd) => row.Object.AddArea("Track").Place(Spot.Right, Pad + atEnd, 0, ValueWidth - atEnd, row.Size.Y);
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        var state = Control.State;
        // A pressed row still counts as focused, so its highlight doesn't flicker off during a
        // click.
        bool isFocused = state is ControlState.Focused or ControlState.Pressed;
        if (isFocused) paper.Flag(Vector2.Zero, size, Palette.Amber, 0.25f);
        var letters = state == ControlState.Disabled ? Palette.ClothQuiet.Faded(0.5f) : Palette.Ink;
        float middle = size.Y / 2, end = size.X - Pad;
        // Leaves 24 units between caption and value. In a row 1000 wide, end is 968 and a slider's
        // caption gets 472, from 32 to 504, while its value starts at 528. A switch takes only
        // 200, so its caption gets 712.
        float room = end - Pad - (Control is Toggle ? 200 : ValueWidth) - 24;
        Write(paper, Control.Caption, Letters.Lead, new(Pad, middle), letters, room: room);
        switch (Control)
        {
            case Slider slider: PaintSlider(paper, slider, end - ValueWidth, middle, letters); break;
            case Toggle toggle: PaintSwitch(paper, toggle, end, middle, letters); break;
            case Stepper stepper: PaintStepper(paper, stepper, end - ValueWidth, middle, letters, isFocused); break;
            case PushButton: paper.Icon("next", new(end - 14, middle), 26, isFocused ? letters : Palette.ClothQuiet); break;
        }
    }

    private void PaintSlider(IPaper paper, Slider slider, float start, float middle, Colour ink)
    {
        // The mast stands at the share of the shortened length: at 0.5 it is 181 from the start,
        // and at 1 its flag ends exactly at the end of the value.
        float length = ValueWidth - FlagWidth, x = start + length * slider.Share, y = middle + 15;
        paper.Line(new(start, y), new(start + ValueWidth, y), Palette.ClothFolded, 6);
        paper.Line(new(start, y), new(x, y), ink, 6);
        paper.Line(new(x, y + 7), new(x, y - 44), ink, 5);
        paper.Flag(new(x, y - 44), new(FlagWidth, 34), ink, 0.3f);
        string figure = Figure?.Invoke(slider) ?? $"{slider.Share * 100:0}";
        paper.Text(figure, Letters.Small, new(x + 34, y - 27), Palette.Cloth, TextAlign.Centre);
    }

    private void PaintSwitch(IPaper paper, Toggle toggle, float end, float middle, Colour ink)
    {
        float mast = end - 54;
        paper.Line(new(mast, middle - 22), new(mast, middle + 22), ink, 5);
        if (toggle.IsOn) paper.Flag(new(mast, middle - 22), new(54, 26), ink, 0.3f);
        else paper.Outline([new(mast, middle - 4), new(mast + 54, middle - 4), new(mast + 46, middle + 9), new(mast + 54, middle + 22), new(mast, middle + 22)], ink, 4);
        // The word ends 20 before the mast and may be 120 wide, so it reaches at most 194 back
        // from the end, within the 200 that Paint keeps free.
        Write(paper, toggle.IsOn ? OnWord : OffWord, Letters.Small, new(mast - 20, middle), ink, TextAlign.End, 120);
    }

    private void PaintStepper(IPaper paper, Stepper stepper, float start, float middle, Colour ink, bool isFocused)
    {
        // With one choice or none there is nothing to step to, so the arrows are left out.
        if (stepper.Choices.Count > 1)
        {
            var arrows = isFocused ? ink : Palette.ClothQuiet;
            paper.Icon("back", new(start + 14, middle), 26, arrows);
            paper.Icon("next", new(start + ValueWidth - 14, middle), 26, arrows);
        }
        // Keeps 36 free on either side, enough for the arrows, which reach 27 inwards.
        Write(paper, stepper.Chosen, Letters.Small, new(start + ValueWidth / 2, middle), ink, TextAlign.Centre, ValueWidth - 72);
    }
}
