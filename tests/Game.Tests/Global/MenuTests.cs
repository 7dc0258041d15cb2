/*
 * Plays through the menus with keyboard, pad and mouse and checks what the player would notice:
 * the focused caption, the clock, sounds, prices and saved settings. Each test opens its own
 * MenuDesk, whose disposal also fails the test on logged errors. Views and managers are fetched
 * from the desk, and state is mostly changed through Do, which runs a few frames before the result
 * is read. Expected captions are the English texts of the real content, so a change to those texts
 * or to the order of entries shows up here.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.News;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Interface.Skills;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Performance;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Shop.Preview;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Storage;
using Halyard.Game.Launch;

namespace Halyard.Game.Tests.Global;

public class MenuTests
{
    /// <summary>
    /// Each row is one device: the button for down, for choosing and for going back. The step to
    /// the right is derived from the first.
    /// </summary>
    public static TheoryData<Button, Button, Button> Hands => new()
    {
        { Button.Down, Button.Enter, Button.Escape },
        { Button.PadDown, Button.PadA, Button.PadB },
    };

    [Theory]
    [MemberData(nameof(Hands))]
    public void Every_screen_can_be_reached_and_left_without_a_mouse(Button down, Button choose, Button back)
    {
        using var desk = new MenuDesk();
        var main = desk.Get<IMainUIView>();
        foreach (var (name, view) in new (string, IView)[]
        {
            ("Skills", desk.Get<ISkillView>()), ("Options", desk.Get<IOptionsUIView>()), ("Info", desk.Get<IInfoView>()), ("Quit", desk.Get<IYesNoView>()),
        })
        {
            // Entries below "More" stand side by side, so there the way on is right instead of
            // down. Twelve presses are the limit; an entry out of reach then fails the next
            // assertion instead of looping forever.
            for (int i = 0; i < 12 && desk.Focus != name; i++)
                desk.Press(desk.World.Interface.Focus.Current?.Object.Parent?.Name == "More" ? Right(down) : down);
            Assert.Equal(name, desk.Focus);
            desk.Press(choose);
            desk.Wait(0.1);
            Assert.True(view.IsActive(), name);
            desk.Press(back);
            desk.Wait(0.1);
            Assert.True(main.IsActive() && !view.IsActive(), name);
            // The focus must return to the entry that was chosen, and the search for the next one
            // goes on from there.
            Assert.Equal(name, desk.Focus);
        }

        static Button Right(Button down) => down == Button.Down ? Button.Right : Button.PadRight;
    }

    [Fact]
    public void The_way_into_the_city_lets_time_pass_and_the_way_back_stops_it()
    {
        using var desk = new MenuDesk();
        desk.Click("Continue");
        // Time for the city to load and for the desk to close the loading screen, which would
        // otherwise still be in the way.
        desk.Wait(2);
        Assert.False(desk.World.Interface.Focus.IsWanted);
        Assert.False(desk.Get<ITimeScaleManager>().IsPause());

        desk.Press(Button.Escape);
        desk.Wait(0.1);
        Assert.Equal((0f, "Continue"), (desk.World.Clock.Scale, desk.Focus));
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void The_way_back_from_the_shop_leads_to_where_the_player_came_from(bool isFromPlay, float timeScale)
    {
        using var desk = new MenuDesk();
        desk.Click("Continue");
        desk.Wait(2);
        // Only in the second case does the menu lie between game and shop. Escape then has to lead
        // back to it with time still stopped, and in the first case straight to the running game.
        if (!isFromPlay) desk.Do(() => desk.Get<ICanvasManager>().OpenGlobalView(GlobalView.Menu));
        desk.Do(() => desk.Get<ICanvasManager>().OpenGlobalView(GlobalView.Shop));
        // Time stands still in the shop whichever way it was opened.
        Assert.Equal(0, desk.World.Clock.Scale);
        desk.Press(Button.Escape);
        desk.Wait(0.1);
        Assert.Equal((timeScale, !isFromPlay), (desk.World.Clock.Scale, desk.Get<IMainUIView>().IsActive()));
    }

    [Fact]
    public void A_menu_that_opens_twice_gives_the_same_control_panel_back()
    {
        using var desk = new MenuDesk();
        var canvases = desk.Get<ICanvasManager>();
        desk.Do(canvases.OpenSceneView);
        desk.Wait(2);
        var wheel = new OtherPanel();
        desk.Do(() => SceneContext.Instance.InjectDependenciesTo(SceneContext.Instance.Object.AddChild("Wheel").Add(wheel)).Open());

        // At the second opening the wheel is already closed. The manager must not take that for
        // "no panel was open" and forget the one it put aside the first time.
        for (int i = 0; i < 2; i++) desk.Do(() => canvases.OpenGlobalView(GlobalView.Menu));
        Assert.False(wheel.IsActive());
        desk.Do(canvases.OpenSceneView);
        Assert.True(wheel.IsActive());
    }

    [Fact]
    public void What_is_put_on_a_screen_later_speaks_the_language_too()
    {
        using var desk = new MenuDesk();
        var (texts, screen) = (desk.Get<ILocalizationManager>(), desk.Get<IMainUIView>().GetViewObject()!);
        desk.Do(() => texts.ChangeLanguage(LanguageType.De));
        // Functions and not strings, so that each check reads the caption of that moment; strings
        // would keep the German words after the change back.
        Func<string>[] words = [];
        // All three are created after the change to German and are given the key "Options", so
        // they must translate it at once and follow the next change as well.
        desk.Do(() =>
        {
            var label = screen.AddLabel("Late", "Options", Letters.Body, Palette.Ink);
            var button = screen.AddButton("Late", "Options");
            var hints = screen.AddHints(new Hint(InterfaceKey.Choose, "Options"));
            words = [() => label.Text, () => button.Caption, () => hints.Hints[0].Does];
        });
        Assert.All(words, word => Assert.Equal("Optionen", word()));
        desk.Do(() => texts.ChangeLanguage(LanguageType.En));
        Assert.All(words, word => Assert.Equal("Options", word()));
    }

    [Fact]
    public void An_answer_counts_once_and_may_ask_the_next_question()
    {
        using var desk = new MenuDesk();
        var dialog = desk.Get<IYesNoView>();
        var answers = new List<string>();
        // The answer opens the next dialog while the first is still handling its key. Closing the
        // first must not take the second with it.
        desk.Do(() => dialog.OpenWithStandardConfig("RestartQuest", () =>
        {
            answers.Add("yes");
            dialog.OpenWithStandardConfig("AbortQuest", null, () => answers.Add("no"));
        }, null));
        Assert.Equal("Yes", desk.Focus);
        desk.Press(Button.Enter);
        Assert.True(dialog.IsActive());
        desk.Press(Button.Escape);
        // Enter answered only the first question and Escape only the second; a key counted twice
        // would add a third entry.
        Assert.Equal(["yes", "no"], answers);

        // One that comes in the middle of a fight is deaf to the key that was meant for that.
        desk.Do(() => dialog.OpenWithSpecificConfig(
            ConfigCreator.CreateConfig("YES", null, false, "NO", () => answers.Add("late"), true, "WatchAdsStayAlive") with { DeafSeconds = 0.6 }));
        Assert.Equal("No", desk.Focus);
        // Both presses fall into the 0.6 deaf seconds and must be swallowed without closing the
        // dialog.
        desk.Press(Button.Enter);
        desk.Press(Button.Escape);
        Assert.True(dialog.IsActive());
        // The frames since opening already count, so another 0.6 seconds surely reach past the
        // deaf time.
        desk.Wait(0.6);
        desk.Press(Button.Enter);
        Assert.Equal("late", answers[^1]);

        desk.Do(() => dialog.OpenWithStandardConfig("AbortQuest", () => answers.Add("lost"), () => answers.Add("lost")));
        // Closed by code and not by an answer: neither handler may run, nor may the Enter that
        // follows reach one. The count stays at "yes", "no" and "late".
        desk.Do(dialog.Close);
        desk.Press(Button.Enter);
        Assert.Equal(3, answers.Count);
    }

    [Fact]
    public void Settings_count_at_once()
    {
        using var desk = new MenuDesk();
        var sound = desk.Get<ISoundManager>();
        desk.Do(desk.Get<IOptionsUIView>().Open);
        // E turns one page on and Q one back. Three on reach the page with the help for aiming,
        // and the Q below returns to "Sound".
        desk.Press(Button.E, 3);
        desk.Click("Help with aiming");
        // The given true is the fallback, so only a false that was really stored passes.
        Assert.False(desk.Get<IPreferenceManager>().LoadValue(OptionsKeysContainer.UseAimAssist, true));
        desk.Press(Button.Q);
        Assert.Equal("Sound", desk.Focus);
        desk.Press(Button.Enter);
        Assert.Equal("Play sound", desk.Focus);
        desk.Press(Button.Down, 2);
        desk.Press(Button.Right);
        Assert.Equal(0.35f, sound.GetMusicVolume(), 0.001f);

        desk.Click("Play sound");
        Assert.False(sound.GetEnableSoundStatus());
        // With the sound off, the control for the music is no longer there to be found.
        Assert.Null(desk.World.Interface.Find("Music"));
    }

    [Fact]
    public void A_quality_chosen_on_the_way_out_is_loaded()
    {
        using var desk = new MenuDesk();
        var quality = desk.Get<IQualityManager>();
        int before = quality.GetCurrentConfigIndex();
        desk.Do(desk.Get<IOptionsUIView>().Open);
        desk.Press(Button.E);
        desk.Press(Button.Enter);
        Assert.Equal("Quality", desk.Focus);
        // Steps down where there is a lower quality and up from index 0, so there is always a
        // change: 2 becomes 1, and 0 becomes 1.
        desk.Press(before > 0 ? Button.Left : Button.Right);
        // Leaving the screen must apply the choice, as no other confirmation is given.
        desk.Press(Button.Escape);
        Assert.True(desk.Get<IMainUIView>().IsActive());
        Assert.Equal(before > 0 ? before - 1 : 1, quality.GetCurrentConfigIndex());
    }

    [Fact]
    public void A_language_is_on_the_disk_as_soon_as_the_options_close()
    {
        string folder = Directory.CreateTempSubdirectory("halyard-options-").FullName, file = Path.Combine(folder, "preferences.json"), left = file + ".left";
        using (var desk = new MenuDesk(file))
        {
            // Earlier saving is finished first, so that the write awaited below is the one that
            // closing the options sets off.
            desk.Do(() => desk.Get<IPreferenceManager>().FinishSaving());
            desk.Do(desk.Get<IOptionsUIView>().Open);
            desk.Click("Français");
            desk.Press(Button.Escape);
            // The write runs in the background, so the test waits for it, ten seconds at most,
            // before it copies the file.
            Assert.True(SpinWait.SpinUntil(() => desk.World.Preferences.UrgentWrite.IsCompleted, 10_000));
            // What a game leaves behind that ends without a farewell.
            File.Copy(file, left);
        }
        // Starts from the copy, which was made before the first desk was disposed. Anything saved
        // only on a regular exit is therefore missing from it.
        using (var desk = new MenuDesk(left)) Assert.Equal(LanguageType.Fr, desk.Get<ILocalizationManager>().GetCurrentLanguageType());
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Pages_switches_and_the_way_back_are_heard_but_not_under_a_dialog()
    {
        using var desk = new MenuDesk();
        desk.Do(desk.Get<IOptionsUIView>().Open);
        Assert.Equal("ui/menu_tab_select", Press(Button.E));
        Assert.Equal("Picture", desk.Focus);
        Press(Button.Q);
        Press(Button.Enter);
        Assert.Equal("ui/button_click", Press(Button.Enter));
        // The message lies over the options, so E must neither turn their page nor make a sound,
        // while Escape closes the message and is heard.
        desk.Do(() => desk.Get<IMessageView>().OpenWithMessage("?"));
        Assert.Equal("", Press(Button.E));
        Assert.Equal("ui/close", Press(Button.Escape));

        // Returns the name of the one short sound that a press sets off, or "" for silence; two at
        // once throw. Looping sounds are left out.
        string Press(Button button)
        {
            // Lets the sound of the previous press fade, or it would be counted again.
            desk.Wait(1);
            desk.Press(button);
            return desk.World.Sound.Voices.Where(voice => voice.IsOnce).Select(voice => voice.Clip.Name).SingleOrDefault("");
        }
    }

    [Fact]
    public void The_volume_of_everything_turns_everything_down()
    {
        using var desk = new MenuDesk();
        // Several categories may share a bus, so each bus is taken once.
        var buses = desk.World.Sound.Library.Categories.Values.Select(category => category.Bus).Distinct().ToArray();
        float[] before = [.. buses.Select(bus => bus.Gain)];
        desk.Do(() => desk.Get<ISoundManager>().SetSoundVolume(0.25f));
        // Compared with each bus's own earlier gain, so differences between them must survive: 0.8
        // would become 0.4, and 0.5 would become 0.25.
        Assert.All(buses.Zip(before), pair => Assert.Equal(pair.Second / 2, pair.First.Gain, 0.001f));
    }

    [Fact]
    public void Neither_a_language_without_letters_nor_a_window_larger_than_the_screen_can_be_chosen()
    {
        using var desk = new MenuDesk();
        var texts = desk.Get<ILocalizationManager>();
        // Chosen while its letters can still be drawn. The fonts set next know only characters
        // below U+0530, which include Latin and Cyrillic but nothing Japanese, so opening the
        // options has to fall back to English.
        desk.Do(() => texts.ChangeLanguage(LanguageType.Ja));
        (desk.World.Interface.Letters, desk.World.Picture.Screen.Room) = (new Fonts(letter => letter < '\u0530'), (1920, 1040));
        desk.Do(() => desk.World.Interface.Resize(1000, 600));
        desk.Do(desk.Get<IOptionsUIView>().Open);
        Assert.Equal(LanguageType.En, texts.GetCurrentLanguageType());

        var controls = desk.Get<IOptionsUIView>().GetViewObject()!.AllBelow<Control>(withInactive: true).ToLookup(control => control.Object.Name);
        // A language that cannot be drawn is named in English and locked; Russian keeps its own
        // name and can be chosen.
        Assert.Equal([("Japanese", false), ("Русский", true)],
            ((string[])["Ja", "Ru"]).Select(name => controls[name].Single()).Select(button => (button.Caption, button.IsInteractable)));
        // The room is 1920 by 1040, so 1600 × 900 is the largest standard size that fits. The
        // current 1000 × 600 is offered too, although it is an odd one.
        Assert.Equal(["1000 × 600", "1280 × 720", "1600 × 900"], ((Stepper)controls["Window size"].Single()).Choices);

        // Urdu's name can be drawn without the letter that its texts also need.
        desk.World.Interface.Letters = new Fonts(letter => letter != 'ڑ');
        desk.Wait(0.1);
        Assert.Equal((false, true), (texts.CanShow(LanguageType.Ur), texts.CanShow(LanguageType.Ja)));
    }

    [Fact]
    public void Keys_lead_from_a_list_to_the_chosen_entry_of_the_next_and_on_to_its_button()
    {
        using var desk = new MenuDesk();
        desk.Do(() => desk.Get<IStorageManager>().SkillPoints = 3);
        desk.Do(desk.Get<ISkillView>().Open);
        desk.Press(Button.PageDown, 7);
        desk.Press(Button.Down, 2);
        // Left leads to the category that was chosen, not to the top of its list, and Right back
        // to the chosen skill.
        desk.Press(Button.Left);
        Assert.Equal("Pistols", desk.Focus);
        desk.Press(Button.Right);
        Assert.Equal("Larger magazine", desk.Focus);
        var effect = desk.Get<ISkillView>().GetViewObject()!.FindNamed("Effect")!.Get<Label>();
        Assert.Equal("Now: +0%\nNext level: +10%", effect.Text);
        // The first Enter goes on to the button and the second presses it, so one level is bought
        // and one of the three points spent.
        desk.Press(Button.Enter, 2);
        Assert.Equal(("Now: +10%\nNext level: +20%", 2), (effect.Text, desk.Get<IStorageManager>().SkillPoints));

        desk.Do(desk.Get<IQuestContentView>().Open);
        desk.Press(Button.Enter);
        Assert.Equal("A Hole with a View", desk.Focus);
        desk.Press(Button.Down, 3);
        desk.Press(Button.Enter);
        Assert.Equal("Rest Assured", desk.Focus);
        desk.Press(Button.Left);
        Assert.Equal("The Missing Hill", desk.Focus);
        desk.Press(Button.Right);
        // Three up undo the three down from before, back to the first quest, from which Right
        // reaches its button.
        desk.Press(Button.Up, 3);
        desk.Press(Button.Right);
        Assert.Equal("Start quest", desk.Focus);
    }

    [Fact]
    public void The_story_stays_one_entry_of_the_quest_list_when_it_leaves_the_city()
    {
        using var desk = new MenuDesk();
        var quests = desk.Get<IGlobalQuestManager>();
        desk.Do(() => quests.Pass("TestLineExternal/Start_Quest0"));
        // The quest's id belongs to another line, yet it has to be listed under the story's name.
        Assert.Equal("TestLineExternal/Quest00", quests.GetQuestsFromQuestLine("The Missing Hill").Single(quest => quest.Available).QuestId);
        Assert.Equal("The Missing Hill", quests.GetQuestLinesInfo()[0].QuestLineName);
        // Two lines with the same name would show the story twice in the list.
        Assert.Distinct(quests.GetQuestLinesInfo().Select(line => line.QuestLineName));
        desk.Do(desk.Get<IQuestContentView>().Open);
        desk.Press(Button.Enter);
        Assert.Equal("The Neighbours", desk.Focus);
    }

    [Fact]
    public void A_contest_for_a_form_that_he_lacks_is_locked_in_the_list_until_he_owns_it()
    {
        using var desk = new MenuDesk();
        var quests = desk.Get<IGlobalQuestManager>();
        QuestInfoView contest = null!;
        // With the race before it passed, the missing form is what still locks the contest.
        desk.Do(() => quests.Pass("Race/Helicopter"));
        desk.Do(Look);
        Assert.Equal((false, "You need the form Side Wind\nFrom level 23"), (contest.Available, contest.Dependencies));
        desk.Do(() => desk.Get<IStorageManager>().SetItemCount("Archetype/TransformerAircraft", 1, false));
        desk.Do(Look);
        Assert.True(contest.Available);

        // Asks for the entry anew each time, so the answer belongs to the state after the last
        // change.
        void Look() => contest = quests.GetQuestsFromQuestLine("Roe’s Regatta").Single(entry => entry.QuestId == "Race/Airplane");
    }

    [Theory]
    [InlineData("Relationships/1", "Stories for Zinnia: 0/5")]
    [InlineData("Date/1", "The Diver")]
    public void The_quest_list_says_what_opens_a_date(string quest, string expected)
    {
        using var desk = new MenuDesk();
        var quests = desk.Get<IGlobalQuestManager>();
        // Only the end is compared: what opens the date must stand on the last line, whatever
        // other conditions come before it.
        desk.Do(() => Assert.EndsWith('\n' + expected, quests.GetQuestsFromQuestLine("Zinnia Pell").Single(entry => entry.QuestId == quest).Dependencies));
    }

    [Fact]
    public void Screens_keep_clear_of_a_notch()
    {
        using var desk = new MenuDesk();
        var column = desk.Get<IMainUIView>().GetViewObject()!.FindNamed("Column")!.Get<Rectangle>();
        desk.Do(() => desk.World.Picture.Screen.Insets = (40, 80, 0, 0));
        // The middle of the column has to move with the insets: 40 pixels from the left edge plus
        // half its width, and 80 from the top.
        Assert.Equal(new Vector2(40 + Metrics.Column / 2, 80 + 500), desk.World.Interface.PixelOf(column));
    }

    [Fact]
    public void Skills_are_shown_by_what_they_are_good_for()
    {
        using var desk = new MenuDesk();
        var (controller, preview) = (desk.Get<ISkillUIController>(), desk.Get<IShopPreviewManager>());
        desk.Do(desk.Get<ISkillView>().Open);
        // Looked up only after the skill screen has opened, since that is where the figure is
        // needed.
        var mannequin = desk.World.Scenes.FindComponent<ShopMannequin>()!;
        var (shownAlone, held) = (new List<ShopCategory>(), new List<ShopCategory>());
        foreach (var category in controller.Categories)
        {
            desk.Do(() => controller.OnSkillCategorySelect(category));
            // A model shown alone takes precedence, so a category lands in one list at most; one
            // that shows neither lands in none. Both lists keep the order of the controller's
            // categories.
            if (preview.GetTargetModel() != null) shownAlone.Add(category);
            else if (mannequin.Weapon != null) held.Add(category);
        }
        Assert.Equal([ShopCategory.SkillKits, ShopCategory.SkillCarControl, ShopCategory.SkillVehicleWeapon], shownAlone);
        Assert.Equal([
            ShopCategory.SkillPistols, ShopCategory.SkillRifles, ShopCategory.SkillSubMachineGuns, ShopCategory.SkillMachineGuns, ShopCategory.SkillLaunchers,
            ShopCategory.SkillShotguns, ShopCategory.SkillUniqeGuns,
        ], held);
    }

    [Fact]
    public void The_hero_of_the_main_menu_turns_with_stick_and_key_and_dances_beside_the_credits()
    {
        using var desk = new MenuDesk();
        desk.Do(() => desk.Get<IShopPreviewManager>().SetActive(true));
        desk.Press(Button.R);
        desk.Wait(2);
        // Half a turn may end on either side of 180 degrees, so the sign does not matter.
        Assert.InRange(MathF.Abs(desk.Get<IModelPreviewManager>().Angles.X), 170, 180);
        // The range below counts from zero, so the hero is set up afresh after the half turn made
        // by the key.
        desk.Do(() => desk.Get<IShopPreviewManager>().PreviewHero(appears: false));
        desk.World.Input.Set(Axis.PadRightX, 1);
        desk.Wait(0.5);
        desk.World.Input.Set(Axis.PadRightX, 0);
        // Half a second at full stick gives about 100 degrees, which makes some 200 a second; the
        // range leaves room for single frames.
        Assert.InRange(desk.Get<IModelPreviewManager>().Angles.X, 90, 110);
        desk.Do(desk.Get<IInfoView>().Open);
        desk.Wait(1);
        var animator = desk.World.Scenes.FindComponent<ShopMannequin>()!.Object.Get<Animator>();
        Assert.Equal("DanceDisco", animator.GetClip(animator.State().Name)?.Name);
    }

    [Fact]
    public void A_skill_costs_its_points_and_stops_at_its_last_level()
    {
        using var desk = new MenuDesk();
        var (storage, controller) = (desk.Get<IStorageManager>(), desk.Get<ISkillUIController>());
        // The first four levels cost 1, 2, 3 and 4 points, ten together, so 4 of the 14 are left:
        // too few for the fifth.
        storage.SkillPoints = 14;
        desk.Do(desk.Get<ISkillView>().Open);
        for (int i = 0; i < 4; i++) desk.Click("Learn it");
        Assert.Equal((4, 1), (storage.SkillPoints, storage.GetItemCount("Stat/MaxHP/lvl4")));
        // The fifth costs five.
        Assert.Null(desk.World.Interface.Find("Learn it"));
        storage.SkillPoints = 15;
        // The button had gone for want of points; selecting the skill again brings it back with
        // the new sum.
        desk.Do(() => controller.OnSkillSelect("Stat/MaxHP"));
        desk.Click("Learn it");
        Assert.Equal((10, 1), (storage.SkillPoints, storage.GetItemCount("Stat/MaxHP/lvl5")));
        // He stays where he is, and one click too many buys nothing.
        Assert.Null(desk.World.Interface.Find("Learn it"));
        // The pointer still rests where the button was. This click must neither spend points nor
        // jump to another skill.
        desk.Press(Button.MouseLeft);
        Assert.Equal((10, "Stat/MaxHP"), (storage.SkillPoints, desk.World.Scenes.FindComponent<SkillInfoPanel>()!.CurInfo!.Name));
    }

    [Fact]
    public void A_menu_at_rest_costs_next_to_nothing()
    {
        using var desk = new MenuDesk();
        desk.Do(desk.Get<IOptionsUIView>().Open);
        // Lets the opening movement come to rest, so that the version noted next belongs to a
        // still picture.
        desk.Wait(1);
        var canvas = desk.World.Interface.Canvases.Single(canvas => canvas.Object.Name == "MenuCanvas");
        int version = canvas.PaintVersion;
        desk.Wait(1);
        // An unchanged version after a second of frames means that nothing was painted again.
        Assert.Equal(version, canvas.PaintVersion);
    }

    [Fact]
    public void Hiding_the_interface_lasts_until_everybody_is_done()
    {
        using var desk = new MenuDesk();
        var panels = desk.Get<IPanelManager>();
        var menu = desk.Get<IMainUIView>().GetViewObject()!;
        var (film, console) = (new Hider(), new Hider());
        desk.Do(() => panels.HideUI(film));
        desk.Do(() => panels.HideUI(console));
        // One of two has let go, so the interface has to stay hidden, and Escape must not open the
        // question about quitting behind it.
        desk.Do(() => panels.UnhideUI(film));
        desk.Press(Button.Escape);
        Assert.False(menu.IsActive || desk.Get<IYesNoView>().IsActive());
        desk.Do(() => panels.UnhideUI(console));
        Assert.True(menu.IsActive);
        Assert.Equal("Start", desk.Focus);
    }

    [Fact]
    public void No_screen_asks_for_a_text_that_is_missing()
    {
        using var desk = new MenuDesk();
        var tour = Launcher.Tour(desk.World);
        // Missing texts gather over the whole tour, so a failure names them for all screens at
        // once.
        foreach (string screen in tour.Names) tour.Go(screen);
        Assert.Empty(tour.MissingTexts);
    }

    /// <summary>
    /// Has nothing but its identity, by which the panel manager can tell two hiders apart.
    /// </summary>
    private sealed class Hider : IUIHider;

    /// <summary>
    /// Pretends to have just the letters that the function accepts, so a test can take away a
    /// script or a single letter.
    /// </summary>
    private sealed class Fonts(Func<char, bool> has) : ITextMeasure
    {
        /// <summary>
        /// Every character is half as wide as the size: ten letters of size 20 measure 100.
        /// </summary>
        public float Width(ReadOnlySpan<char> text, TextStyle style) => text.Length * style.Size / 2;

        /// <summary>
        /// One missing letter rules out the whole text; an empty text can always be shown.
        /// </summary>
        public bool CanShow(string text) => text.All(has);
    }

    /// <summary>
    /// A content view with no controller behind it, so that a test can watch it being closed and
    /// opened again and nothing else.
    /// </summary>
    private sealed class OtherPanel : BaseView, ISubBean
    {
        public override IUIController? GetCurrentController() => null;

        public override ViewType GetViewType() => ViewType.Content;
    }
}
