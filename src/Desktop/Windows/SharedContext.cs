using SDL;
using static SDL.SDL3;

namespace Halyard.Desktop.Windows;

/// <summary>
/// An OpenGL context for another thread, which shares programs, textures and buffers with the window's. It has a hidden window of its own: many systems let no two
/// threads use the same one.
/// </summary>
internal sealed unsafe class SharedContext : IDisposable
{
    private readonly SDL_Window* place;
    private readonly SDL_GLContextState* context;
    private readonly Action comeBack;

    /// <param name="comeBack">Gives the main thread its own context again.</param>
    internal SharedContext(SDL_Window* place, SDL_GLContextState* context, Action comeBack)
    {
        this.place = place;
        this.context = context;
        this.comeBack = comeBack;
    }

    /// <summary>Makes it the calling thread's context. False where the system refuses.</summary>
    public bool Enter() => SDL_GL_MakeCurrent(place, context);

    /// <summary>To be called by the same thread before it ends.</summary>
    public void Leave() => SDL_GL_MakeCurrent(place, null);

    /// <summary>To be called by the main thread.</summary>
    public void Dispose()
    {
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(place);
        comeBack();
    }
}
