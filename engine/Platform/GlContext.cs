using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The connection between a window and the graphics driver.</summary>
sealed unsafe class GlContext : IDisposable
{
    /// <summary>The beginning of the message for players whose graphics driver can't draw the game.</summary>
    public const string NeedsDriver = "The game needs a graphics driver with OpenGL 3.3";

    readonly SDL_GLContextState* _context;

    /// <param name="window">A window that was created after <see cref="ChooseVersion"/>.</param>
    /// <param name="waitsForDisplay">Whether to show frames at the rate of the display. Otherwise, each frame is shown at once.</param>
    public GlContext(SDL_Window* window, bool waitsForDisplay)
    {
        _context = SDL_GL_CreateContext(window);
        if (_context == null)
            throw new MissingDependencyException($"{NeedsDriver}: {SDL_GetError()}.");
        SDL_GL_SetSwapInterval(waitsForDisplay ? 1 : 0);
        Gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        // If no graphics driver is installed, Windows provides a very old one. It doesn't know these two properties and leaves them at 0.
        var version = (Gl.GetInteger(GLEnum.MajorVersion), Gl.GetInteger(GLEnum.MinorVersion));
        if (version.CompareTo((3, 3)) < 0)
        {
            string installed = Gl.GetStringS(StringName.Version);
            Dispose();
            throw new MissingDependencyException($"{NeedsDriver}: The installed one has {installed}.");
        }
    }

    /// <summary>The functions of OpenGL.</summary>
    public GL Gl { get; }

    /// <summary>Sets the version of OpenGL and the buffers that the next window will support.</summary>
    public static void ChooseVersion()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        // macOS only creates a core context if this flag is set, too.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
    }

    public void Dispose() => SDL_GL_DestroyContext(_context);
}
