using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Halyard.Desktop.Windows;

/// <summary>The window and its OpenGL 4.1 context; with no screen, a picture of the same kind in memory.</summary>
internal sealed unsafe class GameWindow : IDisposable
{
    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;

    public GameWindow(string title, int width, int height, bool isOffscreen)
    {
        if (isOffscreen) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO | SDL_InitFlags.SDL_INIT_GAMEPAD))
            throw new StartupException($"The game found no screen to open a window on ({SDL_GetError()}).");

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
        if (window == null) throw new StartupException($"The game could not open a window ({SDL_GetError()}).");
        context = SDL_GL_CreateContext(window);
        if (context == null)
            throw new StartupException($"The game needs a graphics driver with OpenGL 4.1, and this machine offers none ({SDL_GetError()}).");
        Gl = GL.GetApi(FunctionAddress);
    }

    public GL Gl { get; }

    /// <summary>Size in pixels.</summary>
    public (int Width, int Height) Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(window, &width, &height);
            return (width, height);
        }
    }

    /// <summary>Shows each picture when the screen is ready for it.</summary>
    public bool WaitsForScreen
    {
        set => SDL_GL_SetSwapInterval(value ? 1 : 0);
    }

    /// <summary>For libraries that look up OpenGL functions on their own.</summary>
    public nint FunctionAddress(string name) => SDL_GL_GetProcAddress(name);

    /// <summary>Takes what happened since the last call. True when the player wants to leave.</summary>
    public bool TakeEvents()
    {
        bool isLeaving = false;
        SDL_Event news;
        while (SDL_PollEvent(&news)) isLeaving |= news.Type == SDL_EventType.SDL_EVENT_QUIT;
        return isLeaving;
    }

    public void Show() => SDL_GL_SwapWindow(window);

    public void Dispose()
    {
        Gl.Dispose();
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_Quit();
    }
}
