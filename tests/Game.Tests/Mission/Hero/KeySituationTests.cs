using Halyard.Game.Common.Input;

namespace Halyard.Game.Tests.Mission.Hero;

public sealed class KeySituationTests
{
    [Fact]
    public void A_screen_gets_its_own_channels_in_a_pause_and_a_held_key_is_no_new_press_afterwards()
    {
        using var yard = new Yard();
        var raised = Listen(yard);
        var map = yard.World.Scenes.Active.AddObject("Map");
        map.Add(new KeyScreen { Situation = KeySituations.Map });
        yard.World.Clock.Scale = 0;

        yard.Press("W+E+Space");
        yard.Run(0.1);
        Assert.Equal(["VerticalScrollMap 1"], Take(raised));

        map.IsActive = false;
        yard.World.Clock.Scale = 1;
        yard.Run(0.1);
        Assert.Equal(["VerticalHelicopter 1", "VerticalMove 1", "VerticalScrollMap 0"], Take(raised));

        yard.Press("E", false);
        yard.Frame();
        yard.Hold("E+R", 0.1);
        Assert.Equal(["Interact 1", "Reload 1"], Take(raised));
    }

    [Fact]
    public void A_key_that_means_the_same_in_both_situations_is_pressed_once()
    {
        using var yard = new Yard();
        var raised = Listen(yard);
        yard.Press("MouseLeft+MouseRight");
        yard.Frame();
        Assert.Equal(["Aim 1", "DoSelfie 1", "Shoot 1"], Take(raised));

        yard.World.Scenes.Active.AddObject("Cockpit").Add(new KeyScreen { Situation = KeySituations.Aircraft });
        yard.Run(0.1);

        // The right button is the second gun here, but it was pressed to aim.
        Assert.Equal(["Aim 0", "DoSelfie 0"], Take(raised));
    }

    [Fact]
    public void A_chord_raises_only_its_own_channel()
    {
        using var yard = new Yard();
        var raised = Listen(yard);
        yard.Hold("PadLeftShoulder+PadY", 0.1);
        Assert.Equal(["Ability2 1"], Take(raised));
    }

    private static List<string> Listen(Yard yard)
    {
        var raised = new List<string>();
        foreach (var type in Enum.GetValues<InputType>().Where(type => type != InputType.None))
            yard.Find<IInputManager>().SubscribeToInputEvent(type, value => raised.Add($"{type} {value}"), false);
        return raised;
    }

    private static string[] Take(List<string> raised)
    {
        string[] sorted = [.. raised.Order(StringComparer.Ordinal)];
        raised.Clear();
        return sorted;
    }
}
