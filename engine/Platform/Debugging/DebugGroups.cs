using System.Runtime.InteropServices;
using ImGuiNET;

namespace Engine;

enum DebugGroupKind { Panel, Row, Group, Scroll, Disabled, Width }

/// <summary>The open groups of a developer panel, the innermost last. Decides where the next control goes.</summary>
sealed class DebugGroups
{
    struct OpenGroup
    {
        public DebugGroupKind Kind;

        /// <summary>Whether the group already contains a control. In a row, the next control is then placed beside the last one.</summary>
        public bool HasContent;
    }

    readonly List<OpenGroup> _open = [];

    /// <summary>Prepares the position of the next control: in a row, beside the last one. Must be called before each control.</summary>
    public void BeginItem()
    {
        ref var group = ref InnermostContainer();
        if (group is { Kind: DebugGroupKind.Row, HasContent: true })
            ImGui.SameLine();
        group.HasContent = true;
    }

    public DebugGui.Scope Open(DebugGroupKind kind)
    {
        _open.Add(new() { Kind = kind });
        return new(this, _open.Count - 1);
    }

    /// <summary>Closes groups, the innermost first, until only <paramref name="depth"/> of them are open.</summary>
    public void Close(int depth)
    {
        while (_open.Count > depth)
        {
            var group = _open[^1];
            _open.RemoveAt(_open.Count - 1);
            switch (group.Kind)
            {
                case DebugGroupKind.Row:
                    ImGui.EndGroup();
                    break;
                case DebugGroupKind.Group:
                    ImGui.EndGroup();
                    Frame();
                    break;
                case DebugGroupKind.Scroll:
                    ImGui.EndChild();
                    break;
                case DebugGroupKind.Disabled:
                    ImGui.EndDisabled();
                    break;
                case DebugGroupKind.Width:
                    ImGui.PopItemWidth();
                    break;
            }
        }
    }

    /// <summary>Returns the innermost group that affects positions. Skips groups that only disable their controls or set their width.</summary>
    ref OpenGroup InnermostContainer()
    {
        var groups = CollectionsMarshal.AsSpan(_open);
        int last = groups.Length - 1;
        while (groups[last].Kind is DebugGroupKind.Disabled or DebugGroupKind.Width)
            last--;
        return ref groups[last];
    }

    static void Frame()
    {
        var room = new Vector2(3);
        ImGui.GetWindowDrawList().AddRect(ImGui.GetItemRectMin() - room, ImGui.GetItemRectMax() + room, ImGui.GetColorU32(ImGuiCol.Border), 3);
    }
}
