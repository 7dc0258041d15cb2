/*
 * Feeds virtual gamepads and hand-made SDL events to Devices and checks what arrives in the world.
 * Each test gets its own World and Devices around the one window that the collection shares, and
 * Dispose takes them down again, Devices first. PlugIn, Move or the test itself changes SDL's
 * state or queue, then devices.Read() carries the news on, and the asserts look at world.Input or
 * the picture's settings. Where a test needs a state that no device gave, it writes to world.Input
 * directly.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Halyard.Desktop.Windows;
using Halyard.Engine;
using Halyard.Engine.Input;
using SDL;
using static SDL.SDL3;

namespace Halyard.Desktop.Tests.Windows;

[Collection(WindowTests.Name)]
public sealed unsafe class DeviceTests : IDisposable
{
    private readonly World world = new();
    private readonly Devices devices;

    public DeviceTests(OneWindow one) => devices = new(one.Window, world);

    public void Dispose()
    {
        devices.Dispose();
        world.Dispose();
    }

    [Fact]
    public void A_gamepad_plays_from_the_moment_it_is_plugged_in_and_lets_go_when_it_is_pulled_out()
    {
        var id = PlugIn();
        // PlugIn has already read the news, so plugging in alone makes the pad the last device,
        // before any button is pressed.
        Assert.Equal(Device.Gamepad, world.Input.LastDevice);
        var joystick = SDL_GetJoystickFromID(id);
        SDL_SetJoystickVirtualButton(joystick, (int)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, true);
        // SDL counts a stick's Y downwards: short.MinValue is fully up and has to arrive as 1 on
        // PadLeftY. The right trigger is an axis for SDL, yet it is asked for below as a held
        // button.
        SDL_SetJoystickVirtualAxis(joystick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, short.MinValue);
        SDL_SetJoystickVirtualAxis(joystick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, short.MaxValue);
        // SDL applies values set on a virtual joystick only at its next update, so this has to
        // come before Read.
        SDL_UpdateJoysticks();
        devices.Read();
        Assert.True(world.Input.IsHeld(Button.PadA) && world.Input.IsHeld(Button.PadRightTrigger));
        Assert.Equal((1, Device.Gamepad), (world.Input[Axis.PadLeftY], world.Input.LastDevice));

        // The pad goes with button, stick and trigger still pressed. The test sends no release, so
        // Read has to let go of them because of the loss itself.
        SDL_DetachVirtualJoystick(id);
        devices.Read();
        Assert.False(world.Input.IsHeld(Button.PadA) || world.Input.IsHeld(Button.PadRightTrigger));
        Assert.Equal((0, Device.Keyboard, true), (world.Input[Axis.PadLeftY], world.Input.LastDevice, world.Input.HasLostGamepad));

        SDL_SetJoystickVirtualButton(SDL_GetJoystickFromID(PlugIn()), (int)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, true);
        SDL_UpdateJoysticks();
        devices.Read();
        Assert.Equal((true, Device.Gamepad), (world.Input.IsHeld(Button.PadA), world.Input.LastDevice));
    }

    [Fact]
    public void A_gamepad_that_goes_while_another_device_is_used_disturbs_nobody()
    {
        var (idle, used) = (PlugIn(), PlugIn());
        world.Input.Set(Button.W, true);
        // Both pads push the same axis, and the one pushed last is in use. When the idle one goes,
        // the axis must stay at 1 instead of falling to 0 or to the weaker 9000 of 32767.
        Push(idle, 9000);
        Push(used, short.MaxValue);
        SDL_DetachVirtualJoystick(idle);
        devices.Read();
        Assert.Equal((true, 1, false), (world.Input.IsHeld(Button.W), world.Input[Axis.PadLeftX], world.Input.HasLostGamepad));

        // He has put this one down since.
        world.Input.Set(Button.S, true);
        // Now the pad that gave the axis goes, so the axis falls to 0. S was pressed after it, so
        // this does not count as a lost gamepad, and W stays held.
        SDL_DetachVirtualJoystick(used);
        devices.Read();
        Assert.Equal((true, 0, false), (world.Input.IsHeld(Button.W), world.Input[Axis.PadLeftX], world.Input.HasLostGamepad));

        void Push(SDL_JoystickID id, short right)
        {
            SDL_SetJoystickVirtualAxis(SDL_GetJoystickFromID(id), (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, right);
            SDL_UpdateJoysticks();
            devices.Read();
        }
    }

    [Fact]
    public void The_mouse_turns_the_view_in_play_and_moves_the_pointer_in_menus()
    {
        Move(100, 50, 25, -10);
        // SDL's yrel grows downwards, so -10 is a move up and appears as +10 in Look, in degrees
        // once it is scaled by the bindings.
        Assert.Equal(new Vector2(25, 10) * world.Input.Bindings.DegreesPerMouseCount, world.Input.Look);
        world.Input.IsPointerFree = true;
        // The first move has left a turn in Look. The frame is ended so that the zero expected
        // below speaks of the second move alone.
        world.Input.EndFrame();
        Move(120, 60, 20, 10);
        Assert.Equal((new Vector2(120, 60), Vector2.Zero), (world.Input.Pointer, world.Input.Look));
    }

    [Fact]
    public void The_mouse_takes_over_from_a_gamepad_when_it_is_moved_but_not_by_a_knock()
    {
        world.Input.LastDevice = Device.Gamepad;
        // A single jump of 400 counts is the knock. Ten moves of 20 make only 200 in all and still
        // take over, so the distance alone does not decide.
        Move(500, 50, 400, 0);
        Assert.Equal(Device.Gamepad, world.Input.LastDevice);
        for (int i = 0; i < 10; i++) Move(500, 50, 20, 0);
        Assert.Equal(Device.Keyboard, world.Input.LastDevice);
    }

    [Fact]
    public void A_held_F11_switches_to_full_screen_once()
    {
        // The first event is the press, the second the repeat of a key still held. If the repeat
        // switched too, the second round would find the window mode back where it began.
        foreach (bool isRepeat in (bool[])[false, true])
        {
            var news = new SDL_Event { key = new() { type = SDL_EventType.SDL_EVENT_KEY_DOWN, scancode = SDL_Scancode.SDL_SCANCODE_F11, down = true,
                repeat = isRepeat } };
            SDL_PushEvent(&news);
            devices.Read();
            Assert.True(world.Picture.Screen.IsFullScreen);
        }
    }

    private SDL_JoystickID PlugIn()
    {
        // SDL tells the layout of the description by its size, hence the version. The tests use
        // the gamepad enums as raw indices: the right trigger has index 5, so six axes are the
        // least that will do.
        var pad = new SDL_VirtualJoystickDesc { version = (uint)Unsafe.SizeOf<SDL_VirtualJoystickDesc>(), type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
            naxes = 6, nbuttons = 15 };
        var id = SDL_AttachVirtualJoystick(&pad);
        // The pad has to be taken up by Devices before a test pushes anything on it.
        devices.Read();
        return id;
    }

    private void Move(float x, float y, float right, float down)
    {
        // x and y are the place in the window, xrel and yrel the way since the last event. SDL
        // copies the event into its queue, so a local variable is enough.
        var news = new SDL_Event { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = x, y = y, xrel = right, yrel = down } };
        SDL_PushEvent(&news);
        devices.Read();
    }
}
