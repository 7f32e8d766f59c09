namespace Engine;

/// <summary>Draws the caret and the selection of an input field, and a line below text that an input method is composing.</summary>
internal sealed class Caret(InputField field) : Graphic
{
    const float Width = 2.5f;

    protected override void BuildMesh(UIMesh mesh)
    {
        if (!field.IsFocused || field.Label.Alive() is not { } label)
            return;
        var editor = field.Editor;
        float height = label.FontSize * 1.15f;
        if (editor.Composing.Length > 0)
            AddLines(mesh, label, editor.Caret, editor.Caret + editor.Composing.Length, -height / 2, 2, Color);
        else if (editor.SelectionStart != editor.SelectionEnd)
            AddLines(mesh, label, editor.SelectionStart, editor.SelectionEnd, -height / 2, height, Color.Fade(.25f));
        if (field.CaretIsOn)
        {
            var at = label.CaretAt(editor.ShownCaret);
            mesh.AddQuad(new(at.X - Width / 2, at.Y - height / 2, Width, height), default, Color);
        }
    }

    /// <summary>Adds a rectangle for each line of text between two character indices.</summary>
    static void AddLines(UIMesh mesh, Label label, int start, int end, float bottom, float height, Color color)
    {
        var from = label.CaretAt(start);
        var last = from;
        for (int i = start + 1; i <= end; i++)
        {
            var at = label.CaretAt(i);
            if (at.Y != last.Y)
            {
                mesh.AddQuad(new(from.X, from.Y + bottom, last.X - from.X, height), default, color);
                from = at;
            }
            last = at;
        }
        mesh.AddQuad(new(from.X, from.Y + bottom, last.X - from.X, height), default, color);
    }
}
