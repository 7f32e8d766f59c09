using System.Runtime.InteropServices;
using ImGuiNET;

namespace Engine;

/// <summary>Runs the panels through Dear ImGui and hands its triangles to the same drawing as all other UI.</summary>
sealed unsafe class DebugScreen : ITextTarget, IDisposable
{
    readonly nint _context = ImGui.CreateContext();
    readonly CanvasContent _content = new() { Space = CanvasSpace.Screen, SortingOrder = int.MaxValue };
    readonly DebugGui _gui;
    readonly Bitmap _font;

    /// <summary>What the numbers mean that ImGui knows textures by: the place in this list, counted from 1.</summary>
    readonly List<Texture> _textures = [];

    readonly List<DebugPanel> _shown = [];
    readonly List<CanvasVertex> _triangles = [];
    readonly bool[] _taken = new bool[3];
    float _scale = 1;

    public DebugScreen()
    {
        _gui = new(this);
        // Room for the frames around groups.
        ImGui.GetStyle().ItemSpacing = new(8, 8);
        // Else it would write a file into whatever folder the game was started from.
        ImGui.GetIO().NativePtr->IniFilename = null;
        _font = ReadFont();
    }

    public bool IsShown { get; private set; }

    public void Show(List<DebugPanel> panels, float scale)
    {
        if (!IsShown)
            App.Graphics.Canvases.Add(_content);
        IsShown = true;
        _scale = scale * App.Window.Scale;
        _textures.Clear();
        _textures.Add(_font);

        var io = ImGui.GetIO();
        io.DisplaySize = App.Window.Size / _scale;
        io.DeltaTime = Math.Max(App.Clock.RealDelta, 1e-4f);
        ImGui.NewFrame();
        // A copy: panels come and go while they are drawn.
        _shown.Clear();
        _shown.AddRange(panels);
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
        App.Graphics.Canvases.Remove(_content);
    }

    public void Dispose()
    {
        Hide();
        _content.Dispose();
        _font.Dispose();
        ImGui.DestroyContext(_context);
    }

    public nint TextureId(Texture texture)
    {
        _textures.Add(texture);
        return _textures.Count;
    }

    // Input. True: a panel takes it, and the game must not see it.

    public bool Move(Vector2 position)
    {
        position /= _scale;
        ImGui.GetIO().AddMousePosEvent(position.X, App.Window.Size.Y / _scale - position.Y);
        return ImGui.GetIO().WantCaptureMouse;
    }

    public bool Press(MouseButton button)
    {
        ImGui.GetIO().AddMouseButtonEvent((int)button, true);
        _taken[(int)button] = ImGui.GetIO().WantCaptureMouse;
        return _taken[(int)button];
    }

    /// <summary>Who had the press gets the release, wherever that is.</summary>
    public bool Release(MouseButton button)
    {
        ImGui.GetIO().AddMouseButtonEvent((int)button, false);
        return _taken[(int)button];
    }

    public bool Scroll(Vector2 notches)
    {
        ImGui.GetIO().AddMouseWheelEvent(notches.X, notches.Y);
        return ImGui.GetIO().WantCaptureMouse;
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

    /// <summary>A field of a panel has the keyboard.</summary>
    public bool WantsText => ImGui.GetIO().WantTextInput;

    void ITextTarget.OnText(string text) => ImGui.GetIO().AddInputCharactersUTF8(text);
    void ITextTarget.OnComposing(string text, int cursor) { }
    bool ITextTarget.OnKey(Key key, bool shift, bool control) => true;
    RectF ITextTarget.ComposingArea => new(0, 0, 1, 1);

    void Draw(DebugPanel panel, Vector2 position)
    {
        ImGui.SetNextWindowPos(position, ImGuiCond.FirstUseEver);
        ImGui.SetNextWindowSize(new(420, 320), ImGuiCond.FirstUseEver);
        if (ImGui.Begin(panel.Title))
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
        ImGui.End();
    }

    /// <summary>ImGui counts from the top left, the engine from the bottom left.</summary>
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

    static Bitmap ReadFont()
    {
        var fonts = ImGui.GetIO().Fonts;
        fonts.GetTexDataAsRGBA32(out byte* pixels, out int width, out int height);
        byte[] rows = new byte[width * height * 4];
        for (int y = 0; y < height; y++)
            new ReadOnlySpan<byte>(pixels + y * width * 4, width * 4).CopyTo(rows.AsSpan((height - 1 - y) * width * 4));
        fonts.SetTexID(1);
        return new(width, height, rows) { Name = "Font of the developers' panels" };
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
