/*
 * Checks which input channels are raised when a screen, a pause or another control mode changes
 * what the keys mean. Listen records every channel as "name value", and Take hands over what has
 * come in since the last call and empties the list. Each assertion therefore covers only the step
 * before it, and Take must also be called where earlier events should not count later.
 */
using System.Numerics;
using Halyard.Game.Common.Input;
using Halyard.Game.Mission.Actor;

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
        // With the clock at zero the map still has to receive its key, while E and Space raise
        // nothing.
        yard.World.Clock.Scale = 0;

        yard.Press("W+E+Space");
        yard.Run(0.1);
        Assert.Equal(["VerticalScrollMap 1"], Take(raised));

        map.IsActive = false;
        yard.World.Clock.Scale = 1;
        yard.Run(0.1);
        // W is still down and counts for walking at once, but the held E and Space stay silent
        // because they were pressed before the change.
        Assert.Equal(["VerticalMove 1", "VerticalScrollMap 0"], Take(raised));

        // A frame must pass with E up, or the next press would look like the old one going on.
        yard.Press("E", false);
        yard.Frame();
        yard.Hold("E+R", 0.1);
        Assert.Equal(["Interact 1", "Reload 1"], Take(raised));
    }

    [Fact]
    public void The_button_that_ends_a_pause_does_nothing_else_until_it_is_pressed_again()
    {
        using var yard = new Yard();
        yard.World.Clock.Scale = 0;
        yard.Frame();
        var raised = Listen(yard);
        // The menu closes in the frame of the press.
        yard.Press("PadB");
        // PadB is still down when time resumes, so the press belongs to the menu and must raise
        // nothing.
        yard.World.Clock.Scale = 1;
        yard.Run(0.1);
        Assert.Empty(Take(raised));
        yard.Press("PadB", false);
        yard.Frame();
        yard.Press("PadB");
        yard.Frame();
        Assert.NotEmpty(Take(raised));
    }

    [Fact]
    public void The_key_that_walked_him_there_does_not_scroll_a_screen_until_it_is_pressed_again()
    {
        using var yard = new Yard();
        yard.Press("W");
        yard.Frame();
        var raised = Listen(yard);
        yard.World.Scenes.Active.AddObject("Map").Add(new KeyScreen { Situation = KeySituations.Map });
        yard.Run(0.1);
        // Walking is released with 0, and the absence of VerticalScrollMap shows that the old
        // press does not carry over.
        Assert.Equal(["VerticalMove 0"], Take(raised));
        yard.Press("W", false);
        yard.Frame();
        yard.Press("W");
        yard.Frame();
        Assert.Equal(["VerticalScrollMap 1"], Take(raised));
    }

    [Fact]
    public void A_new_control_mode_brings_its_keys_and_held_directions_count_at_once_but_no_key_is_pressed_twice()
    {
        var cockpit = new Cockpit();
        using var yard = new Yard(neighbours: cockpit);
        // The processor comes from the yard, which itself needs the cockpit to be built, so it can
        // only be set now and must be set before the push.
        cockpit.Processor = yard.Actors;
        var raised = Listen(yard);
        yard.Press("E+MouseRight+C+W");
        yard.Frame();
        // Taking the list here also clears the events of the first mode, leaving only those of the
        // change for the next check.
        Assert.Contains("Interact 1", Take(raised));

        yard.Do("push 6 3 6");
        yard.Run(0.1);

        // The right button is the second gun here, but it was pressed to aim; W goes on as it was, and C means down at once.
        Assert.Equal(KeySituations.Aircraft, yard.World.Input.Situation);
        Assert.Equal(["Aim 0", "Dive 0", "VerticalHelicopter -1", "WrapUpParachute 0"], Take(raised));
        yard.Press("MouseRight", false);
        yard.Frame();
        yard.Hold("MouseRight", 0.1);
        Assert.Equal(["Fire2 1"], Take(raised));
    }

    [Fact]
    public void A_chord_raises_only_its_own_channel()
    {
        using var yard = new Yard();
        var raised = Listen(yard);
        yard.Hold("PadLeftShoulder+PadY", 0.1);
        // The list must hold exactly one entry, so a channel of either button alone would fail the
        // test.
        Assert.Equal(["Ability2 1"], Take(raised));
    }

    private static List<string> Listen(Yard yard)
    {
        var raised = new List<string>();
        // None is left out, as it stands for no channel.
        foreach (var type in Enum.GetValues<InputType>().Where(type => type != InputType.None))
            yard.Find<IInputManager>().SubscribeToInputEvent(type, value => raised.Add($"{type} {value}"), false);
        return raised;
    }

    private static string[] Take(List<string> raised)
    {
        // Ordinal sorting makes the result independent of the order of events within a frame.
        // Duplicates are kept, so a channel raised twice is noticed.
        string[] sorted = [.. raised.Order(StringComparer.Ordinal)];
        raised.Clear();
        return sorted;
    }

    /// <summary>Takes over where the hero would be knocked down.</summary>
    private sealed class Cockpit : PlayerActor, IRagdollPlayerActor
    {
        public ICurrentActorProcessor Processor { get; set; } = null!;

        public override string KeySituation => KeySituations.Aircraft;

        /// <summary>
        /// Both ragdoll entries below lead here, so whichever way the hero would fall, the aircraft
        /// keys take over.
        /// </summary>
        public override void Play() => Begin(Processor);

        public void Play(IPlayerActor actorAfterStandUp, Vector3 velocity) => Play();

        public void PlayLeap(IPlayerActor actorAfterStandUp, float speed) => Play();

        public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport) => false;

        public bool IsRagdollCanWakeUp() => false;

        public void RagdollEndStandUp() { }

        public void RagdollFailWakeupAttempt() { }
    }
}
