using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine;

public sealed unsafe class Window : IDisposable
{
    const string FullScreenSetting = "fullScreen", NeedsDriver = "The game needs a graphics driver with OpenGL 3.3";

    /// <summary>How much of a display a window may fill by itself. Nobody knows the frame around it before it is open.</summary>
    const float WithoutFrame = .9f;

    readonly SDL_Window* _window;
    readonly SDL_GLContextState* _context;
    bool _isFullScreen, _takesText;
    RectF _textArea;

    internal Window(AppOptions options, WindowKind kind)
    {
        if (kind != WindowKind.Visible)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        // Fingers are pointers of their own; as false mouse events they would count twice.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new PlatformNotSupportedException($"There is no display to open a window on: {SDL_GetError()}.");

        X11EventTimes.Start();
        bool draws = kind != WindowKind.Undrawn;
        if (draws)
            AskForOpenGl();
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | (draws ? SDL_WindowFlags.SDL_WINDOW_OPENGL : 0);
        var (room, scale) = kind == WindowKind.Visible ? GetDisplay() : (new(float.PositiveInfinity), 1);
        var size = Vector2.Min(options.WindowSize * scale, room * WithoutFrame);
        var smallest = Vector2.Min(options.SmallestWindow * scale, size);
        _window = SDL_CreateWindow(options.Title, (int)size.X, (int)size.Y, flags);
        if (_window == null)
            throw Failed(draws ? NeedsDriver : "The window can't be opened");
        SDL_SetWindowMinimumSize(_window, (int)smallest.X, (int)smallest.Y);
        if (draws)
        {
            _context = SDL_GL_CreateContext(_window);
            if (_context == null)
                throw Failed(NeedsDriver);
            SDL_GL_SetSwapInterval(kind == WindowKind.Visible ? 1 : 0);
            Gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
            // Without a driver, Windows gives one of its own from 1996. It doesn't even know these numbers and leaves them at 0.
            if ((Gl.GetInteger(GLEnum.MajorVersion), Gl.GetInteger(GLEnum.MinorVersion)).CompareTo((3, 3)) < 0)
                throw Failed(NeedsDriver, $"This one has {Gl.GetStringS(StringName.Version)}");
        }
        IsHeadless = SDL_GetCurrentVideoDriver() is "offscreen" or "dummy";
        Size = size;
        ReadSize();
    }

    /// <summary>In pixels. Keeps its last value while minimised.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>Pixels per unit, as the display asks.</summary>
    public float Scale => SDL_GetWindowDisplayScale(_window) is > 0 and var scale ? scale : 1;

    public float DotsPerInch => 96 * Scale;
    public Signal Resized { get; } = new();

    /// <summary>By the game, or by the system's own key.</summary>
    public Signal FullScreenChanged { get; } = new();

    /// <summary>The player turns to something else: another window has the keyboard now, or this one is moved or minimised.</summary>
    public Signal Left { get; } = new();

    /// <summary>The next start has it, too.</summary>
    public bool FullScreen
    {
        get => _isFullScreen;
        set
        {
            if (_isFullScreen != value && SDL_SetWindowFullscreen(_window, value))
                KeepFullScreen(value);
        }
    }

    /// <summary>0: as fast as the display.</summary>
    public int FrameRateLimit { get; set; }

    public bool KeepsAwake
    {
        get;
        set
        {
            field = value;
            if (value)
                SDL_DisableScreenSaver();
            else
                SDL_EnableScreenSaver();
        }
    }

    internal bool IsHeadless { get; }

    public bool IsMinimised { get; private set; }

    /// <summary>The player has turned to another program. A window that never had the keyboard, as in tests, isn't aside.</summary>
    internal bool IsAside { get; private set; }

    /// <summary>Null in tests that draw nothing.</summary>
    internal GL? Gl { get; }

    internal SDL_Window* Native => _window;

    /// <summary>Frames per second that the display shows.</summary>
    internal float RefreshRate
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window));
            return mode != null && mode->refresh_rate > 1 ? mode->refresh_rate : 60;
        }
    }

    /// <summary>Brings the window before all others, as far as the system allows it.</summary>
    public void ComeForward()
    {
        // Windows leaves the player with the program that has just started.
        SDL_SetHint(SDL_HINT_FORCE_RAISEWINDOW, "1"u8);
        if (IsMinimised)
            SDL_RestoreWindow(_window);
        SDL_RaiseWindow(_window);
    }

    /// <summary>As the player left it the last time.</summary>
    internal void RestoreFullScreen(Settings settings) => FullScreen = settings.GetInt(FullScreenSetting) != 0;

    /// <summary>Shows what was drawn. May wait for the display.</summary>
    internal void Swap()
    {
        if (Gl != null)
            SDL_GL_SwapWindow(_window);
    }

    /// <summary>Switches the system's input method on while someone wants text, and tells it where its window goes.</summary>
    internal void ServeInputMethod(ITextTarget? target)
    {
        if (target == null)
        {
            if (_takesText)
                SDL_StopTextInput(_window);
            _takesText = false;
            return;
        }
        if (!_takesText)
            SDL_StartTextInput(_window);
        _takesText = true;
        var area = target.ComposingArea;
        if (area == _textArea)
            return;
        _textArea = area;
        float density = Density;
        var place = new SDL_Rect
        {
            x = (int)(area.X / density),
            y = (int)((Size.Y - area.Top) / density),
            w = (int)(area.Width / density),
            h = (int)(area.Height / density),
        };
        SDL_SetTextInputArea(_window, &place, 0);
    }

    internal void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                Left.Raise();
                Pause(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                IsAside = true;
                Left.Raise();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                IsAside = false;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOVED:
                Left.Raise();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                Pause(false);
                ReadSize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_RESIZED or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                ReadSize();
                break;
            // By the system's own key. Late reports of what the game itself did are among them, too: answered with another command, they would never end.
            case SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN or SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                KeepFullScreen(e.Type == SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN);
                break;
        }
    }

    /// <summary>From the system's units from the top left to pixels from the bottom left.</summary>
    internal Vector2 ToPixels(float x, float y)
    {
        float density = Density;
        return new(x * density, Size.Y - y * density);
    }

    public void Dispose()
    {
        if (_context != null)
            SDL_GL_DestroyContext(_context);
        if (_window != null)
            SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>Pixels to one of the units in which the system places windows and pointers.</summary>
    float Density => SDL_GetWindowPixelDensity(_window) is > 0 and var density ? density : 1;

    static void AskForOpenGl()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        // macOS gives a core context only to those who ask for this as well.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
    }

    /// <summary>The room on it, without the system's own bars, and how much larger than usual it shows everything.</summary>
    static (Vector2 Room, float Scale) GetDisplay()
    {
        var display = SDL_GetPrimaryDisplay();
        SDL_Rect room;
        return (SDL_GetDisplayUsableBounds(display, &room) ? new(room.w, room.h) : new(float.PositiveInfinity),
            SDL_GetDisplayContentScale(display) is > 0 and var scale ? scale : 1);
    }

    MissingPartException Failed(string what, string? why = null)
    {
        var failure = new MissingPartException($"{what}: {why ?? SDL_GetError()}.");
        Dispose();
        return failure;
    }

    void KeepFullScreen(bool value)
    {
        _isFullScreen = value;
        App.Platform.Settings.Set(FullScreenSetting, value ? 1 : 0);
        FullScreenChanged.Raise();
    }

    void Pause(bool minimised)
    {
        if (IsMinimised == minimised)
            return;
        IsMinimised = minimised;
        App.PauseChanged.Raise(minimised);
    }

    void ReadSize()
    {
        int width, height;
        // A minimised window reports no size, which would make scale factors infinite.
        if (IsMinimised || !SDL_GetWindowSizeInPixels(_window, &width, &height) || width <= 0 || height <= 0)
            return;
        var size = new Vector2(width, height);
        if (size == Size)
            return;
        Size = size;
        Resized.Raise();
    }
}
