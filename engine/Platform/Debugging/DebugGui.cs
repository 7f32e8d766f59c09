using ImGuiNET;

namespace Engine;

/// <summary>Draws the controls of a developer panel. Call the methods in every frame: they return what the developer has done since the last frame.</summary>
/// <remarks>
/// Groups end at the end of their <c>using</c>.
/// Only <see cref="Text"/> and <see cref="Button"/> support the colour tags of a <see cref="Label"/>, and a button has only one text colour.
/// </remarks>
public sealed class DebugGui
{
    readonly DebugScreen _screen;
    readonly DebugGroups _groups = new();
    readonly Dictionary<string, int> _uses = [];
    readonly RichText _rich = new();

    internal DebugGui(DebugScreen screen) => _screen = screen;

    public Scope Row()
    {
        _groups.BeginItem();
        ImGui.BeginGroup();
        return _groups.Open(DebugGroupKind.Row);
    }

    public Scope Group(string? title = null)
    {
        _groups.BeginItem();
        ImGui.BeginGroup();
        if (title != null)
            ImGui.TextDisabled(title);
        return _groups.Open(DebugGroupKind.Group);
    }

    /// <summary>Opens a group with scroll bars.</summary>
    /// <param name="height">The height of the group. 0 takes all remaining space, and a negative value leaves that much space below.</param>
    public Scope Scroll(float height)
    {
        _groups.BeginItem();
        ImGui.BeginChild(UniqueName("scroll"), new(0, height), border: true, ImGuiWindowFlags.HorizontalScrollbar);
        return _groups.Open(DebugGroupKind.Scroll);
    }

    public Scope Disabled(bool disabled = true)
    {
        ImGui.BeginDisabled(disabled);
        return _groups.Open(DebugGroupKind.Disabled);
    }

    /// <summary>Opens a group in which fields, sliders and drop-down lists have the given width.</summary>
    public Scope Width(float width)
    {
        ImGui.PushItemWidth(width);
        return _groups.Open(DebugGroupKind.Width);
    }

    /// <summary>Whether the developer has used any control since this was last set to false.</summary>
    public bool Changed { get; set; }

    public void Text(string text, Color? color = null)
    {
        _groups.BeginItem();
        _rich.Read(text, hasTags: true);
        // Text without tags is drawn with a single call.
        if (_rich.Styles.Length == 1)
        {
            Draw(_rich.Text, color);
            return;
        }
        ImGui.BeginGroup();
        ImGui.PushStyleVar(ImGuiStyleVar.ItemSpacing, Vector2.Zero);
        bool isNewLine = true;
        for (int i = 0; i < _rich.Styles.Length; i++)
        {
            var style = _rich.Styles[i];
            int end = i + 1 < _rich.Styles.Length ? _rich.Styles[i + 1].Start : _rich.Text.Length;
            DrawRun(_rich.Text[style.Start..end], Lighten(style.Color) ?? color, ref isNewLine);
        }
        ImGui.PopStyleVar();
        ImGui.EndGroup();
    }

    public void Space(float height = 8) => ImGui.Dummy(new(0, height));

    /// <summary>Draws text in a table column of the given width. Text that doesn't fit is cut off.</summary>
    public void Cell(string text, float width)
    {
        _groups.BeginItem();
        var corner = ImGui.GetCursorScreenPos();
        float height = ImGui.GetTextLineHeight();
        ImGui.PushClipRect(corner, corner + new Vector2(width, height), true);
        ImGui.GetWindowDrawList().AddText(corner, ImGui.GetColorU32(ImGuiCol.Text), text);
        ImGui.PopClipRect();
        ImGui.Dummy(new(width, height));
    }

    /// <summary>Draws a long list, but only those of its rows that are visible.</summary>
    /// <param name="count">The number of rows.</param>
    /// <param name="heights">The heights of the rows. Pass the same list each time, empty at first: this method fills it.</param>
    /// <param name="draw">Draws the row with the given index.</param>
    public void Rows(int count, List<float> heights, Action<int> draw)
    {
        for (int i = 0; i < count; i++)
        {
            float top = ImGui.GetCursorPosY(), seen = ImGui.GetScrollY();
            if (i < heights.Count && !App.Debug.DrawsAllRows && (top + heights[i] < seen || top > seen + ImGui.GetWindowHeight()))
            {
                Space(heights[i]);
                continue;
            }
            draw(i);
            float height = ImGui.GetCursorPosY() - top - ImGui.GetStyle().ItemSpacing.Y;
            if (i < heights.Count)
                heights[i] = height;
            else
                heights.Add(height);
        }
    }

    /// <summary>Scrolls the surrounding group so that whatever was drawn last is at its lower edge.</summary>
    public void ScrollHere() => ImGui.SetScrollHereY(1);

    /// <summary>Draws a coloured bar with text on the screen itself, behind all panels. The bar doesn't receive clicks.</summary>
    /// <param name="area">The position and size of the bar, measured from the top left of the screen.</param>
    /// <param name="color">The colour of the bar.</param>
    /// <param name="text">The text on the bar.</param>
    public void Bar(RectF area, Color color, string text = "")
    {
        var list = ImGui.GetBackgroundDrawList();
        list.AddRectFilled(area.Min, area.Max, ImGui.GetColorU32(Shade(color)));
        if (text != "")
            list.AddText(area.Min + new Vector2(4, (area.Height - ImGui.GetFontSize()) / 2), uint.MaxValue, text);
    }

    public void Picture(Sprite sprite, Vector2 size)
    {
        _groups.BeginItem();
        var uv = sprite.UV;
        ImGui.Image(_screen.TextureId(sprite.Texture), size, new(uv.X, 1 - uv.Top), new(uv.Right, 1 - uv.Y));
    }

    /// <summary>Draws a button. Returns true if it was clicked.</summary>
    /// <param name="text">The text on the button. A colour tag in it sets the text colour.</param>
    /// <param name="fill">The background colour, or null for the usual one.</param>
    /// <param name="size">The size of the button. 0 fits the text, and -1 fills the remaining space.</param>
    public bool Button(string text, Color? fill = null, Vector2 size = default)
    {
        _groups.BeginItem();
        _rich.Read(text, hasTags: true);
        Color? color = null;
        foreach (var style in _rich.Styles)
            color ??= Lighten(style.Color, .75f);
        if (color is { } tint)
            ImGui.PushStyleColor(ImGuiCol.Text, Shade(tint));
        if (fill is { } ground)
            ImGui.PushStyleColor(ImGuiCol.Button, Shade(ground));
        string label = _rich.Text.ToString();
        bool isClicked = ImGui.Button(UniqueName(label), size);
        _screen.NoteButton(label);
        ImGui.PopStyleColor((color != null ? 1 : 0) + (fill != null ? 1 : 0));
        return Report(isClicked);
    }

    public bool Toggle(string text, ref bool value)
    {
        _groups.BeginItem();
        bool isClicked = ImGui.Checkbox(UniqueName(text), ref value);
        _screen.NoteButton(text);
        return Report(isClicked);
    }

    /// <summary>Draws a switch for a property, which can't be passed by reference. After a click, passes the new value to <paramref name="set"/>.</summary>
    public void Toggle(string text, bool value, Action<bool> set)
    {
        if (Toggle(text, ref value))
            set(value);
    }

    public bool Slider(string text, ref float value, float min, float max)
    {
        _groups.BeginItem();
        return Report(ImGui.SliderFloat(UniqueName(text), ref value, min, max));
    }

    /// <summary>Draws a field for a whole number. Numbers that are too large for an int become the largest int.</summary>
    public bool Number(string text, ref int value)
    {
        // A step of 0 hides the buttons for counting up and down, which would leave no space for the number in narrow panels.
        const double step = 0;
        _groups.BeginItem();
        // Edited as a double, because an int would overflow when the developer types too many digits.
        double typed = value;
        bool isChanged = ImGui.InputDouble(UniqueName(text), ref typed, step, step, "%.0f");
        value = (int)Math.Clamp(typed, int.MinValue, int.MaxValue);
        return Report(isChanged);
    }

    public bool Field(string text, ref string value, bool multiline = false)
    {
        const int roomToType = 1024;
        _groups.BeginItem();
        string name = UniqueName(text);
        uint room = (uint)(value.Length * 4 + roomToType);
        return Report(multiline ? ImGui.InputTextMultiline(name, ref value, room, default) : ImGui.InputText(name, ref value, room));
    }

    /// <summary>Draws a drop-down list, or a grid of buttons if <paramref name="columns"/> is set. Returns true if the choice has changed.</summary>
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
        _groups.Open(DebugGroupKind.Panel);
    }

    /// <summary>Closes all groups that are still open, for example because the panel threw an exception.</summary>
    internal void End() => _groups.Close(0);

    void ChooseInList(string text, ref int index, IReadOnlyList<string> options)
    {
        _groups.BeginItem();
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
            _screen.NoteButton(options[i]);
            if (isChosen)
                ImGui.PopStyleColor();
        }
    }

    /// <summary>Draws text of one colour directly after the previous text. The text can contain line breaks.</summary>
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

    /// <summary>Lightens a text colour for light backgrounds, since the panels are dark. With a <paramref name="share"/> of 1, the result is white.</summary>
    static Color? Lighten(Color? tag, float share = .45f) => tag is { } color ? Color.Lerp(color, Color.White.Fade(color.A), share) : null;

    static Vector4 Shade(Color color) => new(color.R, color.G, color.B, color.A);

    bool Report(bool changed)
    {
        Changed |= changed;
        return changed;
    }

    /// <summary>Returns a unique name for a control. ImGui identifies controls by their text, which can occur several times in a list.</summary>
    string UniqueName(string text)
    {
        int use = _uses[text] = _uses.GetValueOrDefault(text) + 1;
        return $"{text}##{use}";
    }

    public readonly struct Scope : IDisposable
    {
        readonly DebugGroups _groups;
        readonly int _depth;

        internal Scope(DebugGroups groups, int depth)
        {
            _groups = groups;
            _depth = depth;
        }

        public void Dispose() => _groups?.Close(_depth);
    }
}
