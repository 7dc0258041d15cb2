using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Input;
using SDL;
using static SDL.SDL3;

namespace Halyard.Desktop.Windows;

/// <summary>Passes events of keyboard, mouse, gamepads and touch screen to the world.</summary>
internal sealed unsafe class Devices : IDisposable
{
    /// <summary>
    /// Counts that the mouse has to move without a rest before it takes over from another device, and how many of one report matter. A knock against the
    /// table moves it less, and the system itself may put the pointer elsewhere at one go.
    /// </summary>
    private const float DeliberateCounts = 150, MostCounts = 40;

    /// <summary>Nanoseconds after which the mouse has rested.</summary>
    private const ulong RestTime = 300_000_000;

    private readonly GameWindow window;
    private readonly World world;
    private readonly Gamepads gamepads;
    private readonly Dictionary<Button, string> names = [];
    private InputState input;
    private float mouseWay;
    private ulong mouseMovedAt;

    public Devices(GameWindow window, World world)
    {
        (this.window, this.world) = (window, world);
        input = world.Input;
        input.NameOf = NameOf;
        input.HasTouchScreen = FindTouchScreen();
        gamepads = new(world.Log) { Input = input };
        ConnectGamepads();
        MeasureScreen();
    }

    /// <summary>The receiver of the input: the world's, or for a while a developer tool's.</summary>
    public InputState Input
    {
        get => input;
        set
        {
            if (input == value) return;
            input.ReleaseAll();
            input = value;
            gamepads.Input = value;
        }
    }

    /// <summary>Whether a device is touched on the picture itself; touch pads are not.</summary>
    private static bool FindTouchScreen()
    {
        int count;
        var devices = SDL_GetTouchDevices(&count);
        if (devices == null) return false;
        bool isFound = false;
        for (int i = 0; i < count; i++) isFound |= SDL_GetTouchDeviceType(devices[i]) == SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT;
        SDL_free(devices);
        return isFound;
    }

    /// <summary>Processes all events since the last call.</summary>
    public void Read()
    {
        SDL_Event news;
        while (SDL_PollEvent(&news)) Handle(in news);
        window.HoldsMouse = window.HasFocus && !input.IsPointerFree;
        window.IsTyping = input.IsTyping;
    }

    public void Dispose() => gamepads.Dispose();

    /// <summary>Connects gamepads that were plugged in before this world was created.</summary>
    private void ConnectGamepads()
    {
        using var ids = SDL_GetGamepads();
        for (int i = 0; i < ids?.Count; i++) gamepads.Add(ids[i]);
    }

    private void Handle(in SDL_Event news)
    {
        switch (news.Type)
        {
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
            case SDL_EventType.SDL_EVENT_KEY_UP:
                Press(KeyMap.Of(news.key.scancode), news.key.down, news.key.repeat);
                break;
            case SDL_EventType.SDL_EVENT_KEYMAP_CHANGED:
                names.Clear();
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                input.Type(news.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                if (news.button.which != SDL_TOUCH_MOUSEID) input.Set(KeyMap.Of(news.button.Button), news.button.down);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                if (news.motion.which != SDL_TOUCH_MOUSEID) MoveMouse(news.motion);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                input.TurnWheel(news.wheel.y);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                input.SetTouch((long)news.tfinger.fingerID, new Vector2(news.tfinger.x, news.tfinger.y) * window.PixelSize);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                input.EndTouch((long)news.tfinger.fingerID);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                gamepads.Add(news.gdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                gamepads.Remove(news.gdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                gamepads.Press(news.gbutton.which, news.gbutton.Button, news.gbutton.down);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION:
                gamepads.Move(news.gaxis.which, news.gaxis.Axis, news.gaxis.value);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                window.IsStale = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED:
                window.IsStale = true;
                MeasureScreen();
                break;
            case SDL_EventType.SDL_EVENT_QUIT:
                world.Quit();
                break;
        }
    }

    /// <summary>
    /// Name of a key on the player's keyboard, cached: it is asked for every shown key in every frame, and the system allocates each answer.
    /// </summary>
    private string NameOf(Button button)
    {
        if (!names.TryGetValue(button, out string? name)) names[button] = name = KeyMap.NameOf(button);
        return name;
    }

    private void MeasureScreen() => (world.Picture.Screen.Room, world.Picture.Screen.Insets) = (window.Room, window.Insets);

    private void Press(Button key, bool isDown, bool isRepeat)
    {
        // Every desktop game leaves full screen like this; the game itself never sees it.
        if (isDown && (key == Button.F11 || key == Button.Enter && input.IsHeld(Button.Alt)))
        {
            if (!isRepeat) world.Picture.Screen.IsFullScreen = !world.Picture.Screen.IsFullScreen;
            return;
        }
        input.Set(key, isDown);
    }

    private void MoveMouse(SDL_MouseMotionEvent motion)
    {
        if (motion.timestamp - mouseMovedAt > RestTime) mouseWay = 0;
        mouseMovedAt = motion.timestamp;
        mouseWay += MathF.Min(new Vector2(motion.xrel, motion.yrel).Length(), MostCounts);
        if (mouseWay > DeliberateCounts) input.LastDevice = Device.Keyboard;
        if (input.IsPointerFree) input.MovePointer(new Vector2(motion.x, motion.y) * window.PixelDensity);
        else input.TurnView(new Vector2(motion.xrel, -motion.yrel) * (input.Bindings.DegreesPerMouseCount * input.LookScale));
    }
}
