using Halyard.Engine.Content;
using Halyard.Engine.Input;

namespace Halyard.Engine.Tests.Input;

public sealed class BindingTests
{
    private readonly TestWorld world = new();

    private InputState Input => world.World.Input;

    [Fact]
    public void A_tap_shorter_than_a_frame_is_one_frame_of_exactly_1()
    {
        var jump = new Binding { Action = "Jump", Plus = [Chord.Parse("Space")!] };
        var values = new List<float>();
        Input.Updated += () => values.Add(jump.Read(Input));

        Input.Set(Button.Space, true);
        Input.Set(Button.Space, false);
        world.Step(2);

        Assert.Equal([1, 0], values);
    }

    [Theory]
    [InlineData("D", 0, 1)]
    [InlineData("D A", 0, 0)]
    [InlineData("A", 0.9f, -0.118f)]
    [InlineData("", 0.1f, 0)]
    [InlineData("", 1, 1)]
    [InlineData("D", 1, 1)]
    public void Keys_and_sticks_add_up_to_at_most_1(string keys, float stick, float expected)
    {
        var move = new Binding { Action = "Move", Plus = [Chord.Parse("D")!], Minus = [Chord.Parse("A")!], Axes = [Axis.PadLeftX] };
        foreach (string key in keys.Split(' ', StringSplitOptions.RemoveEmptyEntries)) Input.Set(Buttons.Find(key)!.Value, true);
        Input.Set(Axis.PadLeftX, stick);

        Assert.Equal(expected, move.Read(Input), 3);
    }

    [Fact]
    public void A_chord_silences_its_last_button_where_both_count()
    {
        var up = new Binding { Action = "MedKit", Plus = [Chord.Parse("PadUp")!] };
        var both = new Binding { Action = "Stamina", Plus = [Chord.Parse("PadLeftShoulder+PadUp")!] };
        _ = new Bindings([up, both]);

        Input.Set(Button.PadUp, true);
        Assert.Equal((1, 0), (up.Read(Input), both.Read(Input)));
        Input.Set(Button.PadLeftShoulder, true);
        Assert.Equal((0, 1), (up.Read(Input), both.Read(Input)));
    }

    [Fact]
    public void Every_action_of_the_game_has_a_key_and_a_gamepad_control()
    {
        var faults = new Faults("bindings.json");
        var bindings = Bindings.Load(world.World.Content.PathOf("input/bindings.json"), faults);
        Assert.Empty(faults.All);
        foreach (var binding in bindings.All)
        {
            var chords = binding.Plus.Concat(binding.Minus).ToArray();
            bool isLook = binding.Action is "Horizontal" or "Vertical";
            Assert.True(isLook || chords.Any(chord => !chord.Last.IsPad()), $"{binding.Action} has no key.");
            Assert.True(binding.Axes.Length > 0 || chords.Any(chord => chord.Last.IsPad()), $"{binding.Action} has no gamepad control.");
        }
    }
}
