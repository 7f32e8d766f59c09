namespace Corvane.Kit;

/// <summary>A popup with a few sentences and the possible answers below them. It is as high as its text takes.</summary>
public sealed class Question
{
    const float Width = 800, TextWidth = 690, Top = 86, Gap = 56, Bottom = 54;
    const float ButtonHeight = 100, WidestButton = 400, Between = 30;

    readonly BlockButton[] _answers;

    /// <param name="answers">From left to right. Hidden ones take no room.</param>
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

    /// <summary>Goes into the tree of the screen.</summary>
    public Popup Popup { get; } = new("", Width, 400);

    public Label Text { get; } = Lettering.Sentence("", 34);

    /// <summary>Call it when the text has changed, or which answers there are.</summary>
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
