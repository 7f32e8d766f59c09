namespace Corvane.Services;

/// <summary>Controls for the panels of the developers' console.</summary>
public static class CheatGUI
{
    const float DefaultLabelWidth = 100;

    /// <summary>Begins a row with a label. Everything that is drawn before the result is disposed appears beside the label.</summary>
    /// <param name="label">The label. It is cut off if it is too long.</param>
    /// <param name="width">The width of the label. 0 or less stands for the default width.</param>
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

    /// <summary>Draws a button that is green while its option is chosen. Returns true if it was clicked.</summary>
    public static bool ChoiceButton(this DebugGui gui, string text, bool isChosen) => gui.Button(text, isChosen ? Color.Hex(0x2C7A3A) : null);

    /// <summary>Draws a field for an amount, and returns the new value. Invalid input doesn't change the value, and negative numbers become 0.</summary>
    public static int IntField(this DebugGui gui, int value, float maxWidth)
    {
        using (gui.Width(maxWidth))
            gui.Number("", ref value);
        return Math.Max(0, value);
    }

    public static void Separator(this DebugGui gui) => gui.Space(10);

    /// <summary>Draws the heading of a component's panel.</summary>
    public static void Label(this DebugGui gui, IDebugWidget widget) => gui.Text($"{widget.GetType().Name}:", Color.Hex(0xFFD24A));
}
