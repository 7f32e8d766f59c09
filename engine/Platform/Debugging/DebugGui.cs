using System.Runtime.InteropServices;
using ImGuiNET;

namespace Engine;

/// <summary>Immediate controls: they return what the player did in this pass. Groups end with their <c>using</c>.</summary>
/// <remarks>Texts may have the tags of a <see cref="Label"/>. A button takes one colour for all of its text.</remarks>
public sealed class DebugGui
{
    enum ScopeKind { Panel, Row, Group, Scroll, Disabled, Width, Place }

    struct OpenScope
    {
        public ScopeKind Kind;

        /// <summary>The next thing in a row goes beside this one.</summary>
        public bool HasContent;

        /// <summary>Top left corner of what is inside, within the panel.</summary>
        public Vector2 Origin;

        /// <summary>Where the panel goes on after something at a fixed place.</summary>
        public Vector2 After;
    }

    readonly DebugScreen _screen;
    readonly List<OpenScope> _scopes = [];
    readonly Dictionary<string, int> _uses = [];
    readonly RichText _rich = new();

    internal DebugGui(DebugScreen screen) => _screen = screen;

    public Scope Row()
    {
        BeginItem();
        ImGui.BeginGroup();
        return Open(ScopeKind.Row);
    }

    public Scope Group(string? title = null)
    {
        BeginItem();
        ImGui.BeginGroup();
        if (title != null)
            ImGui.TextDisabled(title);
        return Open(ScopeKind.Group);
    }

    public Scope Scroll(float height)
    {
        BeginItem();
        ImGui.BeginChild(UniqueName("scroll"), new(0, height), border: true, ImGuiWindowFlags.HorizontalScrollbar);
        return Open(ScopeKind.Scroll);
    }

    public Scope Disabled(bool disabled = true)
    {
        ImGui.BeginDisabled(disabled);
        return Open(ScopeKind.Disabled);
    }

    /// <summary>Width of the controls inside.</summary>
    public Scope Width(float width)
    {
        ImGui.PushItemWidth(width);
        return Open(ScopeKind.Width);
    }

    /// <summary>Puts what is inside at a fixed place of the group around it; (0, 0) is its top left.</summary>
    public Scope Place(Vector2 position)
    {
        var origin = InnermostPlace().Origin;
        var after = ImGui.GetCursorPos();
        ImGui.SetCursorPos(origin + position);
        ImGui.BeginGroup();
        return Open(ScopeKind.Place, after);
    }

    /// <summary>Some control reported a change since this was last set to false.</summary>
    public bool Changed { get; set; }

    public Vector2 Measure(string text)
    {
        _rich.Read(text, hasTags: true);
        return ImGui.CalcTextSize(_rich.Text.ToString());
    }

    public void Text(string text, Color? color = null)
    {
        BeginItem();
        _rich.Read(text, hasTags: true);
        // A long log without tags is one call.
        if (_rich.Styles.Length == 1)
        {
            Draw(_rich.Text, color);
            return;
        }
        ImGui.BeginGroup();
        bool isNewLine = true;
        for (int i = 0; i < _rich.Styles.Length; i++)
        {
            var style = _rich.Styles[i];
            int end = i + 1 < _rich.Styles.Length ? _rich.Styles[i + 1].Start : _rich.Text.Length;
            DrawRun(_rich.Text[style.Start..end], style.Color ?? color, ref isNewLine);
        }
        ImGui.EndGroup();
    }

    public void Space(float height = 8) => ImGui.Dummy(new(0, height));

    public void Picture(Sprite sprite, Vector2 size)
    {
        BeginItem();
        var uv = sprite.UV;
        ImGui.Image(_screen.TextureId(sprite.Texture), size, new(uv.X, 1 - uv.Top), new(uv.Right, 1 - uv.Y));
    }

    public bool Button(string text)
    {
        BeginItem();
        _rich.Read(text, hasTags: true);
        Color? color = null;
        foreach (var style in _rich.Styles)
            color ??= style.Color;
        if (color is { } tint)
            ImGui.PushStyleColor(ImGuiCol.Text, Shade(tint));
        bool isClicked = ImGui.Button(UniqueName(_rich.Text.ToString()));
        if (color != null)
            ImGui.PopStyleColor();
        return Report(isClicked);
    }

    public bool Toggle(string text, ref bool value)
    {
        BeginItem();
        return Report(ImGui.Checkbox(UniqueName(text), ref value));
    }

    public bool Slider(string text, ref float value, float min, float max)
    {
        BeginItem();
        return Report(ImGui.SliderFloat(UniqueName(text), ref value, min, max));
    }

    public bool Number(string text, ref int value)
    {
        BeginItem();
        return Report(ImGui.InputInt(UniqueName(text), ref value));
    }

    public bool Field(string text, ref string value, bool multiline = false)
    {
        const int roomToType = 1024;
        BeginItem();
        string name = UniqueName(text);
        uint room = (uint)(value.Length * 4 + roomToType);
        return Report(multiline ? ImGui.InputTextMultiline(name, ref value, room, default) : ImGui.InputText(name, ref value, room));
    }

    /// <summary>A list that drops down, or with <paramref name="columns"/> a grid of buttons.</summary>
    public bool Choice(string text, ref int index, IReadOnlyList<string> options, int columns = 0)
    {
        int before = index;
        if (columns > 0)
            ChooseInGrid(text, ref index, options, columns);
        else
            ChooseInList(text, ref index, options);
        return Report(index != before);
    }

    internal void Begin()
    {
        _uses.Clear();
        Open(ScopeKind.Panel);
    }

    /// <summary>Closes what a panel left open, also when it failed in the middle.</summary>
    internal void End() => Close(0);

    void ChooseInList(string text, ref int index, IReadOnlyList<string> options)
    {
        BeginItem();
        if (!ImGui.BeginCombo(UniqueName(text), index >= 0 && index < options.Count ? options[index] : ""))
            return;
        for (int i = 0; i < options.Count; i++)
            if (ImGui.Selectable($"{options[i]}##{i}", i == index))
                index = i;
        ImGui.EndCombo();
    }

    void ChooseInGrid(string text, ref int index, IReadOnlyList<string> options, int columns)
    {
        using var group = Group(text == "" ? null : text);
        float width = (ImGui.GetContentRegionAvail().X - 8 * (columns - 1)) / columns;
        for (int i = 0; i < options.Count; i++)
        {
            if (i % columns > 0)
                ImGui.SameLine(0, 8);
            bool isChosen = i == index;
            if (isChosen)
                ImGui.PushStyleColor(ImGuiCol.Button, ImGui.GetColorU32(ImGuiCol.ButtonActive));
            if (ImGui.Button(UniqueName(options[i]), new(Math.Max(20, width), 0)))
                index = i;
            if (isChosen)
                ImGui.PopStyleColor();
        }
    }

    /// <summary>Text of one colour that goes on where the last one stopped, perhaps over several lines.</summary>
    static void DrawRun(ReadOnlySpan<char> run, Color? color, ref bool isNewLine)
    {
        bool isFirst = true;
        foreach (var part in run.Split('\n'))
        {
            isNewLine |= !isFirst;
            isFirst = false;
            if (run[part].IsEmpty)
                continue;
            if (!isNewLine)
                ImGui.SameLine(0, 0);
            Draw(run[part], color);
            isNewLine = false;
        }
    }

    static void Draw(ReadOnlySpan<char> text, Color? color)
    {
        if (color is { } tint)
            ImGui.PushStyleColor(ImGuiCol.Text, Shade(tint));
        ImGui.TextUnformatted(text.ToString());
        if (color != null)
            ImGui.PopStyleColor();
    }

    static Vector4 Shade(Color color) => new(color.R, color.G, color.B, color.A);

    bool Report(bool changed)
    {
        Changed |= changed;
        return changed;
    }

    /// <summary>ImGui tells controls apart by their text, but lists repeat the same buttons.</summary>
    string UniqueName(string text)
    {
        int use = _uses[text] = _uses.GetValueOrDefault(text) + 1;
        return $"{text}##{use}";
    }

    /// <summary>In a row, goes beside the last thing.</summary>
    void BeginItem()
    {
        ref var place = ref InnermostPlace();
        if (place is { Kind: ScopeKind.Row, HasContent: true })
            ImGui.SameLine();
        place.HasContent = true;
    }

    /// <summary>Leaves out what only changes the look of the controls inside.</summary>
    ref OpenScope InnermostPlace()
    {
        var scopes = CollectionsMarshal.AsSpan(_scopes);
        int last = scopes.Length - 1;
        while (scopes[last].Kind is ScopeKind.Disabled or ScopeKind.Width)
            last--;
        return ref scopes[last];
    }

    Scope Open(ScopeKind kind, Vector2 after = default)
    {
        _scopes.Add(new() { Kind = kind, Origin = ImGui.GetCursorPos(), After = after });
        return new(this, _scopes.Count - 1);
    }

    void Close(int depth)
    {
        while (_scopes.Count > depth)
        {
            var scope = _scopes[^1];
            _scopes.RemoveAt(_scopes.Count - 1);
            switch (scope.Kind)
            {
                case ScopeKind.Row:
                    ImGui.EndGroup();
                    break;
                case ScopeKind.Group:
                    ImGui.EndGroup();
                    Frame();
                    break;
                case ScopeKind.Scroll:
                    ImGui.EndChild();
                    break;
                case ScopeKind.Disabled:
                    ImGui.EndDisabled();
                    break;
                case ScopeKind.Width:
                    ImGui.PopItemWidth();
                    break;
                case ScopeKind.Place:
                    ImGui.EndGroup();
                    ImGui.SetCursorPos(scope.After);
                    break;
            }
        }
    }

    static void Frame()
    {
        var room = new Vector2(3);
        ImGui.GetWindowDrawList().AddRect(ImGui.GetItemRectMin() - room, ImGui.GetItemRectMax() + room, ImGui.GetColorU32(ImGuiCol.Border), 3);
    }

    public readonly struct Scope : IDisposable
    {
        readonly DebugGui _gui;
        readonly int _depth;

        internal Scope(DebugGui gui, int depth)
        {
            _gui = gui;
            _depth = depth;
        }

        public void Dispose() => _gui?.Close(_depth);
    }
}
