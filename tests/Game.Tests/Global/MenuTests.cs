using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.News;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Interface.Skills;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Storage;
using Halyard.Game.Launch;

namespace Halyard.Game.Tests.Global;

public class MenuTests
{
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
            for (int i = 0; i < 12 && desk.Focus != name; i++) desk.Press(desk.World.Interface.Focus.Current?.Object.Parent?.Name == "More" ? Right(down) : down);
            Assert.Equal(name, desk.Focus);
            desk.Press(choose);
            desk.Wait(0.1);
            Assert.True(view.IsActive(), name);
            desk.Press(back);
            desk.Wait(0.1);
            Assert.True(main.IsActive() && !view.IsActive(), name);
            Assert.Equal(name, desk.Focus);
        }

        static Button Right(Button down) => down == Button.Down ? Button.Right : Button.PadRight;
    }

    [Fact]
    public void The_way_into_the_city_lets_time_pass_and_the_way_back_stops_it()
    {
        using var desk = new MenuDesk();
        desk.Click("Continue");
        desk.Wait(2);
        Assert.False(desk.World.Interface.Focus.IsWanted);
        Assert.False(desk.Get<ITimeScaleManager>().IsPause());

        desk.Press(Button.Escape);
        desk.Wait(0.1);
        Assert.Equal((0f, "Continue"), (desk.World.Clock.Scale, desk.Focus));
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
        Func<string>[] words = [];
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
        desk.Do(() => dialog.OpenWithStandardConfig("RestartQuest", () =>
        {
            answers.Add("yes");
            dialog.OpenWithStandardConfig("AbortQuest", null, () => answers.Add("no"));
        }, null));
        Assert.Equal("Yes", desk.Focus);
        desk.Press(Button.Enter);
        Assert.True(dialog.IsActive());
        desk.Press(Button.Escape);
        Assert.Equal(["yes", "no"], answers);

        desk.Do(() => dialog.OpenWithStandardConfig("AbortQuest", () => answers.Add("lost"), () => answers.Add("lost")));
        desk.Do(dialog.Close);
        desk.Press(Button.Enter);
        Assert.Equal(2, answers.Count);
    }

    [Fact]
    public void Settings_count_at_once_and_go_back_to_the_first_ones()
    {
        using var desk = new MenuDesk();
        var sound = desk.Get<ISoundManager>();
        desk.Do(desk.Get<IOptionsUIView>().Open);
        desk.Click("Help with aiming");
        Assert.False(desk.Get<IPreferenceManager>().LoadValue(OptionsKeysContainer.UseAimAssist, true));
        desk.Press(Button.E, 3);
        Assert.Equal("Sound", desk.Focus);
        desk.Press(Button.Enter);
        Assert.Equal("Sound is on", desk.Focus);
        desk.Press(Button.Down, 2);
        desk.Press(Button.Right);
        Assert.Equal(0.35f, sound.GetMusicVolume(), 0.001f);

        desk.Click("Sound is on");
        Assert.False(sound.GetEnableSoundStatus());
        Assert.Null(desk.World.Interface.Find("Music"));
        desk.Press(Button.R);
        Assert.True(sound.GetEnableSoundStatus());
        Assert.Equal(0.25f, sound.GetMusicVolume());
    }

    [Fact]
    public void A_skill_costs_its_points_and_stops_at_its_last_level()
    {
        using var desk = new MenuDesk();
        var (storage, controller) = (desk.Get<IStorageManager>(), desk.Get<ISkillUIController>());
        storage.SkillPoints = 14;
        desk.Do(desk.Get<ISkillView>().Open);
        for (int i = 0; i < 4; i++) desk.Click("Learn it");
        Assert.Equal((4, 1), (storage.SkillPoints, storage.GetItemCount("Stat/MaxHP/lvl4")));
        // The fifth costs five.
        Assert.Null(desk.World.Interface.Find("Learn it"));
        storage.SkillPoints = 5;
        desk.Do(() => controller.OnSkillSelect("Stat/MaxHP"));
        desk.Click("Learn it");
        Assert.Equal((0, 1), (storage.SkillPoints, storage.GetItemCount("Stat/MaxHP/lvl5")));
        Assert.Null(desk.World.Interface.Find("Learn it"));
    }

    [Fact]
    public void A_menu_at_rest_costs_next_to_nothing()
    {
        using var desk = new MenuDesk();
        desk.Do(desk.Get<IOptionsUIView>().Open);
        desk.Wait(1);
        var canvas = desk.World.Interface.Canvases.Single(canvas => canvas.Object.Name == "MenuCanvas");
        int version = canvas.PaintVersion;
        desk.Wait(1);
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
        desk.Do(() => panels.UnhideUI(film));
        desk.Press(Button.Escape);
        Assert.False(menu.IsActive || desk.Get<IYesNoView>().IsActive());
        desk.Do(() => panels.UnhideUI(console));
        Assert.True(menu.IsActive);
        Assert.Equal("Continue", desk.Focus);
    }

    [Fact]
    public void No_screen_asks_for_a_text_that_is_missing()
    {
        using var desk = new MenuDesk();
        var tour = Launcher.Tour(desk.World);
        foreach (string screen in tour.Names) tour.Go(screen);
        Assert.Empty(tour.MissingTexts);
    }

    private sealed class Hider : IUIHider;

    private sealed class OtherPanel : BaseView, ISubBean
    {
        public override IUIController? GetCurrentController() => null;

        public override ViewType GetViewType() => ViewType.Content;
    }
}
