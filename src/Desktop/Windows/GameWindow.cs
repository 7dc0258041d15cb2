using System.Numerics;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Halyard.Desktop.Windows;

/// <summary>The window and its OpenGL 4.1 context; offscreen, a framebuffer of the same kind.</summary>
internal sealed unsafe class GameWindow : IDisposable
{
    /// <summary>Size of the smallest window in which notes can still be read.</summary>
    private const int LeastWidth = 1024, LeastHeight = 576;

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;
    private readonly bool isOffscreen;
    private bool isFullScreen;
    private bool? waitsForScreen;
    private bool holdsMouse;
    private bool isTyping;

    public GameWindow(string title, int width, int height, bool isOffscreen)
    {
        this.isOffscreen = isOffscreen;
        if (isOffscreen) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        // Wayland can't work without this folder, and its library would complain on its own.
        else if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") == null) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new StartupException($"Halyard found no screen to open a window on ({SDL_GetError()}).");
        WindowSystemErrors.PassOver();
        // A machine without gamepads, or without the right to read them, plays with keyboard and mouse.
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);

        // 4.1 core is the newest that every desktop system gives.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 4);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 1);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        // The interface painter clips with it.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);

        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        window = SDL_CreateWindow(title, width, height, flags);
        if (window == null) throw new StartupException($"Halyard could not open a window for OpenGL ({SDL_GetError()}).");
        context = SDL_GL_CreateContext(window);
        if (context == null)
            throw new StartupException($"Halyard needs a graphics driver with OpenGL 4.1, and this machine offers none ({SDL_GetError()}).");
        Gl = GL.GetApi(FunctionAddress);
        // A size that was asked for stands. Growing it here would leave the first pictures too small for their window.
        SDL_SetWindowMinimumSize(window, Math.Min(width, LeastWidth), Math.Min(height, LeastHeight));
        if (isOffscreen) return;
        WindowIcon.Give(window);
        if (Size.Width > Room.Width || Size.Height > Room.Height) Resize(Size.Width, Size.Height);
    }

    public GL Gl { get; }

    public string Driver => $"{Gl.GetStringS(StringName.Renderer)}, OpenGL {Gl.GetStringS(StringName.Version)}";

    /// <summary>Size in pixels.</summary>
    public (int Width, int Height) Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(window, &width, &height);
            return (Math.Max(1, width), Math.Max(1, height));
        }
    }

    /// <summary>The largest window that fits the screen beside its task bar, in pixels. Offscreen there is no limit.</summary>
    public (int Width, int Height) Room
    {
        get
        {
            SDL_Rect usable;
            if (isOffscreen || !SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &usable)) return (int.MaxValue, int.MaxValue);
            int top = 0, left = 0, bottom = 0, right = 0;
            SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
            return (ToPixels(usable.w - left - right), ToPixels(usable.h - top - bottom));
        }
    }

    /// <summary>The safe area: pixels between each edge and what a notch or the system's bars leave free.</summary>
    public (int Left, int Top, int Right, int Bottom) Insets
    {
        get
        {
            SDL_Rect safe;
            int width, height;
            if (!SDL_GetWindowSafeArea(window, &safe) || !SDL_GetWindowSize(window, &width, &height)) return default;
            return (ToPixels(safe.x), ToPixels(safe.y), ToPixels(width - safe.x - safe.w), ToPixels(height - safe.y - safe.h));
        }
    }

    /// <summary>Set when the system has invalidated the picture by uncovering or resizing the window; cleared by showing a new one.</summary>
    public bool IsStale { get; set; } = true;

    public Vector2 PixelSize => new(Size.Width, Size.Height);

    /// <summary>Pixels per unit of the pointer's position.</summary>
    public float PixelDensity => SDL_GetWindowPixelDensity(window);

    public bool HasFocus => Has(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS);

    /// <summary>False while the window is minimised or hidden.</summary>
    public bool IsVisible => !Has(SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_OCCLUDED);

    /// <summary>Whether the player has closed the window during long work. The game hears of it as soon as it reads its events.</summary>
    public bool IsClosed => SDL_HasEvent(SDL_EventType.SDL_EVENT_QUIT);

    public bool IsFullScreen
    {
        set
        {
            if (isFullScreen == value) return;
            isFullScreen = value;
            SDL_SetWindowFullscreen(window, value);
        }
    }

    /// <summary>Resizes the window to a size in pixels, as far as the screen has room.</summary>
    public void Resize(int width, int height)
    {
        var room = Room;
        SDL_SetWindowSize(window, (int)(Math.Min(width, room.Width) / PixelDensity), (int)(Math.Min(height, room.Height) / PixelDensity));
        SDL_SetWindowPosition(window, (int)SDL_WINDOWPOS_CENTERED, (int)SDL_WINDOWPOS_CENTERED);
    }

    /// <summary>Vertical sync.</summary>
    public bool WaitsForScreen
    {
        set
        {
            if (waitsForScreen == value) return;
            waitsForScreen = value;
            SDL_GL_SetSwapInterval(value ? 1 : 0);
        }
    }

    /// <summary>Relative mouse mode: the pointer is hidden and kept in the window, and only its movements count.</summary>
    public bool HoldsMouse
    {
        set
        {
            if (holdsMouse == value) return;
            holdsMouse = value;
            SDL_SetWindowRelativeMouseMode(window, value);
        }
    }

    public bool IsTyping
    {
        set
        {
            if (isTyping == value) return;
            isTyping = value;
            if (value) SDL_StartTextInput(window);
            else SDL_StopTextInput(window);
        }
    }

    /// <summary>
    /// Keeps the window responsive during long work, or the system would call the game dead; the events stay queued. A window that the player closes
    /// meanwhile vanishes at once.
    /// </summary>
    public void Pump()
    {
        SDL_PumpEvents();
        if (IsClosed) SDL_HideWindow(window);
    }

    /// <summary>Creates a context for another thread, which shares programs with this one's. Null where the system has none to give.</summary>
    public SharedContext? Share()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 1);
        var place = SDL_CreateWindow("Halyard", 1, 1, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        var second = place != null ? SDL_GL_CreateContext(place) : null;
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 0);
        // Whoever creates a context also enters it. Where that fails halfway there may be none left, which SDL does not notice unless all is left first.
        SDL_GL_MakeCurrent(window, null);
        Enter();
        if (second != null) return new(place, second, Enter);
        if (place != null) SDL_DestroyWindow(place);
        return null;
    }

    /// <summary>Address of an OpenGL function, for libraries that load them on their own.</summary>
    public nint FunctionAddress(string name) => SDL_GL_GetProcAddress(name);

    public void Show()
    {
        SDL_GL_SwapWindow(window);
        IsStale = false;
    }

    /// <summary>Shows an error to the player in a message box, which needs no window. Does nothing without a screen.</summary>
    public static void Tell(string text) => SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, "Halyard", text, null);

    public void Dispose()
    {
        Gl.Dispose();
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_Quit();
    }

    private void Enter() => SDL_GL_MakeCurrent(window, context);

    private int ToPixels(int units) => (int)(units * PixelDensity);

    private bool Has(SDL_WindowFlags flags) => (SDL_GetWindowFlags(window) & flags) != 0;
}
