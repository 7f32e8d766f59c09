using System.Runtime.InteropServices;
using ImGuiNET;

namespace Engine;

enum DebugGroupKind { Panel, Row, Group, Scroll, Disabled, Width }

/// <summary>The groups of a panel that are open, each inside the one before, and where the next control goes.</summary>
sealed class DebugGroups
{
    struct OpenGroup
    {
        public DebugGroupKind Kind;

        /// <summary>The next thing in a row goes beside this one.</summary>
        public bool HasContent;
    }

    readonly List<OpenGroup> _open = [];

    /// <summary>To be called before each control. In a row, it goes beside the last thing.</summary>
    public void BeginItem()
    {
        ref var place = ref InnermostPlace();
        if (place is { Kind: DebugGroupKind.Row, HasContent: true })
            ImGui.SameLine();
        place.HasContent = true;
    }

    public DebugGui.Scope Open(DebugGroupKind kind)
    {
        _open.Add(new() { Kind = kind });
        return new(this, _open.Count - 1);
    }

    /// <summary>Ends all groups but the outer ones, as many as <paramref name="depth"/> says.</summary>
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

    /// <summary>Leaves out what only changes the look of the controls inside.</summary>
    ref OpenGroup InnermostPlace()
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
