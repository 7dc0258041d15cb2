using Halyard.Engine.Input;
using Halyard.Engine.Logging;
using SDL;
using static SDL.SDL3;

namespace Halyard.Desktop.Windows;

/// <summary>Tracks the connected gamepads. All of them control the same hero.</summary>
internal sealed unsafe class Gamepads(Log log) : IDisposable
{
    /// <summary>Deflection that no worn stick reports by itself.</summary>
    private const int Deliberate = 10_000;

    private readonly Dictionary<SDL_JoystickID, nint> open = [];

    /// <summary>The one whose button was pressed or whose stick was moved last.</summary>
    private SDL_JoystickID inUse;

    public required InputState Input { get; set; }

    public void Add(SDL_JoystickID id)
    {
        if (open.ContainsKey(id)) return;
        var pad = SDL_OpenGamepad(id);
        if (pad == null)
        {
            log.Warn($"A gamepad was plugged in but can't be used: {SDL_GetError()}");
            return;
        }
        open.Add(id, (nint)pad);
        // Whoever has one plays with it, until he touches something else.
        if (!Input.KnowsDevice) Input.LastDevice = Device.Gamepad;
        log.Info($"Gamepad {SDL_GetGamepadName(pad)} is ready.");
    }

    public void Remove(SDL_JoystickID id)
    {
        if (!open.Remove(id, out nint pad)) return;
        log.Info($"Gamepad {SDL_GetGamepadName((SDL_Gamepad*)pad)} is gone.");
        SDL_CloseGamepad((SDL_Gamepad*)pad);
        var device = Input.LastDevice;
        LetGo();
        Input.LastDevice = open.Count == 0 && device == Device.Gamepad ? Device.Keyboard : device;
        Input.HasLostGamepad |= device == Device.Gamepad && id == inUse;
    }

    public void Press(SDL_JoystickID id, SDL_GamepadButton button, bool isDown)
    {
        inUse = id;
        Input.Set(KeyMap.Of(button), isDown);
    }

    public void Move(SDL_JoystickID id, SDL_GamepadAxis axis, short value)
    {
        if (Math.Abs((int)value) > Deliberate) inUse = id;
        Move(axis, value);
    }

    /// <summary>
    /// Releases what only a lost gamepad held; its last report may have been "full throttle". The keyboard and the other gamepads play on.
    /// </summary>
    private void LetGo()
    {
        foreach (var button in KeyMap.AllPadButtons)
            if (!open.Values.Any(pad => SDL_GetGamepadButton((SDL_Gamepad*)pad, button))) Input.Set(KeyMap.Of(button), false);
        for (var axis = SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX; axis < SDL_GamepadAxis.SDL_GAMEPAD_AXIS_COUNT; axis++)
            Move(axis, open.Values.Select(pad => SDL_GetGamepadAxis((SDL_Gamepad*)pad, axis)).DefaultIfEmpty().MaxBy(value => Math.Abs((int)value)));
    }

    private void Move(SDL_GamepadAxis axis, short value)
    {
        float share = Math.Clamp(value / 32767f, -1, 1);
        switch (axis)
        {
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX: Input.Set(Axis.PadLeftX, share); break;
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY: Input.Set(Axis.PadLeftY, -share); break;
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX: Input.Set(Axis.PadRightX, share); break;
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY: Input.Set(Axis.PadRightY, -share); break;
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER: Input.Set(Axis.PadLeftTrigger, share); break;
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER: Input.Set(Axis.PadRightTrigger, share); break;
        }
    }

    public void Dispose()
    {
        foreach (nint pad in open.Values) SDL_CloseGamepad((SDL_Gamepad*)pad);
        open.Clear();
    }
}
