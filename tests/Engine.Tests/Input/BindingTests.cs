/*
 * Checks how bindings turn buttons, chords and sticks into the value of an action. Tests set raw
 * input on the InputState of a TestWorld, step the world so that it takes effect, and read a
 * Binding against it. The last test loads the game's own bindings instead and looks for actions
 * that a keyboard or gamepad player could not reach.
 */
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
        // Values are collected at the update itself, since the press and release below both happen
        // before the first step.
        Input.Updated += () => values.Add(jump.Read(Input));

        Input.Set(Button.Space, true);
        Input.Set(Button.Space, false);
        world.Step(2);

        Assert.Equal([1, 0], values);
    }

    /// <summary>
    /// Opposite keys cancel, and D with a full stick is held to 1 instead of 2. In the third row
    /// the key gives -1 and the stick at 0.9 counts as 0.882, which leaves -0.118; a stick at 0.1
    /// counts as nothing.
    /// </summary>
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

    /// <summary>"+" presses and "-" lets go.</summary>
    [Theory]
    [InlineData("foot", "+PadY", 1, 0)]
    [InlineData("foot", "+PadLeftShoulder +PadY", 0, 1)]
    [InlineData("foot", "+PadLeftShoulder +PadY -PadLeftShoulder", 0, 1)]
    [InlineData("foot", "+PadY +PadLeftShoulder", 1, 0)]
    [InlineData("foot", "+PadLeftShoulder +PadY -PadY -PadLeftShoulder +PadY", 1, 0)]
    [InlineData("vehicle", "+PadLeftShoulder +PadY", 1, 0)]
    public void A_chord_silences_its_last_button_where_both_count(string situation, string hands, float interact, float ability)
    {
        var bindings = new Bindings(
        [
            new() { Action = "Interact", Plus = [Chord.Parse("PadY")!] },
            new() { Action = "Ability", Situation = "foot", Plus = [Chord.Parse("PadLeftShoulder+PadY")!] },
        ]);

        foreach (string move in hands.Split(' '))
        {
            // The step after each move makes their order matter. What is held when PadY goes down
            // decides: letting go of the shoulder later does not turn the ability into an
            // interaction until PadY is pressed afresh.
            Input.Set(Buttons.Find(move[1..])!.Value, move[0] == '+');
            world.Step();
        }

        // The ability is not found in the vehicle and counts as 0 there, so PadY keeps its plain
        // meaning even with the shoulder held.
        Assert.Equal((interact, ability), (bindings.Find("Interact", situation)!.Read(Input), bindings.Find("Ability", situation)?.Read(Input) ?? 0));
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
            // A chord belongs to the device of its last button, and mouse buttons and the wheel
            // pass as keys. Looking around is exempt. Any other binding has at least one chord
            // once this has passed, so the test for a wheel below never holds for an empty list.
            Assert.True(isLook || chords.Any(chord => !chord.Last.IsPad()), $"{binding.Action} has no key.");
            // The wheel is the mouse's own way through the weapons; the pad's is a tap on the action "Weapons".
            if (binding.Action == "ChangeWeapon" && chords.All(chord => chord.Last is Button.WheelUp or Button.WheelDown)) continue;
            Assert.True(binding.Axes.Length > 0 || chords.Any(chord => chord.Last.IsPad()), $"{binding.Action} has no gamepad control.");
        }
    }
}
