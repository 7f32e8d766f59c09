using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine;

public sealed unsafe class Window : IDisposable
{
    const string FullScreenSetting = "fullScreen", NeedsDriver = "The game needs a graphics driver with OpenGL 3.3";

    /// <summary>The share of the display that a new window may fill. The rest is for the title bar and border, whose size isn't known yet.</summary>
    const float UsableShare = .9f;

    readonly SDL_Window* _window;
    readonly SDL_GLContextState* _context;
    bool _isFullScreen, _takesText;
    RectF _textArea;

    internal Window(AppOptions options, WindowKind kind)
    {
        if (kind != WindowKind.Visible)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        bool draws = kind != WindowKind.Undrawn;
        // The driver "offscreen" draws with EGL, which Windows doesn't have. A hidden window replaces it there.
        bool isHidden = draws && OperatingSystem.IsWindows() && SDL_GetHint(SDL_HINT_VIDEO_DRIVER) == "offscreen";
        if (isHidden)
            SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "windows"u8, SDL_HintPriority.SDL_HINT_OVERRIDE);
        // Touches have their own events, and pens use those of the mouse. If SDL also reported touches as a mouse, or pens as touches, each tap
        // would count twice.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new PlatformNotSupportedException($"There is no display to open a window on: {SDL_GetError()}.");

        // Later windows in this process may need another driver.
        if (isHidden)
            SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
        X11EventTimes.Start();
        if (draws)
            AskForOpenGl();
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | (draws ? SDL_WindowFlags.SDL_WINDOW_OPENGL : 0)
            | (isHidden ? SDL_WindowFlags.SDL_WINDOW_HIDDEN : 0);
        var (room, scale) = kind == WindowKind.Visible ? GetDisplay() : (new(float.PositiveInfinity), 1);
        var size = Vector2.Min(options.WindowSize * scale, room * UsableShare);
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
            // If no graphics driver is installed, Windows provides a very old one. It doesn't know these two properties and leaves them at 0.
            if ((Gl.GetInteger(GLEnum.MajorVersion), Gl.GetInteger(GLEnum.MinorVersion)).CompareTo((3, 3)) < 0)
                throw Failed(NeedsDriver, $"The installed one has {Gl.GetStringS(StringName.Version)}");
        }
        IsHeadless = isHidden || SDL_GetCurrentVideoDriver() is "offscreen" or "dummy";
        ReportsOnlyOcclusion = SDL_GetCurrentVideoDriver() == "wayland";
        Size = size;
        ReadSize();
    }

    /// <summary>The size of the window in pixels. Keeps its last value while the window is minimised.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>How much larger than usual the system wants everything to be shown, for example 2 on displays with very small pixels.</summary>
    public float Scale => !IsHeadless && SDL_GetWindowDisplayScale(_window) is > 0 and var scale ? scale : 1;

    public float DotsPerInch => 96 * Scale;
    public Signal Resized { get; } = new();

    /// <summary>Raised when full screen mode was switched on or off, by the game or by the system.</summary>
    public Signal FullScreenChanged { get; } = new();

    /// <summary>Raised when the player is busy with something else: the window has lost the focus, was moved or was minimised.</summary>
    public Signal PlayerLeft { get; } = new();

    /// <summary>Whether the window fills the whole screen. The value is saved for the next start.</summary>
    public bool FullScreen
    {
        get => _isFullScreen;
        set
        {
            if (_isFullScreen != value && SDL_SetWindowFullscreen(_window, value))
                KeepFullScreen(value);
        }
    }

    /// <summary>The maximum number of frames per second. 0 uses the rate of the display.</summary>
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

    /// <summary>Whether the window is minimised. On Wayland, also true if the player can't see it for another reason.</summary>
    public bool IsMinimised { get; private set; }

    /// <summary>Whether the system never reports that the window is minimised, only that it is occluded. True on Wayland.</summary>
    internal bool ReportsOnlyOcclusion { get; set; }

    /// <summary>Whether the player is using another program. False if the window has never had the focus, as in tests.</summary>
    internal bool IsInBackground { get; private set; }

    /// <summary>The functions of OpenGL. Null in tests that draw nothing.</summary>
    internal GL? Gl { get; }

    internal SDL_Window* Native => _window;

    /// <summary>How many frames per second the display can show.</summary>
    internal float RefreshRate
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window));
            return mode != null && mode->refresh_rate > 1 ? mode->refresh_rate : 60;
        }
    }

    /// <summary>Brings the window to the front, as far as the system allows this.</summary>
    public void BringToFront()
    {
        // Without this hint, Windows lets only the program that the player has just started come to the front.
        SDL_SetHint(SDL_HINT_FORCE_RAISEWINDOW, "1"u8);
        // Don't check IsMinimised: on Wayland, SDL can't show a minimised window again, but would end its maximised state.
        if (Has(SDL_WindowFlags.SDL_WINDOW_MINIMIZED))
            SDL_RestoreWindow(_window);
        SDL_RaiseWindow(_window);
    }

    /// <summary>Restores the full screen mode of the last run.</summary>
    internal void RestoreFullScreen(Settings settings) => FullScreen = settings.GetInt(FullScreenSetting) != 0;

    /// <summary>Shows the frame that was drawn. May wait for the display.</summary>
    internal void Swap()
    {
        if (Gl != null)
            SDL_GL_SwapWindow(_window);
    }

    /// <summary>Switches the system's input method on while a text field has the focus, and tells it where to open its window.</summary>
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
        var rect = new SDL_Rect
        {
            x = (int)(area.X / density),
            y = (int)((Size.Y - area.Top) / density),
            w = (int)(area.Width / density),
            h = (int)(area.Height / density),
        };
        SDL_SetTextInputArea(_window, &rect, 0);
    }

    internal void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
            case SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED when ReportsOnlyOcclusion:
                PlayerLeft.Raise();
                Pause(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                IsInBackground = true;
                PlayerLeft.Raise();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                IsInBackground = false;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOVED:
                PlayerLeft.Raise();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
            // If the display changes, SDL reports a hidden window as exposed and then as occluded again. The flag already has the final state.
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED when ReportsOnlyOcclusion && IsMinimised && !Has(SDL_WindowFlags.SDL_WINDOW_OCCLUDED):
                Pause(false);
                ReadSize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED
                or SDL_EventType.SDL_EVENT_WINDOW_RESIZED
                or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                ReadSize();
                break;
            // The system has changed the mode, or reports late the game's own change. Only save the value: setting the mode again could cause an endless loop.
            case SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN or SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                KeepFullScreen(e.Type == SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN);
                break;
        }
    }

    /// <summary>Converts a position from the system's units, measured from the top left, to pixels from the bottom left.</summary>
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

    /// <summary>How many pixels make one of the units in which the system measures windows and mouse positions.</summary>
    float Density => SDL_GetWindowPixelDensity(_window) is > 0 and var density ? density : 1;

    bool Has(SDL_WindowFlags flag) => (SDL_GetWindowFlags(_window) & flag) != 0;

    static void AskForOpenGl()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        // macOS only creates a core context if this flag is set, too.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
    }

    /// <summary>Returns the usable size of the main display, without the system's own bars, and the scale that the display asks for.</summary>
    static (Vector2 Room, float Scale) GetDisplay()
    {
        var display = SDL_GetPrimaryDisplay();
        SDL_Rect room;
        return (SDL_GetDisplayUsableBounds(display, &room) ? new(room.w, room.h) : new(float.PositiveInfinity),
            SDL_GetDisplayContentScale(display) is > 0 and var scale ? scale : 1);
    }

    MissingDependencyException Failed(string what, string? why = null)
    {
        var failure = new MissingDependencyException($"{what}: {why ?? SDL_GetError()}.");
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
        // A minimised window reports a size of 0, with which the layout can't work.
        if (IsMinimised || !SDL_GetWindowSizeInPixels(_window, &width, &height) || width <= 0 || height <= 0)
            return;
        var size = new Vector2(width, height);
        if (size == Size)
            return;
        Size = size;
        Resized.Raise();
    }
}
