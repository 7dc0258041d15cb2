/*
 * Checks the input manager alone, with a list as its listener, and then touch steering through a
 * whole yard, where simulated fingers have to move the hero and turn his view.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Input;

namespace Halyard.Game.Tests.Mission.Hero;

public class CommandTests
{
    [Fact]
    public void Commands_stay_between_their_ends_and_are_told_once_a_change()
    {
        var commands = new InputManager();
        var told = new List<float>();
        commands.SubscribeToInputEvent(InputType.Aim, told.Add, callWithLastInput: true);
        // The 3 is told as 1, so the 1 after it is no change and stays silent, as does the second
        // -0.5. The leading 0 in the list comes from callWithLastInput.
        foreach (float value in (ReadOnlySpan<float>)[3, 1, -0.5f, -0.5f]) commands.RaiseInputEvent(InputType.Aim, value);
        // This told.Add is a new delegate, but equal to the subscribed one by target and method,
        // so the 0 raised next goes unheard.
        commands.UnsubscribeFromInputEvent(InputType.Aim, told.Add);
        commands.RaiseInputEvent(InputType.Aim, 0);
        Assert.Equal([0, 1, -0.5f], told);
    }

    /// <summary>A thumb on the stick, and another finger on the view.</summary>
    [Fact]
    public void Fingers_lead_him_as_keys_do()
    {
        using var yard = new Yard();
        var input = yard.World.Input;
        var size = yard.World.Interface.Pixels;
        var stick = size * new Vector2(0.24f, 0.74f);
        for (int tap = 0; tap < 2; tap++)
        {
            // The first one brings the controls.
            input.EndTouch(5);
            yard.Frame();
            input.SetTouch(5, stick);
            yard.Run(0.1);
        }
        input.SetTouch(5, stick - new Vector2(0, size.Y * 0.1f));
        yard.Run(1);
        Assert.InRange(yard.Speed, 5, 6);

        float yaw = yard.Eye.Transform.Euler.Y;
        // The finger slides from 0.5 to 0.6 of the width over 21 frames.
        for (int i = 0; i <= 20; i++)
        {
            input.SetTouch(6, size * new Vector2(0.5f + i * 0.005f, 0.4f));
            yard.Frame();
        }
        Assert.InRange(Numbers.TurnBetween(yaw, yard.Eye.Transform.Euler.Y), 20, 60);
        input.EndTouch(5);
        input.EndTouch(6);
        yard.Run(1);
        Assert.True(yard.Speed < 0.05);
    }
}
