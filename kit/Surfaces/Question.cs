namespace Corvane.Kit;

/// <summary>A popup with a text and a row of buttons for the possible answers. Its height depends on the text.</summary>
public sealed class Question
{
    const float Width = 800, TextWidth = 690, Top = 86, Gap = 56, Bottom = 54;
    const float ButtonHeight = 100, WidestButton = 400, Between = 30;

    readonly BlockButton[] _answers;

    /// <param name="answers">The buttons, from left to right. Inactive buttons take no space.</param>
    public Question(params BlockButton[] answers)
    {
        _answers = answers;
        foreach (var answer in answers)
            answer.FontSize = 38;
        Text.Align = new(.5f);
        Text.Rect.Anchor = Anchor.Top;
        Text.Rect.Position = new(0, -Top);
        Popup.Content.Object.AddChild(Text);
        Popup.Content.Object.AddChild(new Panel
        {
            With = [new Row { Gap = Between, Align = new(.5f) }],
            Rect = { Anchor = Anchor.Bottom, Size = new(Width - 60, ButtonHeight), Position = new(0, 28) },
            Children = [.. answers.Select(answer => answer.Object)],
        });
    }

    /// <summary>The popup. The caller adds it to the screen.</summary>
    public Popup Popup { get; } = new("", Width, 400);

    public Label Text { get; } = Lettering.Sentence("", 34);

    /// <summary>Adapts the popup to its text and to the active buttons. Call this after the text or a button has changed.</summary>
    public void Fit()
    {
        int count = _answers.Count(answer => answer.Object.Active);
        float width = MathF.Min(WidestButton, (TextWidth - (count - 1) * Between) / count);
        foreach (var answer in _answers)
            answer.Rect.Size = new(width, ButtonHeight);

        float height = Text.Measure(TextWidth).Y;
        Text.Rect.Size = new(TextWidth, height);
        Popup.Rect.Size = new(Width, Top + height + Gap + ButtonHeight + Bottom);
    }
}
