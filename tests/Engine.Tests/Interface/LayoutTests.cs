/*
 * Checks where rectangles end up on the canvas and when layout and painting happen. The tests
 * build small trees of rectangles on a Desk, run a frame to lay them out and compare Desk.Box,
 * which measures from the upper left, with places worked out by hand. Where a frame is left out
 * between a change and its check, that is the point: the new value must be there at once.
 */
using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Engine.Tests.Interface;

public class LayoutTests
{
    /// <summary>
    /// The smaller of width / 1920 and height / 1080 sets the scale, and the other direction gains
    /// room. For 1280 by 1024 that is 2/3, so the height is 1024 / (2/3) = 1536.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, 1920, 1080)]
    [InlineData(3840, 2160, 1920, 1080)]
    [InlineData(2560, 1080, 2560, 1080)]
    [InlineData(1280, 1024, 1920, 1536)]
    public void A_window_gives_more_room_instead_of_larger_letters(int width, int height, float room, float high)
    {
        using var desk = new Desk(width, height);
        var corner = desk.Add("Corner").Place(Spot.LowerRight, 56, 40, 300, 100);
        desk.Frame();
        // The margins count from the lower right: 56 + 300 = 356 from the right edge and 40 + 100
        // = 140 from the lower one.
        Assert.Equal(new Vector4(room - 356, high - 140, 300, 100), desk.Box(corner));
    }

    [Fact]
    public void A_window_that_is_dragged_taller_is_filled_before_it_is_painted()
    {
        using var desk = new Desk(1920, 1080);
        var column = desk.Add("Column").Fill();
        desk.Frame();
        // The width keeps the scale at 1, so the height becomes 2400. It is read without a frame
        // in between.
        desk.Space.Resize(1920, 2400);
        Assert.Equal(2400, column.Height);
    }

    [Fact]
    public void Rectangles_follow_their_parents_and_turn_about_their_pivots()
    {
        using var desk = new Desk();
        var sheet = desk.Add("Sheet").Place(Spot.Middle, 0, 0, 800, 600);
        var inner = desk.Add("Inner", sheet.Object).Fill(left: 20, top: 30, right: 40, bottom: 50);
        var half = desk.Add("Half", sheet.Object);
        (half.AnchorMin, half.AnchorMax, half.Size, half.Position) = (new(0.5f, 0), Vector2.One, Vector2.Zero, Vector2.Zero);
        desk.Frame();
        // The sheet's upper left is at (560, 240). The inner one keeps its margins: 560 + 20, 240
        // + 30, 800 - 60 and 600 - 80. The other spans its parent from the middle to the right
        // edge through its anchors alone.
        Assert.Equal(new Vector4(580, 270, 740, 520), desk.Box(inner));
        Assert.Equal(new Vector4(960, 240, 400, 600), desk.Box(half));

        // From the sheet's middle, inner's lower left corner is at (-380, -250). A quarter turn
        // makes that (250, -380), and from (960, 540) it comes to (1210, 160) with y up.
        // FromCanvas has to undo this and return to zero.
        sheet.Object.Transform.LocalEuler = new(0, 0, 90);
        var corner = inner.ToCanvas(Vector2.Zero);
        Assert.Equal(0, Vector2.Distance(new(1210, 160), corner), 0.01f);
        Assert.Equal(0, inner.FromCanvas(corner).Length(), 0.01f);
    }

    [Fact]
    public void A_thing_hung_elsewhere_takes_the_place_that_its_new_parent_gives()
    {
        using var desk = new Desk();
        var (left, right) = (desk.Add("Left").Place(Spot.UpperLeft, 0, 0, 100, 100), desk.Add("Right").Place(Spot.UpperRight, 0, 0, 100, 100));
        var part = desk.Add("Part", left.Object).Place(Spot.UpperLeft, 10, 20, 30, 40);
        desk.Frame();
        part.Object.SetParent(right.Object);
        desk.Frame();
        // The offset of 10 and 20 is kept but now counts from the new parent, whose left edge is
        // at 1920 - 100 = 1820.
        Assert.Equal(new Vector4(1830, 20, 30, 40), desk.Box(part));
    }

    [Fact]
    public void Stacks_share_their_room_and_grids_break_into_rows()
    {
        using var desk = new Desk();
        var column = desk.Add("Column").Place(Spot.UpperLeft, 100, 100, 400, 500);
        // Padding leaves 360 by 460 inside. The first child is stretched to that width, and the
        // text begins at 120 + 60 + 10 = 190, so the hidden child takes neither room nor spacing.
        column.Object.Add(new Stack { Spacing = 10, Padding = new(20) });
        var first = desk.Add("First", column.Object).Place(Spot.UpperLeft, 0, 0, 0, 60);
        var hidden = desk.Add("Hidden", column.Object);
        hidden.Object.IsActive = false;
        var text = desk.Add("Text", column.Object).Fit(width: false);
        // Each letter is half as wide as high here: 40 letters of 20 make 400, which needs two lines of 360.
        text.Object.Add(new Label { Wraps = true, Style = new("", 20), Text = string.Join(' ', Enumerable.Repeat("wave", 8)) });
        var last = desk.Add("Last", column.Object).Place(Spot.UpperLeft, 0, 0, 0, 0);
        // This one takes what height is left, so its lower edge must meet the padding at 600 - 20
        // = 580.
        last.Grow = 1;

        var grid = desk.Add("Grid").Place(Spot.UpperRight, 0, 0, 250, 900);
        // Two cells and a gap take 210 of the 250, and a third would need 320. It starts the
        // second row at 50 + 10 = 60.
        grid.Object.Add(new Grid { Cell = new(100, 50), Spacing = new(10, 10) });
        var cells = Enumerable.Range(0, 3).Select(i => desk.Add($"Cell {i}", grid.Object)).ToArray();
        desk.Frame();

        float textHeight = 2 * 20 * Label.LineHeight;
        Assert.Equal(new Vector4(120, 120, 360, 60), desk.Box(first));
        Assert.Equal(new Vector4(120, 190, 360, textHeight), desk.Box(text));
        Assert.Equal(580, desk.Box(last).Y + desk.Box(last).W, 0.01f);
        Assert.Equal(new Vector4(1670, 60, 100, 50), desk.Box(cells[2]));
    }

    [Fact]
    public void A_card_is_as_high_as_the_lines_that_its_narrow_text_breaks_into()
    {
        using var desk = new Desk();
        // Card and words both take their size from what they hold. The text's width of 200 has to
        // be settled before its height is asked for, or the card would be one line high.
        var card = desk.Add("Card").Place(Spot.LowerLeft, 0, 0, 0, 0).Fit();
        card.Object.Add(new Stack { IsRow = true });
        var words = desk.Add("Words", card.Object).Fit();
        words.Object.Add(new Stack());
        // 300 wide, which would fit on one line of the screen but not on one of 200.
        var text = desk.Add("Text", words.Object).Place(Spot.UpperLeft, 0, 0, 200, 0).Fit(width: false);
        text.Object.Add(new Label { Wraps = true, Style = new("", 20), Text = string.Join(' ', Enumerable.Repeat("wave", 6)) });
        desk.Frame();
        Assert.Equal(new Vector2(200, 2 * 20 * Label.LineHeight), card.Extent);
    }

    [Fact]
    public void What_does_not_change_is_neither_laid_out_nor_painted_again_and_allocates_nothing()
    {
        using var desk = new Desk();
        for (int i = 0; i < 100; i++) desk.AddControl(new PushButton { Caption = "x" }, i % 10 * 190, i / 10 * 100);
        var label = desk.Add("Label").Object.Add(new Label { Text = "12", Style = new("", 25) });
        // The first second lets focus, layout and buffers settle, so that what is measured next is
        // a screen at rest.
        desk.Frame(60);
        int version = desk.Canvas.PaintVersion;
        // The count covers this thread alone and is read right around the frames, so that
        // assertions, which may allocate, stay outside it.
        long before = GC.GetAllocatedBytesForCurrentThread();
        desk.Frame(60);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Equal(version, desk.Canvas.PaintVersion);

        // Setting the same text must not count as a change, while a different one raises the
        // version at once, before any frame.
        label.Text = "12";
        Assert.Equal(version, desk.Canvas.PaintVersion);
        label.Text = "13";
        Assert.NotEqual(version, desk.Canvas.PaintVersion);
    }
}
