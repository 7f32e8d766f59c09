using System.Runtime.InteropServices;
using ImGuiNET;

namespace Engine;

/// <summary>Runs the developer panels with the library Dear ImGui, and draws them like all other UI.</summary>
sealed unsafe class DebugScreen : ITextTarget, IDisposable
{
    const float FontSize = 18;

    readonly nint _context = ImGui.CreateContext();
    readonly CanvasContent _content = new() { Space = CanvasSpace.Screen, SortingOrder = int.MaxValue };
    readonly DebugGui _gui;

    /// <summary>A picture of all characters of the font, drawn for the current scale.</summary>
    Bitmap? _font;

    FontFace? _face;
    float _fontScale;

    /// <summary>The textures of the current frame. ImGui identifies a texture by its position in this list, counted from 1.</summary>
    readonly List<Texture> _textures = [];

    readonly List<DebugPanel> _shown = [];
    readonly List<CanvasVertex> _triangles = [];

    /// <summary>The areas that panels cover. Their coordinates start at the top left of the screen.</summary>
    readonly List<RectF> _covered = [];

    /// <summary>Whether a panel received the press of each mouse button. Null while the button is up.</summary>
    readonly bool?[] _isPressForPanel = new bool?[3];

    float _scale = 1;

    public DebugScreen()
    {
        _gui = new(this);
        // Leaves space for the frames around groups.
        ImGui.GetStyle().ItemSpacing = new(8, 8);
        // Without this, ImGui would write a settings file into the folder from which the game was started.
        ImGui.GetIO().NativePtr->IniFilename = null;
    }

    public bool IsShown { get; private set; }

    /// <summary>The index in <see cref="Buttons"/> of the button that a test wants to click, or -1. The panel scrolls until the button is visible.</summary>
    public int Wanted { get; set; } = -1;

    /// <summary>The buttons and switches of the current frame with their screen positions. Used by tests.</summary>
    public List<(string Text, Vector2 Point)> Buttons { get; } = [];

    public void Show(List<DebugPanel> panels, float scale, FontFace? font)
    {
        if (!IsShown)
            App.Graphics.Canvases.Add(_content);
        IsShown = true;
        _scale = scale * App.Window.Scale;
        SetFont(font);
        _textures.Clear();
        _textures.Add(_font!);

        var io = ImGui.GetIO();
        io.DisplaySize = App.Window.Size / _scale;
        io.DeltaTime = Math.Max(App.Clock.RealDelta, 1e-4f);
        ImGui.NewFrame();
        // A copy, because panels can be added and removed while they are drawn.
        _shown.Clear();
        _shown.AddRange(panels);
        _covered.Clear();
        Buttons.Clear();
        for (int i = 0; i < _shown.Count; i++)
            Draw(_shown[i], new(20 + 30 * i, 20 + 30 * i));
        ImGui.Render();
        Convert(ImGui.GetDrawData());
    }

    public void Hide()
    {
        if (!IsShown)
            return;
        IsShown = false;
        Array.Clear(_isPressForPanel);
        App.Graphics.Canvases.Remove(_content);
    }

    public void Dispose()
    {
        Hide();
        _content.Dispose();
        _font?.Dispose();
        ImGui.DestroyContext(_context);
    }

    public void NoteButton(string text)
    {
        if (Buttons.Count == Wanted)
            ImGui.SetScrollHereY();
        var point = (ImGui.GetItemRectMin() + ImGui.GetItemRectMax()) / 2 * _scale;
        Buttons.Add((text, new(point.X, App.Window.Size.Y - point.Y)));
    }

    public nint TextureId(Texture texture)
    {
        _textures.Add(texture);
        return _textures.Count;
    }

    // Input. These methods return true if a panel uses the input, so that the game doesn't react to it, too.

    public bool Move(Vector2 position)
    {
        var point = PointAt(position);
        // After a press, the panel or the game that received it also gets all movements until the release.
        return _isPressForPanel[0] ?? _isPressForPanel[1] ?? _isPressForPanel[2] ?? Covers(point);
    }

    public bool Press(MouseButton button, Vector2 position)
    {
        var point = PointAt(position);
        ImGui.GetIO().AddMouseButtonEvent((int)button, true);
        bool isForPanel = Covers(point);
        _isPressForPanel[(int)button] = isForPanel;
        return isForPanel;
    }

    public bool Release(MouseButton button)
    {
        ImGui.GetIO().AddMouseButtonEvent((int)button, false);
        bool wasForPanel = _isPressForPanel[(int)button] == true;
        _isPressForPanel[(int)button] = null;
        return wasForPanel;
    }

    public bool Scroll(Vector2 position, Vector2 notches)
    {
        var point = PointAt(position);
        ImGui.GetIO().AddMouseWheelEvent(notches.X, notches.Y);
        return Covers(point);
    }

    public bool PressKey(Key key, bool down)
    {
        var io = ImGui.GetIO();
        if (KeyOf(key) is { } known)
            io.AddKeyEvent(known, down);
        if (ModifierOf(key) is { } modifier)
            io.AddKeyEvent(modifier, down);
        return io.WantTextInput;
    }

    /// <summary>Whether the developer is typing into a field of a panel.</summary>
    public bool WantsText => ImGui.GetIO().WantTextInput;

    void ITextTarget.OnText(string text) => ImGui.GetIO().AddInputCharactersUTF8(text);
    void ITextTarget.OnComposing(string text, int cursor) { }
    bool ITextTarget.OnKey(Key key, bool shift, bool control) => true;
    RectF ITextTarget.ComposingArea => new(0, 0, 1, 1);

    Vector2 PointAt(Vector2 position)
    {
        var point = new Vector2(position.X, App.Window.Size.Y - position.Y) / _scale;
        ImGui.GetIO().AddMousePosEvent(point.X, point.Y);
        return point;
    }

    /// <summary>Returns whether a panel covered a point when last drawn. While a drop-down list is open, the result is true for every point.</summary>
    bool Covers(Vector2 point)
    {
        foreach (var area in _covered)
            if (area.Contains(point))
                return true;
        return ImGui.IsPopupOpen("", ImGuiPopupFlags.AnyPopup);
    }

    void Draw(DebugPanel panel, Vector2 position)
    {
        if (panel.GetPosition == null)
        {
            ImGui.SetNextWindowPos(position, ImGuiCond.FirstUseEver);
            ImGui.SetNextWindowSize(new(420, 320), ImGuiCond.FirstUseEver);
            DrawWindow(panel, ImGuiWindowFlags.None);
        }
        else if (panel.GetPosition(ImGui.GetIO().DisplaySize) is { } fixedPosition)
        {
            ImGui.SetNextWindowPos(fixedPosition.Area.Min);
            ImGui.SetNextWindowSize(fixedPosition.Area.Size);
            ImGui.SetNextWindowBgAlpha(1);
            var flags = ImGuiWindowFlags.NoDecoration | ImGuiWindowFlags.NoMove;
            ImGui.PushStyleVar(ImGuiStyleVar.WindowMinSize, Vector2.One);
            ImGui.PushStyleVar(ImGuiStyleVar.WindowPadding, fixedPosition.IsBar ? Vector2.Zero : ImGui.GetStyle().WindowPadding);
            DrawWindow(panel, fixedPosition.IsBar ? flags | ImGuiWindowFlags.NoBackground : flags);
            ImGui.PopStyleVar(2);
        }
    }

    void DrawWindow(DebugPanel panel, ImGuiWindowFlags flags)
    {
        if (ImGui.Begin(panel.Title, flags))
        {
            _gui.Begin();
            try
            {
                panel.Draw(_gui);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, panel.Title);
                panel.Dispose();
            }
            _gui.End();
        }
        var (corner, size) = (ImGui.GetWindowPos(), ImGui.GetWindowSize());
        _covered.Add(new(corner.X, corner.Y, size.X, size.Y));
        ImGui.End();
    }

    /// <summary>Converts ImGui's triangles to a canvas. ImGui measures from the top left, the engine from the bottom left.</summary>
    void Convert(ImDrawDataPtr data)
    {
        _content.Clear();
        _content.ToWorld = Matrix4x4.CreateScale(_scale, -_scale, 1) * Matrix4x4.CreateTranslation(0, App.Window.Size.Y, 0);
        for (int i = 0; i < data.CmdListsCount; i++)
        {
            var list = data.NativePtr->CmdLists[i];
            var commands = new ReadOnlySpan<ImDrawCmd>((void*)list->CmdBuffer.Data, list->CmdBuffer.Size);
            foreach (ref readonly var command in commands)
                Add(list, command);
        }
    }

    void Add(ImDrawList* list, in ImDrawCmd command)
    {
        var vertices = (ImDrawVert*)list->VtxBuffer.Data + command.VtxOffset;
        ushort* indices = (ushort*)list->IdxBuffer.Data + command.IdxOffset;
        _triangles.Clear();
        for (uint i = 0; i < command.ElemCount; i++)
        {
            ref readonly var vertex = ref vertices[indices[i]];
            _triangles.Add(new(new(vertex.pos, 0), new(vertex.uv.X, 1 - vertex.uv.Y), vertex.col));
        }
        var clip = command.ClipRect;
        _content.BeginMask(RectF.FromCorners(new(clip.X, clip.Y), new(clip.Z, clip.W)));
        _content.Add(CollectionsMarshal.AsSpan(_triangles), _textures[(int)command.TextureId - 1]);
        _content.EndMask();
    }

    /// <summary>Sets the font of the panels. If the scale has changed, the characters are drawn again, so that they stay sharp.</summary>
    void SetFont(FontFace? face)
    {
        if (_font != null && (_face, _fontScale) == (face, _scale))
            return;
        (_face, _fontScale) = (face, _scale);
        var io = ImGui.GetIO();
        io.Fonts.Clear();
        io.FontGlobalScale = 1;
        if (face != null)
        {
            var config = new ImFontConfigPtr(ImGuiNative.ImFontConfig_ImFontConfig()) { FontDataOwnedByAtlas = false, OversampleH = 1, PixelSnapH = true };
            io.Fonts.AddFontFromMemoryTTF(face.Data, face.DataSize, FontSize * _scale, config, io.Fonts.GetGlyphRangesCyrillic());
            config.Destroy();
            io.FontGlobalScale = 1 / _scale;
        }
        _font?.Dispose();
        _font = ReadFont(io.Fonts);
    }

    static Bitmap ReadFont(ImFontAtlasPtr fonts)
    {
        fonts.GetTexDataAsRGBA32(out byte* pixels, out int width, out int height);
        byte[] rows = new byte[width * height * 4];
        for (int y = 0; y < height; y++)
            new ReadOnlySpan<byte>(pixels + y * width * 4, width * 4).CopyTo(rows.AsSpan((height - 1 - y) * width * 4));
        fonts.SetTexID(1);
        return new(width, height, rows) { Name = "Font of the developer panels" };
    }

    static ImGuiKey? KeyOf(Key key) => key switch
    {
        Key.Escape => ImGuiKey.Escape,
        Key.Enter => ImGuiKey.Enter,
        Key.Space => ImGuiKey.Space,
        Key.Tab => ImGuiKey.Tab,
        Key.Backspace => ImGuiKey.Backspace,
        Key.Delete => ImGuiKey.Delete,
        Key.Home => ImGuiKey.Home,
        Key.End => ImGuiKey.End,
        Key.PageUp => ImGuiKey.PageUp,
        Key.PageDown => ImGuiKey.PageDown,
        Key.Left => ImGuiKey.LeftArrow,
        Key.Right => ImGuiKey.RightArrow,
        Key.Up => ImGuiKey.UpArrow,
        Key.Down => ImGuiKey.DownArrow,
        >= Key.A and <= Key.Z => ImGuiKey.A + (key - Key.A),
        _ => null,
    };

    static ImGuiKey? ModifierOf(Key key) => key switch
    {
        Key.Shift => ImGuiKey.ImGuiMod_Shift,
        Key.Control => ImGuiKey.ImGuiMod_Ctrl,
        Key.Alt => ImGuiKey.ImGuiMod_Alt,
        Key.Command => ImGuiKey.ImGuiMod_Super,
        _ => null,
    };
}
