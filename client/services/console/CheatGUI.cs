namespace Corvane.Services;

/// <summary>What panels of the developers' console are often made of.</summary>
public static class CheatGUI
{
    const float DefaultLabelWidth = 100;

    /// <summary>Begins a row with a label. What follows stands beside it until the result is disposed.</summary>
    /// <param name="gui">Where it is drawn.</param>
    /// <param name="label">Cut where the width ends.</param>
    /// <param name="width">0 or less is the usual one.</param>
    public static DebugGui.Scope BeginHorizontalWithLabel(this DebugGui gui, string label, float width = 0)
    {
        var row = gui.Row();
        gui.Cell(label, width > 0 ? width : DefaultLabelWidth);
        return row;
    }

    public static void DualLabel(this DebugGui gui, string label, string value, float labelWidth = 0)
    {
        using (gui.BeginHorizontalWithLabel(label, labelWidth))
            gui.Text(value);
    }

    /// <summary>An amount. What isn't a number leaves the old one.</summary>
    public static int IntField(this DebugGui gui, int value, float maxWidth)
    {
        using (gui.Width(maxWidth))
            gui.Number("", ref value);
        return Math.Max(0, value);
    }

    public static void Separator(this DebugGui gui) => gui.Space(10);

    /// <summary>The heading of a panel.</summary>
    public static void Label(this DebugGui gui, IDebugWidget widget) => gui.Text($"{widget.GetType().Name}:", Color.Hex(0xFFD24A));
}
