/*
 * Drives the interface controls through a Desk with simulated keys, pointer and typing, and checks
 * focus, clicks, values, scrolling and animation. The usual path is to add controls, send input,
 * let frames pass and read the state that results. Many tests lean on two effects of the Desk: the
 * first control added holds the focus, and a press or drag has run its frames by the time it
 * returns. The tests of line breaking and coloured text need no Desk and call the text code
 * directly.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;

namespace Halyard.Engine.Tests.Interface;

public class ControlTests
{
    [Fact]
    public void Mouse_and_keys_move_the_same_focus()
    {
        using var desk = new Desk();
        // The first three form a column, and side stands to the right between the heights of the
        // middle and bottom ones.
        var (top, middle, bottom, side) = (desk.AddControl(new PushButton(), 100, 100), desk.AddControl(new PushButton(), 100, 200),
            desk.AddControl(new PushButton(), 100, 300), desk.AddControl(new PushButton(), 900, 240));
        int clicks = 0;
        middle.Click += () => clicks++;
        Assert.True(top.IsFocused);

        desk.Press(Button.Down);
        Assert.True(middle.IsFocused);
        desk.Press(Button.Enter);
        desk.Click(middle);
        Assert.Equal(2, clicks);

        // Disabling the focused button takes effect with the next frame, which moves the focus to
        // a neighbour. From then on neither a click nor the Down key may reach it.
        middle.IsInteractable = false;
        desk.Frame();
        Assert.True(top.IsFocused);
        desk.Click(middle);
        Assert.Equal(2, clicks);

        desk.Press(Button.Down);
        Assert.True(bottom.IsFocused);
        desk.Press(Button.Right);
        Assert.True(side.IsFocused);
        // Either button of the column may be the one that the way back from side arrives at. Down
        // then leads to the other, since the end of the column wraps round and the middle one is
        // skipped.
        desk.Press(Button.PadLeft);
        desk.Press(Button.Down);
        Assert.True(top.IsFocused || bottom.IsFocused);
    }

    [Fact]
    public void Below_the_end_of_a_column_comes_its_beginning_and_not_what_stands_lower_in_another()
    {
        using var desk = new Desk();
        foreach (int y in (int[])[100, 200, 300, 400]) desk.AddControl(new PushButton(), 100, y);
        var (first, last) = (desk.AddControl(new PushButton(), 900, 150), desk.AddControl(new PushButton(), 900, 250));
        last.TakeFocus();
        // In the left column the buttons at 300 and 400 stand lower than last at 250, yet Down
        // must stay in the right column and wrap to first.
        desk.Press(Button.Down);
        Assert.True(first.IsFocused);
        desk.Press(Button.Up);
        Assert.True(last.IsFocused);
        // A key that is held goes to the end, and no further.
        first.TakeFocus();
        // The key stays down for two seconds, long enough to repeat. Repeats stop at the end of
        // the column; a fresh press is what wraps, as above.
        desk.World.Input.Set(Button.Down, true);
        desk.Frame(120);
        Assert.True(last.IsFocused);
    }

    [Fact]
    public void A_disabled_button_ends_no_column_before_a_map()
    {
        using var desk = new Desk();
        // This one fills the whole screen behind the column, like a map, and so is a candidate in
        // any direction. The move from above must pass over the disabled button to below, neither
        // wrapping nor falling back on the large one.
        desk.AddControl(new PushButton(), 0, 0, 1920, 1080);
        var (above, disabled, below) = (desk.AddControl(new PushButton(), 1500, 500), desk.AddControl(new PushButton(), 1500, 580),
            desk.AddControl(new PushButton(), 1500, 660));
        disabled.IsInteractable = false;
        above.TakeFocus();
        desk.Press(Button.PadDown);
        Assert.True(below.IsFocused);
        desk.Press(Button.PadUp);
        Assert.True(above.IsFocused);
    }

    [Fact]
    public void A_dialog_keeps_the_focus_and_gives_it_back()
    {
        using var desk = new Desk();
        desk.AddControl(new PushButton(), 100, 100);
        var chosen = desk.AddControl(new PushButton(), 100, 200);
        chosen.TakeFocus();
        // The cover fills the canvas and catches the pointer, so the click on chosen below lands
        // on the cover and cannot move the focus there.
        var cover = desk.Add("Dialog").Fill();
        cover.CatchesPointer = true;
        var scope = cover.Object.Add(new FocusScope());
        var yes = desk.Add("Yes", cover.Object).Place(Spot.Middle, 0, 0, 200, 60).Object.Add(new PushButton());

        desk.Scope.IsOpen = false;
        scope.IsOpen = true;
        desk.Click(chosen);
        desk.Press(Button.PadLeft);
        Assert.True(yes.IsFocused);

        // The dialog is hidden and its scope closed before the other opens. No frame passes before
        // the check: the reopened scope must know its earlier choice at once.
        cover.Object.IsActive = false;
        scope.IsOpen = false;
        desk.Scope.IsOpen = true;
        Assert.True(chosen.IsFocused);
    }

    [Fact]
    public void A_dialog_that_is_destroyed_while_it_is_open_lets_go_of_the_keys()
    {
        using var desk = new Desk();
        var chosen = desk.AddControl(new PushButton(), 100, 100);
        var dialog = desk.Add("Dialog").Object;
        // The scope is never closed, so destroying its object has to release the focus by itself;
        // otherwise the modal scope would still shut out the click on chosen.
        dialog.Add(new FocusScope { IsModal = true }).IsOpen = true;
        dialog.Destroy();
        desk.Frame();
        desk.Click(chosen);
        Assert.True(chosen.IsFocused);
        // This destroys the canvas with all that hangs on it. With no scope left, the interface
        // must stop asking for the keys.
        desk.Scope.Object.Destroy();
        desk.Frame();
        Assert.False(desk.Space.Focus.IsWanted);
    }

    [Fact]
    public void Only_the_player_makes_a_control_tell_of_a_change()
    {
        using var desk = new Desk();
        var told = new List<string>();
        // A width of 1000 for a range of 10 makes 100 pixels one step.
        var slider = desk.AddControl(new Slider { Max = 10, Step = 1 }, 100, 100, 1000);
        var toggle = desk.AddControl(new Toggle(), 100, 200);
        var stepper = desk.AddControl(new Stepper { Choices = ["one", "two", "three"] }, 100, 300);
        slider.Changed += value => told.Add($"{value}");
        toggle.Changed += on => told.Add($"{on}");
        stepper.Changed += index => told.Add(stepper.Choices[index]);
        (slider.Value, toggle.IsOn, stepper.Index) = (4, true, 2);
        Assert.Empty(told);

        slider.TakeFocus();
        // The key takes the slider from 4 to 5. The drag begins in its middle, which already
        // stands for 5 and so tells nothing, and ends 200 pixels further at 7. The toggle was set
        // on, so Enter turns it off, and the stepper goes from its last choice round to "one".
        desk.Press(Button.Right);
        desk.Drag(slider.Area, new(200, 0));
        toggle.TakeFocus();
        desk.Press(Button.Enter);
        stepper.TakeFocus();
        desk.Press(Button.Right);
        Assert.Equal(["5", "7", "False", "one"], told);
    }

    /// <summary>
    /// Offsets count from the middle of the stepper, which is 400 wide. The track fills its right
    /// half, from 0 to 200. At 60 the pointer is near the start of the track and steps back from
    /// "one" round to "three"; at 180 it is near the end and steps on. At -170 it is outside the
    /// track, where a click also steps on.
    /// </summary>
    [Theory]
    [InlineData(-170, "two")]
    [InlineData(60, "three")]
    [InlineData(180, "two")]
    public void A_click_on_the_arrow_at_its_start_steps_back(float x, string chosen)
    {
        using var desk = new Desk();
        var stepper = desk.AddControl(new Stepper { Choices = ["one", "two", "three"] }, 100, 300, 400);
        stepper.Track = desk.Add("Track", stepper.Object).Place(Spot.Right, 0, 0, 200, 60);
        var end = new Vector2(x, 0);
        desk.Frame();
        desk.World.Input.MovePointer(desk.Space.PixelOf(stepper.Area) + end);
        desk.Frame();
        desk.Press(Button.MouseLeft);
        Assert.Equal(chosen, stepper.Chosen);
    }

    /// <summary>
    /// Both cases start at the last choice and press Right: a scale stays there, while other
    /// choices go round to the first.
    /// </summary>
    [Theory]
    [InlineData(false, "one")]
    [InlineData(true, "three")]
    public void A_scale_ends_where_other_choices_begin_again(bool isScale, string chosen)
    {
        using var desk = new Desk();
        var stepper = desk.AddControl(new Stepper { Choices = ["one", "two", "three"], Index = 2, IsScale = isScale }, 100, 300);
        stepper.TakeFocus();
        desk.Press(Button.Right);
        Assert.Equal(chosen, stepper.Chosen);
    }

    [Fact]
    public void A_drag_scrolls_the_list_and_does_not_click_the_row_under_it()
    {
        using var desk = new Desk();
        var window = desk.Add("Window").Place(Spot.UpperLeft, 0, 0, 400, 300);
        window.Object.Add(new ClipArea());
        var content = desk.Add("Content", window.Object).FillAcross(0, 0).Fit(width: false);
        content.Object.Add(new Stack());
        // Without inertia the list stops where the pointer lets go, so the offset can be compared
        // exactly.
        var scroll = window.Object.Add(new ScrollView { Content = content, HasInertia = false });
        int clicks = 0;
        var rows = Enumerable.Range(0, 10).Select(i => desk.Add($"Row {i}", content.Object).Place(Spot.UpperLeft, 0, 0, 0, 100).Object.Add(new PushButton())).ToArray();
        foreach (var row in rows) row.Click += () => clicks++;
        desk.Frame();

        // A hand that slips by 8 pixels still clicks and leaves the list in place. A move of 150
        // scrolls by just that much, and the count of clicks stays at 1.
        desk.Drag(rows[1].Area, new(0, -8));
        Assert.Equal((1, 0f), (clicks, scroll.Offset));
        desk.Drag(rows[2].Area, new(0, -150));
        Assert.Equal((1, 150f), (clicks, scroll.Offset));

        // Ten rows of 100 in a window of 300 can scroll by 700 at most, which is where the focus
        // on the last row must bring them.
        rows[9].TakeFocus();
        desk.Frame(60);
        Assert.Equal(700, scroll.Offset, 1f);
        // HitTest counts y from the lower edge of the canvas: 800 is 280 below the top, inside the
        // last row, and 700 is 380 below it, under the end of the window.
        Assert.Equal(9, Array.IndexOf(rows, desk.Canvas.HitTest(new(200, 800))?.Object.Find<PushButton>()));
        Assert.Null(desk.Canvas.HitTest(new(200, 700)));
    }

    [Fact]
    public void A_list_that_holds_the_focus_itself_moves_only_by_keys()
    {
        using var desk = new Desk();
        var window = desk.Add("Window").Place(Spot.UpperLeft, 0, 0, 400, 300);
        var scroll = window.Object.Add(new ScrollView { Content = desk.Add("Content", window.Object).FillAcross(0, 1000) });
        // The window itself takes the focus here, not a row inside it, so there is nothing to
        // scroll into view and the offset has to stay 0 until a key is pressed.
        window.Object.Add(new ScrollKeys()).TakeFocus();
        desk.Frame(60);
        Assert.Equal(0, scroll.Offset);
        desk.Press(Button.Down);
        desk.Frame(60);
        Assert.Equal(124, scroll.Offset, 1f);
    }

    [Fact]
    public void Readers_from_right_to_left_find_everything_on_the_other_side()
    {
        using var desk = new Desk();
        var (start, end) = (desk.AddControl(new PushButton(), 0, 100), desk.AddControl(new PushButton(), 800, 100));
        desk.Space.SetLanguage("ur", readsRightToLeft: true);
        // The middle of start lies at 100, which mirrors to 1920 - 100 = 1820. Now end is to its
        // left, and a pointer at 1900 is over start.
        Assert.Equal(1820, desk.Space.ToPixel(start.Area.Middle, desk.Canvas).X);
        desk.Press(Button.PadLeft);
        Assert.True(end.IsFocused);
        desk.World.Input.MovePointer(new(1900, 130));
        desk.Frame();
        Assert.True(start.IsFocused);
    }

    [Fact]
    public void A_letter_of_several_characters_is_erased_as_one()
    {
        using var desk = new Desk();
        var input = desk.AddControl(new TextInput(), 0, 0);
        // The second letter is an e with a combining accent, two characters. Left puts the cursor
        // before b. The A key by itself must neither type nor move the cursor, as text comes
        // through Type; Backspace then has to take both characters.
        desk.World.Input.Type("ae\u0301b");
        desk.Frame();
        desk.Press(Button.Left);
        desk.Press(Button.A);
        desk.Press(Button.Backspace);
        Assert.Equal("ab", input.Text);
    }

    /// <summary>
    /// The rows fit letters 10 wide and ideographs 20. "three four" fills its 100 exactly and still
    /// fits. Four ideographs would fit in 80, but then the next line would begin with the comma, so
    /// the fourth moves down with it.
    /// </summary>
    [Theory]
    [InlineData("one two three four", 100, "one two|three four")]
    [InlineData("一二三四、五六七八九十", 80, "一二三|四、五六|七八九十")]
    [InlineData("first\nsecond", 500, "first|second")]
    public void Lines_break_where_each_script_allows_it(string text, float width, string expected)
    {
        var lines = new List<string>();
        LineBreaker.Break(text, width, new("", 20), new PlainTextMeasure(), lines);
        Assert.Equal(expected, string.Join('|', lines));
    }

    [Fact]
    public void No_word_is_left_alone_on_the_last_line()
    {
        var lines = new List<string>();
        // Filling each line as far as it goes would put "one two three four" (180 of 200) on the
        // first and leave "six" alone.
        LineBreaker.BreakEvenly("one two three four six", 200, new("", 20), new PlainTextMeasure(), lines);
        Assert.Equal(["one two three", "four six"], lines);
    }

    /// <summary>
    /// In the expected text "|" parts the runs, "*" marks a colour other than white and "^" a key.
    /// A colour that is never closed lasts to the end. A key gets a thin space on both sides, and
    /// its inner spaces become non-breaking so that its name stays on one line.
    /// </summary>
    [Theory]
    [InlineData("all plain", "all plain")]
    [InlineData("a <color=#F0433A>red</color> dog", "a |red*| dog")]
    [InlineData("<color=#F0433A80>open end", "open end*")]
    [InlineData("press <key>F</key> at the <color=#F0433A>dog</color>", "press |\u2005F\u2005^| at the |dog*")]
    [InlineData("with <key>the left stick</key>", "with |\u2005the\u00A0left\u00A0stick\u2005^")]
    public void Words_may_have_a_colour_of_their_own(string text, string expected)
    {
        var coloured = ColouredText.Read(text);
        var parts = new List<string>();
        // Read gives null for text without marks, which skips the loop. At returns the end of the
        // run that holds i, and the next run starts there.
        for (int i = 0; coloured != null && i < coloured.Plain.Length;)
        {
            var (colour, end) = coloured.At(i, Colour.White);
            parts.Add(coloured.Plain[i..end] + (colour == Colour.White ? "" : "*") + (coloured.IsKeyAt(i) ? "^" : ""));
            i = end;
        }
        Assert.Equal(expected, coloured == null ? text : string.Join('|', parts));
    }

    [Fact]
    public void An_animation_runs_in_a_pause_and_ends_where_the_thing_belongs()
    {
        using var desk = new Desk();
        var banner = desk.Add("Banner").Place(Spot.Upper, 0, 0, 400, 300);
        var group = banner.Object.Add(new Group());
        // The motion describes where the thing comes from: 64 away and unseen. It takes 0.25 s, or
        // 15 frames; after 6 it is under way and after 18 it has ended.
        var drop = new Motion(0.25f, t => t) { Shift = new(0, 64), Opacity = 0 };
        var motions = banner.Object.Add(new Motions()).With("Drop", drop).With("Leave", drop with { IsBackward = true });
        // The world's clock stands still from here, so the motion has to take its time from
        // elsewhere.
        desk.World.Clock.Scale = 0;
        motions.Play("Drop");
        desk.Frame(6);
        Assert.InRange(banner.Shift.Y, 1, 63);
        Assert.InRange(group.Opacity, 0.1f, 0.9f);
        desk.Frame(12);
        Assert.Equal((Vector2.Zero, 1f, false), (banner.Shift, group.Opacity, motions.IsPlaying));

        // Played backward, it must hold its far end when done and not spring back into place.
        motions.Play("Leave");
        desk.Frame(20);
        Assert.Equal((64f, 0f), (banner.Shift.Y, group.Opacity));
    }
}
