using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The app's window: its size, full screen mode and frame rate, and whether the player can see it.</summary>
public sealed unsafe class Window : IDisposable
{
    const string FullScreenSetting = "fullScreen";

    /// <summary>The share of the display that a new window may fill. The rest is for the title bar and border, whose size isn't known yet.</summary>
    const float UsableShare = .9f;

    readonly SDL_Window* _window;

    /// <summary>Null for <see cref="WindowKind.Undrawn"/>.</summary>
    readonly GlContext? _context;

    bool _isFullScreen;

    internal Window(AppOptions options, WindowKind kind)
    {
        bool isHidden = VideoDriver.Start(kind);
        string? driver = SDL_GetCurrentVideoDriver();
        IsHeadless = isHidden || driver is "offscreen" or "dummy";
        ReportsOnlyOcclusion = driver == "wayland";
        var (size, smallest) = ChooseSize(options, kind);
        try
        {
            bool isDrawn = kind != WindowKind.Undrawn;
            _window = Open(options.Title, size, isDrawn, isHidden);
            SDL_SetWindowMinimumSize(_window, (int)smallest.X, (int)smallest.Y);
            if (isDrawn)
                _context = new(_window, waitsForDisplay: kind == WindowKind.Visible);
        }
        catch (MissingDependencyException)
        {
            Dispose();
            throw;
        }
        Size = size;
        ReadSize();
    }

    /// <summary>The size of the window in pixels. Keeps its last value while the window is minimised.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>How much larger than usual the system wants everything to be shown, for example 2 on displays with very small pixels.</summary>
    public float Scale => !IsHeadless && SDL_GetWindowDisplayScale(_window) is > 0 and var scale ? scale : 1;

    public float DotsPerInch => 96 * Scale;
    public Signal Resized { get; } = new();

    /// <summary>Raised when the player is busy with something else: the window has lost the focus, was moved or was minimised.</summary>
    public Signal PlayerLeft { get; } = new();

    /// <summary>Whether the window is minimised. On Wayland, also true if the player can't see it for another reason.</summary>
    public bool IsMinimised { get; private set; }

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

    /// <summary>Raised when full screen mode was switched on or off, by the game or by the system.</summary>
    public Signal FullScreenChanged { get; } = new();

    /// <summary>The maximum number of frames per second. 0 uses the rate of the display.</summary>
    public int FrameRateLimit { get; set; }

    /// <summary>True keeps the display on while the player does nothing. Until the property is first set, the display stays on, too.</summary>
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

    public void Dispose()
    {
        _context?.Dispose();
        if (_window != null)
            SDL_DestroyWindow(_window);
        VideoDriver.Stop();
    }

    // Members for the rest of the engine.

    /// <summary>Whether the window isn't shown on a display, as in tests.</summary>
    internal bool IsHeadless { get; }

    /// <summary>Whether the system never reports that the window is minimised, only that it is occluded. True on Wayland.</summary>
    internal bool ReportsOnlyOcclusion { get; set; }

    /// <summary>Whether the player is using another program. False if the window has never had the focus, as in tests.</summary>
    internal bool IsInBackground { get; private set; }

    /// <summary>The functions of OpenGL. Null in tests that draw nothing.</summary>
    internal GL? Gl => _context?.Gl;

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

    /// <summary>Restores the full screen mode of the last run.</summary>
    internal void RestoreFullScreen(Settings settings) => FullScreen = settings.GetInt(FullScreenSetting) != 0;

    /// <summary>Shows the frame that was drawn. May wait for the display.</summary>
    internal void Swap()
    {
        if (_context != null)
            SDL_GL_SwapWindow(_window);
    }

    /// <summary>Handles a system event about the window. Called by the <see cref="EventQueue"/>.</summary>
    internal void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
            case SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED when ReportsOnlyOcclusion:
                PlayerLeft.Raise();
                SetMinimised(true);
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
                SetMinimised(false);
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

    /// <summary>Converts an area from pixels, measured from the bottom left, to the system's units from the top left.</summary>
    internal SDL_Rect ToSystem(RectF area)
    {
        float density = Density;
        return new()
        {
            x = (int)(area.X / density),
            y = (int)((Size.Y - area.Top) / density),
            w = (int)(area.Width / density),
            h = (int)(area.Height / density),
        };
    }

    /// <summary>How many pixels make one of the units in which the system measures windows and mouse positions.</summary>
    float Density => SDL_GetWindowPixelDensity(_window) is > 0 and var density ? density : 1;

    bool Has(SDL_WindowFlags flag) => (SDL_GetWindowFlags(_window) & flag) != 0;

    /// <summary>Returns the size of a new window, and the smallest size that the player can give it.</summary>
    static (Vector2 Size, Vector2 Smallest) ChooseSize(AppOptions options, WindowKind kind)
    {
        var (room, scale) = kind == WindowKind.Visible ? GetDisplay() : (new(float.PositiveInfinity), 1);
        var size = Vector2.Min(options.WindowSize * scale, room * UsableShare);
        return (size, Vector2.Min(options.SmallestWindow * scale, size));
    }

    /// <summary>Returns the usable size of the main display, without the system's own bars, and the scale that the display asks for.</summary>
    static (Vector2 Room, float Scale) GetDisplay()
    {
        var display = SDL_GetPrimaryDisplay();
        SDL_Rect room;
        return (SDL_GetDisplayUsableBounds(display, &room) ? new(room.w, room.h) : new(float.PositiveInfinity),
            SDL_GetDisplayContentScale(display) is > 0 and var scale ? scale : 1);
    }

    static SDL_Window* Open(string title, Vector2 size, bool isDrawn, bool isHidden)
    {
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (isHidden)
            flags |= SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        if (isDrawn)
        {
            flags |= SDL_WindowFlags.SDL_WINDOW_OPENGL;
            GlContext.ChooseVersion();
        }
        var window = SDL_CreateWindow(title, (int)size.X, (int)size.Y, flags);
        if (window == null)
            throw new MissingDependencyException($"{(isDrawn ? GlContext.NeedsDriver : "The window can't be opened")}: {SDL_GetError()}.");
        return window;
    }

    /// <summary>Saves the full screen mode for the next start, after it has changed.</summary>
    void KeepFullScreen(bool value)
    {
        _isFullScreen = value;
        App.Platform.Settings.Set(FullScreenSetting, value ? 1 : 0);
        FullScreenChanged.Raise();
    }

    void SetMinimised(bool value)
    {
        if (IsMinimised == value)
            return;
        IsMinimised = value;
        App.PauseChanged.Raise(value);
    }

    /// <summary>Updates <see cref="Size"/>.</summary>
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
