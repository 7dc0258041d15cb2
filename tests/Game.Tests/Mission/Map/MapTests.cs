/*
 * Tests the map from its camera to its cards, mostly by playing: a yard runs the game, keys, pad
 * and pointer are pressed as a player would, and the chart, the camera and the focused button are
 * read afterwards. OpenTown adds a quest, a house and two stations, with a town behind them that
 * writes down what it is told. The tests of the camera alone need no yard; they set its limits,
 * show something and call Zoom for a second or more, so that the view comes to rest before it is
 * measured.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Map.Panels;
using Halyard.Game.Mission.Map.Screen;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Traffic.Metro;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Hud;
using Halyard.Game.Tests.Mission.Player;

namespace Halyard.Game.Tests.Mission.Map;

public class MapTests
{
    /// <summary>
    /// Marks are known by these ids, and setting an icon again under the same id renews that mark.
    /// Further marks in the tests begin at QuestMark + 100, clear of all four.
    /// </summary>
    private const int QuestMark = 900_001, HouseMark = 900_002, NearStation = 900_003, FarStation = 900_004;

    [Theory]
    [InlineData("M")]
    [InlineData("Escape")]
    [InlineData("PadBack")]
    [InlineData("PadB")]
    public void The_map_key_opens_the_map_and_pauses_and_the_way_back_leads_into_the_game(string closing)
    {
        using var yard = new Yard();
        yard.Hold("M", 0.5);
        yard.Frame();
        Assert.Equal((true, 0f), (yard.Find<IMapView>().IsActive(), yard.World.Clock.Scale));
        yard.Hold(closing, 0.5);
        // The open map and the mini map share one camera, so closing must also bring its range
        // back to 130.
        Assert.Equal((false, 1f, 130f), (yard.Find<IMapView>().IsActive(), yard.World.Clock.Scale, Camera(yard).MapRange));
    }

    [Theory]
    [InlineData("DDDDD", false)]
    [InlineData("DDDDDD", true)]
    [InlineData("DDDWDDDDD", false)]
    [InlineData("DDASDDDDD", true)]
    [InlineData("DDADDD", false)]
    public void Six_steps_to_the_right_on_the_map_show_the_build_until_a_step_up_begins_anew(string keys, bool isShown)
    {
        using var yard = OpenMap(new());
        // DDDWDDDDD fails because W starts the count anew and only five steps follow. DDASDDDDD
        // succeeds with two and five, since neither A nor S does so, and DDADDD has only five in
        // all.
        foreach (char key in keys) NoticeTests.Tap(yard, $"{key}");
        yard.Hold("M", 0.5);
        Assert.Equal(isShown, yard.Find<BuildData>().Object.FindBelow<Label>()!.Text.StartsWith("Manual build Halyard", StringComparison.Ordinal));
    }

    [Fact]
    public void A_push_of_the_stick_counts_as_one_step_to_the_right_and_not_as_many()
    {
        using var yard = OpenMap(new());
        // Each push rises over 0.7 and 1 before it falls back. Counted by frames those would be
        // eight steps, enough to show the build; counted by pushes they are four.
        for (int push = 0; push < 4; push++)
            foreach (float way in (float[])[0.3f, 0.7f, 1, 0.4f, 0])
            {
                yard.World.Input.Set(Axis.PadLeftX, way);
                yard.Frame();
            }
        Assert.Equal("", yard.Find<BuildData>().Object.FindBelow<Label>()!.Text);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void Zoom_and_scroll_go_equally_far_at_any_frame_rate_and_stay_within_their_limits(int rate)
    {
        using var yard = OpenMap(new(rate));
        var camera = Camera(yard);
        yard.Hold("D", 1);
        // The view begins at a range of 600, where a second of scrolling covers 660 metres.
        Assert.Equal(660, camera.Centre.X, 0.5);
        yard.Hold("Equals", 1);
        // A whole second of zooming in runs into the nearest range, 250, so the next step starts
        // from the same number at either frame rate.
        Assert.Equal(250, camera.MapRange);
        yard.Hold("Minus", 0.8);
        Assert.Equal(850, camera.MapRange, 0.5);
        yard.Hold("W", 3);
        Assert.Equal(camera.HalfSide, camera.Centre.Y, 0.5);
        yard.Hold("Minus", 1);
        // The widest range is 1200, and there the map is back in its middle, although it had been
        // scrolled to the northern edge.
        Assert.Equal((1200, 0), (camera.MapRange, MathF.Round(camera.Centre.Length())));
    }

    [Fact]
    public void The_wheel_zooms_toward_the_pointer_and_a_drag_moves_the_map_without_setting_a_mark()
    {
        using var yard = OpenMap(new());
        var (camera, input) = (Camera(yard), yard.World.Input);
        var place = new Vector2(300, -200);
        input.MovePointer(PixelOf(yard, place));
        yard.Frame();
        input.TurnWheel(2);
        yard.Run(1);
        // Each notch of the wheel divides the range by 1.2, and two by 1.44, which leaves about
        // 417.
        Assert.Equal(600 / 1.44, camera.MapRange, 0.5);
        // The place under the pointer must stay there while the range changes, which means that
        // the centre has to move along.
        Assert.True(Vector2.Distance(input.Pointer, PixelOf(yard, place)) < 1);

        // The pointer moves nearly 10 pixels a frame, so the limit of 10 below lets the map lag by
        // one frame and no more.
        yard.Hold("MouseLeft", 0.3, () => input.MovePointer(input.Pointer + new Vector2(-9, 4)));
        yard.Frame();
        Assert.True(Vector2.Distance(input.Pointer, PixelOf(yard, place)) < 10);
        // Letting go of the button after a drag must not pass for a click.
        Assert.Null(yard.Find<MapManager>().UserMark);
    }

    [Theory]
    [InlineData(0, 1100, true)]
    [InlineData(1000, 1000, false)]
    public void No_mark_is_set_so_far_out_at_sea_that_nobody_gets_there(float x, float z, bool isSet)
    {
        using var yard = new Yard();
        var map = yard.Find<MapManager>();
        map.Chart.Picture = new() { Paint = (_, _, _, _) => null!, HalfSide = 1200, Shore = new(900, 900), BackgroundOf = _ => default, HeightAt = _ => 0 };
        // The shore is at 900 on both axes. (0, 1100) is past it on one axis and is still allowed;
        // (1000, 1000) is past it on both and is refused.
        using (yard.World.Enter()) map.SetUserMark(map.Chart.Camera.ToViewport(new(x, z)));
        Assert.Equal(isSet, map.UserMark != null);
    }

    [Fact]
    public void A_mark_is_set_by_a_click_removed_by_a_second_and_reached_at_forty_metres_whatever_its_height()
    {
        using var yard = OpenMap(new());
        var map = yard.Find<MapManager>();
        Click(yard, new(0, 300));
        yard.Frame();
        // The second click is 7 metres beside the mark and still removes it, rather than setting a
        // new one there.
        Click(yard, new(5, 305));
        Assert.Null(map.UserMark);

        // On the roof of the highest tower.
        Click(yard, new(45, 40));
        // The click gives only X and Z; the height comes from what stands there.
        Assert.Equal(40, map.UserMark!.Position.Y, 0.01);
        NoticeTests.Tap(yard, "M");
        // He stands 41 metres from the mark along the ground, then 39. The mark is also 40 metres
        // above him, which would make 56 in a straight line, so its removal shows that height is
        // left out.
        yard.Put(45, 0.05f, 81);
        // The mark set on the map also has to appear among the target marks of the game view, and
        // to leave them together with it.
        Assert.Equal(TargetMarkType.PlayerMapMark, Assert.Single(yard.Find<TargetMarkManager>().Marks).MarkName);
        yard.Put(45, 0.05f, 79);
        Assert.Null(map.UserMark);
        Assert.Empty(yard.Find<TargetMarkManager>().Marks);
    }

    [Fact]
    public void Marks_lapse_unless_they_are_static_and_far_ones_wait_at_the_rim_of_the_turning_mini_map()
    {
        using var yard = new Yard();
        var map = yard.Find<IMapManager>();
        // The id -1 makes a mark or an area static, so it stays although it is set only once.
        map.SetMapIcon(-1, MapIconType.Bar, default, Quaternion.Identity);
        map.SetMapIconSquare(-1, default, new(20), Quaternion.Identity, Palette.Red, RenderOrder.Bottom);
        map.SetMapIconCircle(QuestMark, default, 20, Palette.Blue, RenderOrder.Mid);
        // The quest's icon is renewed in every frame of this half second. The circle is not, and
        // must be gone at the end.
        yard.Look(90, 0, 0.5, () => map.SetMapIcon(QuestMark, MapIconType.QuestTarget, new(900, 300, 0), Quaternion.Identity));
        yard.Run(0.4);

        // After 0.4 seconds without renewal the mark is still there; 0.2 seconds later it is not.
        var mark = map.Chart.Find(QuestMark)!;
        Assert.Equal(SpriteState.Arrow, mark.CurrentState);
        // The hero looks along X, where the mark lies 900 metres off and far outside the mini map.
        // On a map that turns with him, that is the upper end of the rim.
        Assert.True(Vector2.Distance(map.Chart.Camera.ToView(mark.Place), Vector2.UnitY) < 0.05);
        yard.Run(0.2);
        Assert.Equal([MapIconType.PlayerIcon, MapIconType.Bar], map.Chart.Marks.Select(left => left.Type));
        Assert.False(Assert.Single(map.Chart.Areas).IsRound);
    }

    [Fact]
    public void Until_its_sharp_tiles_are_painted_the_map_shows_the_coarse_ones_and_never_waits()
    {
        using var yard = new Yard();
        using var sharpAllowed = new ManualResetEventSlim();
        // The yard would otherwise wait for the map's tiles, which cannot be finished while the
        // sharp ones are held back.
        yard.World.Scenes.WaitsForPreparation = false;
        var map = yard.Build(new(0, -50, 0), Vector3.One).Add(new LocationMap
        {
            HalfSide = 1000, BackgroundOf = _ => Palette.Blue, HeightAt = _ => 0,
            Paint = (_, halfSide, _, _) =>
            {
                // The smaller tiles are the sharp ones, and their painter stands still here until
                // the test lets it go on.
                if (halfSide < 400) sharpAllowed.Wait();
                return new() { Name = halfSide < 400 ? "sharp" : "coarse", Width = 1, Height = 1, Pixels = new byte[4] };
            },
        });

        // The painting goes on beside the game, so the test keeps playing short stretches until it
        // is far enough. The minute is only a limit that turns a hang into a failure.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            yard.Run(0.04);
            return map.TilesOf(false).PaintAhead();
        }, TimeSpan.FromMinutes(1)));
        PlayUntil(["coarse", "coarse", "coarse", "coarse"]);
        // The coarse tiles fill the view, but the map has to know that better ones are still to
        // come.
        Assert.True(map.TilesOf(false).IsIncomplete);
        sharpAllowed.Set();
        PlayUntil(["sharp", "sharp", "sharp", "sharp"]);
        Assert.False(map.TilesOf(false).IsIncomplete);

        void PlayUntil(string[] expected) => Assert.True(SpinWait.SpinUntil(() =>
        {
            yard.Run(0.04);
            // A fresh paper is used each time, because the names add up and must match one
            // painting exactly.
            var paper = new ImagePaper();
            map.TilesOf(false).Paint(paper, Vector2.Zero, new(100), scale: 4);
            return paper.Names.SequenceEqual(expected);
        }, TimeSpan.FromMinutes(1)));
    }

    [Fact]
    public void Every_kind_of_mark_has_a_look_whose_icon_exists()
    {
        using var yard = new Yard();
        var records = yard.Find<IDatabaseManager>();
        var packs = records.GetAllInfoByType<MapSpritePack>();
        // The first value of the enumeration has no look. Comparing the ordered lists finds a
        // missing pack as well as a second one for the same type.
        Assert.Equal(Enum.GetValues<MapIconType>().Skip(1), packs.Select(pack => pack.Type).Order());

        // The icon's name is the first word of a line. The empty name is added so that a pack or
        // mark without an icon passes.
        var icons = File.ReadLines(yard.World.Content.PathOf("interface/icons.txt")).Select(line => line.Split(' ')[0]).Append("");
        Assert.Empty(packs.Select(pack => pack.Icon).Concat(records.GetAllInfoByType<TargetMarkInfo>().Select(mark => mark.Icon)).Except(icons));
    }

    [Fact]
    public void The_name_of_a_parked_tank_follows_the_language()
    {
        using var yard = new Yard();
        var (map, texts) = (yard.Find<IMapManager>(), yard.Find<ILocalizationManager>());
        // The mark borrows the look of an existing one and carries only a key for its title. Its
        // name must be looked up when read, since the same mark answers in both languages.
        var mark = new MapMark { ID = MapMark.StaticId, SpritePack = map.Chart.Marks[0].SpritePack, TitleKey = "Vehicle/Special/Tank" };
        map.Chart.Add(mark);
        texts.ChangeLanguage(LanguageType.Ru);
        Assert.Equal("Танк Резерва", mark.Name);
        texts.ChangeLanguage(LanguageType.En);
        Assert.Equal("Reserve Tank", mark.Name);
    }

    [Fact]
    public void The_map_opens_on_the_hero_and_the_next_flag_of_the_story_stands_out()
    {
        using var yard = OpenTown().Yard;
        yard.Run(1);
        // The mark is highlighted without a click, because the quest manager names it as the next
        // of the story.
        Assert.Equal(SpriteState.HighlightedIcon, yard.Find<IMapManager>().Chart.Find(QuestMark)!.CurrentState);
        var hero = yard.Player.GetPlayerPosition();
        Assert.InRange(Vector2.Distance(new(hero.X, hero.Z), Camera(yard).Centre), 0, 1);
    }

    [Fact]
    public void The_first_view_of_the_map_is_only_as_wide_as_the_next_flag_of_the_story_needs()
    {
        using var yard = OpenTown(quest: new(-700, 0, 0)).Yard;
        yard.Run(1);
        // The flag at -700 can be brought in by moving the view aside, so the range has no need to
        // grow beyond 600.
        Assert.InRange(Camera(yard).MapRange, 599, 601);
        Assert.InRange(Camera(yard).ToViewport(new(-700, 0)).X, 0.24f, 0.5f);
    }

    [Fact]
    public void The_flag_of_the_story_stays_large_and_opens_its_card_beside_another_one_and_the_players_own_mark()
    {
        using var yard = OpenTown().Yard;
        yard.Run(1);
        var map = yard.Find<MapManager>();
        var flag = map.Chart.Find(QuestMark)!;
        Click(yard, new(0, 300));
        Assert.NotNull(yard.Find<MapView>().ActiveMapInfoPanel);
        // A click on an empty place closes the card but must not take the highlight from the flag
        // of the story.
        Click(yard, new(-300, -300));
        Assert.Equal((SpriteState.HighlightedIcon, null), (flag.CurrentState, yard.Find<MapView>().ActiveMapInfoPanel));

        using (yard.World.Enter())
        {
            // The second flag stands one metre from the first and the player's own mark right on
            // the first, so three marks compete for the next click.
            map.SetMapIcon(QuestMark + 100, MapIconType.RaceCar, new(0, 0, 301), Quaternion.Identity);
            map.SetUserMark(map.Chart.Camera.ToViewport(new(0, 300)));
        }
        yard.Run(0.1);
        // Beside the foot of the flag, which has given way to the other one, his own mark is the nearest.
        Click(yard, new(flag.Size * -0.26f, 299));
        Assert.NotNull(yard.Find<MapView>().ActiveMapInfoPanel);
        // Had the click gone to his own mark, it would have removed it.
        Assert.NotNull(map.UserMark);
    }

    [Fact]
    public void On_a_gamepad_the_crosshair_begins_on_the_next_flag_of_the_story()
    {
        using var yard = OpenTown().Yard;
        NoticeTests.Tap(yard, "PadB");
        yard.Run(0.5);
        // Out of the map the quest's mark has not been renewed for half a second, so it is set
        // again to be there when the map opens.
        using (yard.World.Enter()) yard.Find<IMapManager>().SetMapIcon(QuestMark, MapIconType.RaceCar, new(0, 0, 300), Quaternion.Identity);
        NoticeTests.Tap(yard, "PadBack");
        yard.Run(1);
        Assert.Equal(new Vector2(0, 300), Camera(yard).Cross);
        // Flag and hero share the view: the crosshair on the flag lies in its upper part and the
        // hero below.
        Assert.InRange(Camera(yard).ToViewport(Camera(yard).Cross).Y, 0.6f, 0.9f);
        Assert.InRange(Camera(yard).ToViewport(Camera(yard).Followed).Y, 0.3f, 0.6f);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(30, true)]
    public void A_click_on_a_named_place_marks_that_place_until_he_is_there_and_as_high(float height, bool staysBelow)
    {
        using var yard = OpenMap(new());
        var map = yard.Find<MapManager>();
        var place = new Vector3(45, height, 110);
        using (yard.World.Enter()) map.SetMapIcon(FarStation, MapIconType.MetroStation, place, Quaternion.Identity, name: "Far Street");
        yard.Frame();
        // The click is 7 metres beside the station, yet the mark takes the station's own place,
        // height included.
        Click(yard, new(50, 115));
        Assert.Equal(place, map.UserMark!.Position);
        NoticeTests.Tap(yard, "M");
        // He is 10 metres from the place along the ground, where an ordinary mark would be gone.
        // For a named place the 30 metres of height count too, so that mark stays.
        yard.Put(45, 0.05f, 100);
        Assert.Equal(staysBelow, map.UserMark != null);
    }

    /// <summary>At the shore the view ends soon after it, so he stands far below its middle.</summary>
    [Fact]
    public void The_crosshair_begins_on_the_hero_and_is_led_to_the_middle_before_the_map_scrolls()
    {
        var hero = new Vector2(60, -900);
        var camera = new MapCamera { HalfSide = 1350, Shore = new(950, 1060), Aspect = 16 / 9f };
        camera.Reset(600);
        camera.Follow(hero, 0);
        camera.ShowHome();
        Assert.Equal(hero, camera.Cross);
        // Sixty steps of a sixtieth of a second let the opening movement come to its end.
        for (int frame = 0; frame < 60; frame++) camera.Zoom(1 / 60f);
        var opened = camera.Centre;
        Assert.InRange(camera.ToViewport(hero).Y, 0.1f, 0.3f);

        (camera.ScrollInput, float way) = (Vector2.UnitY, 0);
        // Only the crosshair moves at first. The loop ends with the first step that shifts the
        // centre, or after 5 seconds so that it cannot run for ever.
        for (; camera.Centre == opened && way < 5; way += 0.02f) camera.Scroll(0.02f);
        Assert.Equal(opened.Y, camera.Cross.Y, 20f);
        float before = camera.Cross.Y;
        camera.Scroll(0.1f);
        // From then on both move together, and 0.1 seconds at 660 metres a second make 66.
        Assert.Equal((camera.Centre.Y, 66f), (camera.Cross.Y, MathF.Round(camera.Cross.Y - before)));
    }

    [Theory]
    [InlineData(-66, 818)]
    [InlineData(-1100, -900)]
    [InlineData(100, -150)]
    public void The_map_opens_around_the_hero_with_the_next_flag_of_the_story_in_view_and_little_sea(float x, float z)
    {
        var (hero, flag) = (new Vector2(60, -200), new Vector2(x, z));
        var camera = new MapCamera { HalfSide = 1350, Aspect = 16 / 9f };
        camera.Reset(600);
        camera.Follow(hero, 0);
        camera.ShowWayTo(flag);
        for (int frame = 0; frame < 60; frame++) camera.Zoom(1 / 60f);
        Assert.InRange(camera.ToViewport(hero).X, 0.3f, 0.95f);
        // Names can be read.
        Assert.InRange(camera.MapRange, 600, 850);
        // The hero may be well off the middle, since room for the flag matters more than a centred
        // hero.
        Assert.InRange(camera.ToViewport(hero).Y, 0.13f, 0.87f);
        var point = camera.ToViewport(flag);
        // The menu's column covers the left.
        Assert.True(point.X is > 0.24f and < 0.99f && point.Y is > 0.01f and < 0.99f, $"The flag is at {point}.");
    }

    [Theory]
    [InlineData(-60, 818, 0.55f, 0.9f)]
    [InlineData(-60, -900, 0.1f, 0.45f)]
    [InlineData(-60, 100, 0.49f, 0.51f)]
    [InlineData(900, 100, 0.49f, 0.51f)]
    [InlineData(-900, 100, 0.49f, 0.51f)]
    public void Who_opens_the_map_at_the_shore_sees_more_of_the_city_than_of_the_sea(float x, float z, float lowest, float highest)
    {
        var hero = new Vector2(x, z);
        var camera = new MapCamera { HalfSide = 1350, Shore = new(950, 1060), Aspect = 16 / 9f };
        camera.Reset(600);
        camera.Follow(hero, 0);
        camera.ShowHome();
        for (int frame = 0; frame < 60; frame++) camera.Zoom(1 / 60f);
        // On the northern shore he appears above the middle and on the southern one below it,
        // because the view leans inland. Farther from both he stays in the middle.
        Assert.InRange(camera.ToViewport(hero).Y, lowest, highest);
        // The range is half the view's height, so this sum is its outermost Z: the shore at 1060
        // and 100 metres of sea. Below, 1050 is the same for the shore at 950, with the left edge
        // taken at 0.25, beside the menu.
        Assert.InRange(MathF.Abs(camera.Centre.Y) + camera.MapRange, 0, 1160);
        // The menu's column covers the left.
        Assert.InRange(camera.ToViewport(hero).X, 0.3f, 0.97f);
        Assert.InRange(camera.FromViewport(new(0.25f, 0)).X, -1050, 0);
        Assert.InRange(camera.FromViewport(new(1, 0)).X, 0, 1050);
    }

    [Theory]
    [InlineData(1300, 0)]
    [InlineData(-1300, 200)]
    [InlineData(60, -1300)]
    [InlineData(2000, 1700)]
    public void Whoever_opens_the_map_far_out_at_sea_is_in_view(float x, float z)
    {
        var camera = new MapCamera { HalfSide = 1350, Shore = new(950, 1060), Aspect = 16 / 9f };
        camera.Reset(600);
        camera.Follow(new(x, z), 0);
        camera.ShowHome();
        for (int frame = 0; frame < 90; frame++) camera.Zoom(1 / 60f);
        // The camera is asked whom it follows, as a raw place such as (2000, 1700) lies outside
        // the 1350 metres of the map.
        var point = camera.ToViewport(camera.Followed);
        // The menu's column covers the left.
        Assert.True(point.X is > 0.26f and < 0.98f && point.Y is > 0.04f and < 0.96f, $"He is at {point}.");
    }

    [Theory]
    [InlineData(0, 5000, 1040)]
    [InlineData(1300, -10, 1290)]
    public void The_map_ends_soon_after_the_shore_unless_the_hero_is_farther_out(float hero, float way, float end)
    {
        var camera = new MapCamera { HalfSide = 1350, Shore = new(950, 1060), Aspect = 16 / 9f };
        camera.Reset(600);
        camera.Follow(new(hero, 0), 0);
        camera.ScrollBy(new(way, 0));
        // A long scroll from the middle ends at 1040, which is 90 past the shore. From 1300 a
        // scroll by -10 gives 1290, so the view is not pulled back to that limit at once.
        Assert.Equal(end, camera.Centre.X, 0.5f);
    }

    [Theory]
    [InlineData(-238, -540, 26, 660)]
    [InlineData(800, 0, -960, 50)]
    [InlineData(-900, 0, 960, 50)]
    public void A_flag_that_is_too_far_for_the_widest_view_is_whole_all_the_same(float x, float z, float flagX, float flagZ)
    {
        var (hero, flag) = (new Vector2(x, z), new Vector2(flagX, flagZ));
        var camera = new MapCamera { HalfSide = 1350, Aspect = 16 / 9f };
        camera.Reset(600);
        camera.Follow(hero, 0);
        camera.Show(camera.Followed, [flag]);
        for (int frame = 0; frame < 60; frame++) camera.Zoom(1 / 60f);
        // The place is the foot of the flag, so it has to stay below 0.91 for the rest to fit
        // above it.
        Assert.InRange(camera.ToViewport(flag).Y, 0.5f, 0.91f);
        Assert.InRange(camera.ToViewport(hero).Y, 0.2f, 0.5f);
        // The menu's column covers the left.
        Assert.All([hero, flag], place => Assert.InRange(camera.ToViewport(place).X, 0.24f, 0.95f));
    }

    [Theory]
    [InlineData(1100, true)]
    [InlineData(-300, false)]
    public void The_banner_about_a_place_does_not_cover_it(float x, bool moves)
    {
        var (place, camera) = (new Vector2(x, 300), new MapCamera { HalfSide = 1350, Aspect = 16 / 9f });
        camera.Reset(1350);
        camera.Uncover(place);
        for (int frame = 0; frame < 60; frame++) camera.Zoom(1 / 60f);
        // From there on lies the banner.
        Assert.InRange(camera.ToViewport(place).X, 0.3f, 0.7f);
        // The place at 1100 is too far to the right and forces the camera to move. The one at -300
        // is already in the free part, and then the view must not stir.
        Assert.Equal(moves, camera.Centre != Vector2.Zero);
    }

    [Fact]
    public void A_quest_is_chosen_and_started_with_the_gamepad_alone_and_a_filter_hides_it()
    {
        var (yard, town) = OpenTown();
        using var _ = yard;
        var map = yard.Find<MapManager>();
        // The shoulder button changes the filter to the stations and leads the camera to the
        // nearest one; the hero's icon is left in any case.
        NoticeTests.Tap(yard, "PadLeftShoulder");
        Assert.Equal([MapIconType.PlayerIcon, MapIconType.MetroStation],
            map.Chart.Marks.Where(mark => mark.IsActive).Select(mark => mark.Type).Distinct());
        yard.Run(1);
        var station = map.Chart.Marks.Where(mark => mark.Type == MapIconType.MetroStation).MinBy(mark => mark.Position.Length())!;
        // Stations cannot be clicked outside the metro, so the search has to include marks that
        // are not clickable.
        Assert.Equal(station, map.Chart.MarkAt(Camera(yard).Centre, onlyClickable: false));
        NoticeTests.Tap(yard, "PadRightShoulder");
        yard.Run(1);

        yard.World.Input.Set(Axis.PadLeftY, 1);
        // At full tilt the map scrolls 660 metres a second, so this time covers the 300 metres to
        // the flag.
        yard.Run(300 / 660.0);
        yard.World.Input.Set(Axis.PadLeftY, 0);
        NoticeTests.Tap(yard, "PadA");
        Assert.Equal((SpriteState.HighlightedIcon, 2), (map.Chart.Find(QuestMark)!.CurrentState, map.Chart.Find(QuestMark)!.Stars));
        // The times are 240 and 3725 seconds; minutes go on past 60, which makes the second 62:05.
        Assert.Equal(["04:00", "62:05"], Figures(yard));
        NoticeTests.Tap(yard, "PadX");
        Assert.True(Vector3.Distance(map.Chart.Find(QuestMark)!.Position, map.UserMark!.Position) < 1);
        NoticeTests.Tap(yard, "PadA");
        NoticeTests.Tap(yard, "PadX");
        Assert.Null(map.UserMark);
        NoticeTests.Tap(yard, "PadA");
        NoticeTests.Tap(yard, "PadA");
        // PadX sets the mark and later removes it, closing the card both times. Otherwise one of
        // the earlier presses of PadA would have started the quest, and more than one start would
        // be heard.
        Assert.Equal([$"start {QuestMark}"], town.Heard);
    }

    [Fact]
    public void The_pad_jumps_from_mark_to_mark_the_crosshair_catches_beside_one_and_a_closed_quest_says_why_it_has_no_start()
    {
        var (yard, town) = OpenTown();
        using var _ = yard;
        var map = yard.Find<MapManager>();
        town.Missing = "This quest needs: Hydrant";
        NoticeTests.Tap(yard, "PadUp");
        yard.Run(1);
        Assert.Equal(map.Chart.Find(QuestMark)!.Place, Camera(yard).Centre);
        // The station on the left is nearer than the house, and both are nearer than the one in the south.
        foreach (var (way, goal) in ((string, int?)[])[("PadDown", null), ("PadLeft", NearStation), ("PadRight", null), ("PadRight", HouseMark)])
        {
            NoticeTests.Tap(yard, way);
            yard.Run(1);
            Assert.Equal(goal is { } id ? map.Chart.Find(id)!.Place : Vector2.Zero, Camera(yard).Centre);
        }

        using (yard.World.Enter()) Camera(yard).ScrollBy(new Vector2(40, 250) - Camera(yard).Centre);
        yard.World.Input.Set(Axis.PadLeftY, 1);
        // This short push moves the crosshair about 33 metres, to some 43 metres from the flag,
        // and the catch has to do the rest once the stick is let go.
        yard.Run(0.05);
        yard.World.Input.Set(Axis.PadLeftY, 0);
        yard.Run(1);
        Assert.Equal(map.Chart.Find(QuestMark)!.Place, Camera(yard).Centre);

        NoticeTests.Tap(yard, "PadA");
        Assert.Equal(town.Missing, yard.Find<MapView>().ActiveMapInfoPanel!.Root.FindNamed("Missing")!.Get<Label>().Text);
        // With something missing the focus is on showing the way, so PadA cannot start the quest
        // by mistake.
        Assert.Equal("Show the way", yard.World.Interface.Focus.Current?.Caption);
        NoticeTests.Tap(yard, "PadA");
        Assert.Empty(town.Heard);
    }

    [Fact]
    public void A_house_is_bought_once_the_money_is_there_and_pays_when_its_time_is_up()
    {
        var (yard, town) = OpenTown();
        using var _ = yard;
        yard.Run(1);
        Click(yard, new(200, 0));
        Push(yard, "BuyProperty");
        // The town refuses the purchase as long as CanPay is false, and the player has to confirm
        // the message before he can try again.
        Assert.Equal("Fine", yard.World.Interface.Focus.Current?.Caption);
        NoticeTests.Tap(yard, "Enter");

        town.CanPay = true;
        Push(yard, "BuyProperty");
        // The last payment was 3598 seconds ago, so two seconds of the hour are left.
        Assert.Equal(["300", "0:00:02"], Figures(yard));
        Assert.Null(yard.World.Interface.Find("Collect"));
        // The open map holds the game's clock, but the income must ripen all the same, and only
        // then is there a button to collect it.
        yard.Run(2);
        Push(yard, "Collect");
        Push(yard, "Travel");
        Assert.Equal(["collect", $"travel {HouseMark}"], town.Heard);
        // Travelling closes the map, so the game runs again.
        Assert.Equal(1, yard.World.Clock.Scale);
    }

    [Fact]
    public void In_the_metro_only_another_station_can_be_chosen_and_leaving_gets_out_where_one_is()
    {
        var (yard, town) = OpenTown();
        using var _ = yard;
        town.IsUnderground = true;
        yard.Find<IMapManager>().AddAllowedToClickIconType(MapIconType.MetroStation);
        // He gets on at the near station, which is therefore no goal, and leaves the far one as
        // the only choice.
        using (yard.World.Enter()) yard.Find<IMapUIController>().SetupUIMetroElements(new(-100, 0, 0));
        yard.Run(1);
        // The next one is chosen from the start.
        NoticeTests.Tap(yard, "Enter");
        Assert.Equal([$"station {FarStation}"], town.Heard);
        Click(yard, new(-100, 0));
        // His own station may be looked at but offers no journey.
        Assert.Null(yard.World.Interface.Find("GoToStation"));
        Click(yard, new(0, -400));
        NoticeTests.Tap(yard, "Enter");
        Push(yard, "GoToStation");

        // A look round on the map, and the station is still chosen.
        Click(yard, new(200, -200));
        // The click on an empty place has not undone the choice, so Enter still goes to the far
        // station.
        NoticeTests.Tap(yard, "Enter");
        NoticeTests.Tap(yard, "Escape");
        // The four journeys are the three by Enter and the one by button; Escape adds the last
        // entry, getting out at the station where he is.
        Assert.Equal([.. Enumerable.Repeat($"station {FarStation}", 4), $"station {NearStation}"], town.Heard);

        // During the film on the way out the map is the ordinary one.
        using (yard.World.Enter()) yard.Find<IMapUIController>().RemoveUIMetroElements();
        Click(yard, new(200, -200));
        Assert.NotNull(yard.Find<MapManager>().UserMark);
    }

    [Fact]
    public void A_click_on_the_name_of_a_station_chooses_it()
    {
        var (yard, town) = OpenTown();
        using var _ = yard;
        town.IsUnderground = true;
        var map = yard.Find<MapManager>();
        map.SetMapIcon(FarStation, MapIconType.MetroStation, new(0, 0, -400), Quaternion.Identity, name: "Long Sands");
        map.AddAllowedToClickIconType(MapIconType.MetroStation);
        using (yard.World.Enter()) yard.Find<IMapUIController>().SetupUIMetroElements(new(-100, 0, 0));
        yard.Run(1);
        Click(yard, new(-100, 0));
        // The click on his own station has undone the first choice, so a button found later must
        // come from the click on the name.
        Assert.Null(yard.World.Interface.Find("GoToStation"));

        var sheet = yard.Find<MapView>().Object.FindBelow<MapSheet>()!;
        // The room that a name takes is known only after the sheet has been painted, so it is
        // painted here by hand.
        using (yard.World.Enter()) sheet.Paint(new ImagePaper(), sheet.Object.Get<Rectangle>().Extent);
        var (middle, reach) = map.Chart.NameRooms[map.Chart.Find(FarStation)!];
        var place = map.Chart.Camera.ToViewport(new(0, -400));
        // The point lies at nine tenths of the way to the end of the name that is farther from the
        // icon, whichever side the name is on.
        var end = map.Chart.Camera.FromViewport(middle + reach * new Vector2(middle.X < place.X ? -0.9f : 0.9f, 0));
        // Makes sure that the click cannot hit the icon itself, which would choose the station
        // without the name.
        Assert.True(Vector2.Distance(end, new(0, -400)) > map.Chart.Find(FarStation)!.Size);
        Click(yard, end);
        Push(yard, "GoToStation");
        Assert.Equal([$"station {FarStation}"], town.Heard);
    }

    [Fact]
    public void Where_the_first_of_a_name_has_no_room_the_next_one_bears_it()
    {
        using var yard = OpenMap(new());
        var map = yard.Find<MapManager>();
        map.SetMapIcon(FarStation, MapIconType.Gym, new(-500, 0, 0), Quaternion.Identity, name: "Long Sands");
        // A grid of 20 by 20 marks, 25 metres apart, fills X -750 to -275 and Z -250 to 225 round
        // the first bearer of the name, so that no room is left beside it.
        for (int i = 0; i < 400; i++)
            map.SetMapIcon(QuestMark + 100 + i, MapIconType.Gym, new(-500 + (i % 20 - 10) * 25, 0, (i / 20 - 10) * 25), Quaternion.Identity);
        map.SetMapIcon(NearStation, MapIconType.Gym, new(400, 0, 0), Quaternion.Identity, name: "Long Sands");
        yard.Hold("Minus", 0.5);
        using var _ = yard.World.Enter();
        var sheet = yard.Find<MapView>().Object.FindBelow<MapSheet>()!;
        sheet.Named = IconSortButtonType.AllMap;
        sheet.Paint(new ImagePaper(), sheet.Object.Get<Rectangle>().Extent);
        // Only one of the two may bear the name, and it is the second, which stands free at X 400.
        Assert.Equal([map.Chart.Find(NearStation)!], map.Chart.NameRooms.Keys);
    }

    [Theory]
    [InlineData(0, -400, "Go there")]
    [InlineData(60, -370, "Go there")]
    [InlineData(-100, -40, "Fine")]
    [InlineData(900, 700, "Fine")]
    public void The_crosshair_takes_the_station_beside_it_and_a_choice_of_none_is_answered(float x, float z, string focused)
    {
        var (yard, town) = OpenTown();
        using var _ = yard;
        town.IsUnderground = true;
        yard.Find<IMapManager>().AddAllowedToClickIconType(MapIconType.MetroStation);
        using (yard.World.Enter()) yard.Find<IMapUIController>().SetupUIMetroElements(new(-100, 0, 0));
        yard.Run(1);
        // Undoes the choice made when the map opened, so that the result depends on the crosshair
        // alone.
        Click(yard, new(-100, 0));
        // A short press of a scroll key puts the crosshair in the place of the pointer.
        yard.Hold("S", 0.1);
        using (yard.World.Enter()) Camera(yard).Show(new(x, z), []);
        yard.Run(1);
        NoticeTests.Tap(yard, "Enter");
        // At (60, -370) the far station is 67 metres away and is still taken. At (-100, -40) only
        // his own is near, which is no goal, so he gets a message to confirm.
        Assert.Equal(focused, yard.World.Interface.Focus.Current?.Caption);
        NoticeTests.Tap(yard, "Enter");
        Assert.Equal(focused == "Fine" ? [] : [$"station {FarStation}"], town.Heard);
    }

    private static MapCamera Camera(Yard yard) => yard.Find<IMapManager>().Chart.Camera;

    /// <summary>
    /// Gives back the same yard, which the caller has to dispose, so that opening it fits into a
    /// using declaration.
    /// </summary>
    private static Yard OpenMap(Yard yard)
    {
        NoticeTests.Tap(yard, "M");
        return yard;
    }

    private static (Yard Yard, Town Town) OpenTown(Vector3? quest = null)
    {
        var yard = new Yard();
        var (map, controller, town) = (yard.Find<IMapManager>(), yard.Find<MapUIController>(), new Town(yard.World.Calendar));
        // The quest manager writes starts into the town's list, so one list shows the order of all
        // that was done. Questions that are not named here get null.
        var quests = Oracle.Make<IQuestManager>((asked, with) =>
        {
            if (asked == nameof(IQuestManager.StartQuest)) town.Heard.Add($"start {with[0]}");
            return asked switch
            {
                nameof(IQuestManager.GetQuestMapInfo) => new RaceQuestInfo("Race", "race", "", [], [240, 3725], 2, Missing: town.Missing),
                nameof(IQuestManager.FindNextOfStory) => QuestMark,
                _ => null,
            };
        });
        // Map and controller both get the quests, and all managers are in place before the map
        // opens, because it asks for the next of the story at once.
        map.SetQuestManager(quests);
        controller.SetQuestManager(quests);
        controller.SetPropertyManager(town);
        controller.SetMetroManager(town);
        map.SetMapIcon(QuestMark, MapIconType.RaceCar, quest ?? new(0, 0, 300), Quaternion.Identity, MapIconTemplateType.StarableQuest);
        map.SetMapIcon(HouseMark, MapIconType.NotBoughtProperty, new(200, 0, 0), Quaternion.Identity);
        map.SetMapIcon(NearStation, MapIconType.MetroStation, new(-100, 0, 0), Quaternion.Identity);
        map.SetMapIcon(FarStation, MapIconType.MetroStation, new(0, 0, -400), Quaternion.Identity);
        return (OpenMap(yard), town);
    }

    private static Vector2 PixelOf(Yard yard, Vector2 place)
    {
        var share = Camera(yard).ToViewport(place);
        // The viewport counts from the bottom and the pixels from the top, so 0.2 in height
        // becomes 0.8 of the screen.
        return new Vector2(share.X, 1 - share.Y) * yard.World.Interface.Pixels;
    }

    private static void Click(Yard yard, Vector2 place)
    {
        yard.World.Input.MovePointer(PixelOf(yard, place));
        NoticeTests.Tap(yard, "MouseLeft");
    }

    private static void Push(Yard yard, string button)
    {
        // A card needs a moment to take its place; the button's area is read only after that.
        yard.Run(0.3);
        yard.World.Input.MovePointer(yard.World.Interface.PixelOf(yard.World.Interface.Find(button)!.Area));
        NoticeTests.Tap(yard, "MouseLeft");
    }

    private static IEnumerable<string> Figures(Yard yard)
        => yard.Find<MapView>().ActiveMapInfoPanel!.Root.AllBelow<InfoRow>().Select(row => row.Figure);

    /// <summary>
    /// Paper that keeps the names of the images painted on it, in order, and drops the rest. That
    /// is enough for the tests of the tiles, and for those that paint a sheet only to have its
    /// names laid out.
    /// </summary>
    private sealed class ImagePaper : IPaper
    {
        public List<string> Names { get; } = [];

        public void Image(object picture, Vector2 corner, Vector2 size, Colour tint) => Names.Add(((Engine.Models.Image)picture).Name);

        public void Enter(in Matrix3x2 place, float opacity = 1) { }

        public void EnterUnmirrored(float width) { }

        public void Clip(ReadOnlySpan<Vector2> corners) { }

        public void Leave() { }

        public void Fill(ReadOnlySpan<Vector2> corners, Colour colour, float hem = 0) { }

        public void Outline(ReadOnlySpan<Vector2> corners, Colour colour, float width) { }

        public void Line(Vector2 from, Vector2 to, Colour colour, float width) { }

        public void Text(string text, TextStyle style, Vector2 at, Colour colour, TextAlign align = TextAlign.Start, float hem = 0) { }

        public void Icon(string name, Vector2 middle, float size, Colour colour, float hem = 0) { }
    }

    /// <summary>One house and two stations.</summary>
    private sealed class Town(TimeProvider calendar) : IPropertyManager, IMetroManager
    {
        private bool isBought;

        /// <summary>
        /// What was asked of the town, in the order of the calls; the tests compare the whole list,
        /// so an extra call makes them fail too.
        /// </summary>
        public List<string> Heard { get; } = [];

        public bool CanPay { get; set; }

        public bool IsUnderground { get; set; }

        /// <summary>What the player lacks for the quest.</summary>
        public string Missing { get; set; } = "";

        public IReadOnlyList<Vector3> PropertyEntrancesCoords => [];

        /// <summary>
        /// The time of the last payment is reckoned back from the present at each call, so the two
        /// seconds begin when the card asks.
        /// </summary>
        public PropertyMapInfo? GetPropertyInfoForMap(int id)
            => new("House", "home", "", 300, 1, isBought, 9000, calendar.GetUtcNow().UtcDateTime - TimeSpan.FromSeconds(3598));

        public int GetPropertyPrice(int id) => 9000;

        /// <summary>
        /// The assignment is also the answer: without money the house stays unbought and the caller
        /// is told so.
        /// </summary>
        public bool BuyProperty(int id) => isBought = CanPay;

        public void GetIncome(int id) { }

        public int GetAllIncomes()
        {
            Heard.Add("collect");
            return 300;
        }

        public bool TeleportPlayerToProperty(int id)
        {
            Heard.Add($"travel {id}");
            return true;
        }

        public bool IsInMetro() => IsUnderground;

        public void OnChangeStation(int stationId) => Heard.Add($"station {stationId}");

        public bool AbleToWatchAds() => false;

        public void ForceUpdatePropertyForManage() { }

        public void RushPropertyIncomeTimer() { }
    }
}
