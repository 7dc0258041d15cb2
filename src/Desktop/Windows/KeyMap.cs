/*
 * Translates SDL's scancodes, gamepad buttons and mouse buttons into the game's Button values, and
 * finds the label to show for a Button. Devices and Gamepads pass each press through one of the Of
 * overloads, which look it up in a table or a switch. NameOf goes the other way, searching the key
 * table for the scancode and asking SDL what the current layout prints there. Both tables are
 * filled once, when the class is first used, and only read afterwards.
 */
using Halyard.Engine.Input;
using SDL;
using static SDL.SDL_GamepadButton;
using static SDL.SDL_Scancode;

namespace Halyard.Desktop.Windows;

/// <summary>Maps the system's keys and gamepad buttons to the game's.</summary>
internal static class KeyMap
{
    /// <summary>
    /// Scancodes stand for places on the keyboard, not for letters, so a binding stays under the
    /// same finger in every layout.
    /// </summary>
    private static readonly Dictionary<SDL_Scancode, Button> Keys = MakeKeys();

    private static readonly Dictionary<SDL_GamepadButton, Button> PadButtons = new()
    {
        [SDL_GAMEPAD_BUTTON_SOUTH] = Button.PadA,
        [SDL_GAMEPAD_BUTTON_EAST] = Button.PadB,
        [SDL_GAMEPAD_BUTTON_WEST] = Button.PadX,
        [SDL_GAMEPAD_BUTTON_NORTH] = Button.PadY,
        [SDL_GAMEPAD_BUTTON_BACK] = Button.PadBack,
        [SDL_GAMEPAD_BUTTON_START] = Button.PadStart,
        [SDL_GAMEPAD_BUTTON_LEFT_STICK] = Button.PadLeftStick,
        [SDL_GAMEPAD_BUTTON_RIGHT_STICK] = Button.PadRightStick,
        [SDL_GAMEPAD_BUTTON_LEFT_SHOULDER] = Button.PadLeftShoulder,
        [SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER] = Button.PadRightShoulder,
        [SDL_GAMEPAD_BUTTON_DPAD_UP] = Button.PadUp,
        [SDL_GAMEPAD_BUTTON_DPAD_DOWN] = Button.PadDown,
        [SDL_GAMEPAD_BUTTON_DPAD_LEFT] = Button.PadLeft,
        [SDL_GAMEPAD_BUTTON_DPAD_RIGHT] = Button.PadRight,
    };

    /// <summary>
    /// A key missing from the table gives the enum's zero value instead of an exception.
    /// </summary>
    public static Button Of(SDL_Scancode key) => Keys.GetValueOrDefault(key);

    /// <summary>
    /// Gamepads goes through these when one is unplugged, to release what no other still holds. A
    /// button added to the table is thereby released too.
    /// </summary>
    public static IEnumerable<SDL_GamepadButton> AllPadButtons => PadButtons.Keys;

    public static Button Of(SDL_GamepadButton button) => PadButtons.GetValueOrDefault(button);

    public static Button Of(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => Button.MouseLeft,
        SDLButton.SDL_BUTTON_RIGHT => Button.MouseRight,
        SDLButton.SDL_BUTTON_MIDDLE => Button.MouseMiddle,
        SDLButton.SDL_BUTTON_X1 => Button.MouseBack,
        SDLButton.SDL_BUTTON_X2 => Button.MouseForward,
        _ => Button.None,
    };

    /// <summary>The label of a key on the player's keyboard.</summary>
    public static string NameOf(Button button)
    {
        // Letters and signs differ from country to country; the others have names of their own.
        bool isPrinted = button is >= Button.A and <= Button.Digit9 or >= Button.Minus and <= Button.Slash;
        // Depends on the order of the Button enum: a printed key placed outside both ranges would
        // lose its label from the layout.
        if (!isPrinted) return Buttons.PlainName(button);
        foreach (var (key, known) in Keys)
        {
            // Minus, for one, has two keys in the table; the first one met gives the name.
            if (known != button) continue;
            // Without modifiers, as the bare key is labelled. On a French keyboard Button.Q finds
            // SDL_SCANCODE_Q, and the name is "A".
            string? name = SDL3.SDL_GetKeyName(SDL3.SDL_GetKeyFromScancode(key, SDL_Keymod.SDL_KMOD_NONE, false));
            return string.IsNullOrEmpty(name) ? Buttons.PlainName(button) : name;
        }
        // Reached only by a printed button that no key in the table leads to.
        return Buttons.PlainName(button);
    }

    private static Dictionary<SDL_Scancode, Button> MakeKeys()
    {
        // Keys that come in pairs, such as both Shift keys, share one button. The 0 is listed here
        // because its scancode follows that of 9, outside the row that starts at 1.
        var map = new Dictionary<SDL_Scancode, Button>
        {
            [SDL_SCANCODE_0] = Button.Digit0,
            [SDL_SCANCODE_ESCAPE] = Button.Escape,
            [SDL_SCANCODE_RETURN] = Button.Enter,
            [SDL_SCANCODE_KP_ENTER] = Button.Enter,
            [SDL_SCANCODE_TAB] = Button.Tab,
            [SDL_SCANCODE_BACKSPACE] = Button.Backspace,
            [SDL_SCANCODE_SPACE] = Button.Space,
            [SDL_SCANCODE_MINUS] = Button.Minus,
            [SDL_SCANCODE_KP_MINUS] = Button.Minus,
            [SDL_SCANCODE_EQUALS] = Button.Equals,
            [SDL_SCANCODE_KP_PLUS] = Button.Equals,
            [SDL_SCANCODE_LEFTBRACKET] = Button.LeftBracket,
            [SDL_SCANCODE_RIGHTBRACKET] = Button.RightBracket,
            [SDL_SCANCODE_BACKSLASH] = Button.Backslash,
            [SDL_SCANCODE_SEMICOLON] = Button.Semicolon,
            [SDL_SCANCODE_APOSTROPHE] = Button.Apostrophe,
            [SDL_SCANCODE_GRAVE] = Button.Grave,
            [SDL_SCANCODE_COMMA] = Button.Comma,
            [SDL_SCANCODE_PERIOD] = Button.Period,
            [SDL_SCANCODE_SLASH] = Button.Slash,
            [SDL_SCANCODE_INSERT] = Button.Insert,
            [SDL_SCANCODE_DELETE] = Button.Delete,
            [SDL_SCANCODE_HOME] = Button.Home,
            [SDL_SCANCODE_END] = Button.End,
            [SDL_SCANCODE_PAGEUP] = Button.PageUp,
            [SDL_SCANCODE_PAGEDOWN] = Button.PageDown,
            [SDL_SCANCODE_UP] = Button.Up,
            [SDL_SCANCODE_DOWN] = Button.Down,
            [SDL_SCANCODE_LEFT] = Button.Left,
            [SDL_SCANCODE_RIGHT] = Button.Right,
            [SDL_SCANCODE_LSHIFT] = Button.Shift,
            [SDL_SCANCODE_RSHIFT] = Button.Shift,
            [SDL_SCANCODE_LCTRL] = Button.Ctrl,
            [SDL_SCANCODE_RCTRL] = Button.Ctrl,
            [SDL_SCANCODE_LALT] = Button.Alt,
            [SDL_SCANCODE_RALT] = Button.Alt,
            [SDL_SCANCODE_CAPSLOCK] = Button.CapsLock,
        };
        AddRow(SDL_SCANCODE_A, Button.A, 26);
        AddRow(SDL_SCANCODE_1, Button.Digit1, 9);
        AddRow(SDL_SCANCODE_F1, Button.F1, 12);
        return map;

        // Needs both enums to count up without gaps over the whole row. For the digits, i = 8 maps
        // SDL_SCANCODE_9 to Digit1 + 8, which is Digit9.
        void AddRow(SDL_Scancode key, Button button, int count)
        {
            for (int i = 0; i < count; i++) map[key + i] = (Button)((int)button + i);
        }
    }
}
