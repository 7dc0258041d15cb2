using Halyard.Engine.Input;
using Halyard.Engine.Logging;
using SDL;
using static SDL.SDL3;

namespace Halyard.Desktop.Windows;

/// <summary>Tracks the connected gamepads. All of them control the same hero.</summary>
internal sealed unsafe class Gamepads(Log log) : IDisposable
{
    private readonly Dictionary<SDL_JoystickID, nint> open = [];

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
        log.Info($"Gamepad {SDL_GetGamepadName(pad)} is ready.");
    }

    public void Remove(SDL_JoystickID id)
    {
        if (!open.Remove(id, out nint pad)) return;
        log.Info($"Gamepad {SDL_GetGamepadName((SDL_Gamepad*)pad)} is gone.");
        SDL_CloseGamepad((SDL_Gamepad*)pad);
        // Its last report may have been "full throttle".
        Input.ReleaseAll();
        if (open.Count == 0) Input.LastDevice = Device.Keyboard;
    }

    public void Press(SDL_GamepadButton button, bool isDown) => Input.Set(KeyMap.Of(button), isDown);

    public void Move(SDL_GamepadAxis axis, short value)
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
