namespace Corvane.Gallery;

/// <summary>A card that presents one class: what it does, an example, and controls to try it out.</summary>
sealed class Exhibit : UIComponent
{
    /// <summary>The width of a row of cards, and the gap between two cards.</summary>
    const float RowWidth = 1840, Gap = 24;

    const float Padding = 16;

    /// <summary>The number of cards that fill a row. Fewer cards leave space at the end, instead of becoming wider.</summary>
    const int UsualCount = 4;

    /// <param name="name">The name of the class.</param>
    /// <param name="purpose">What the class does, in one sentence.</param>
    /// <param name="view">The example.</param>
    /// <param name="controls">Buttons and sliders, from left to right.</param>
    public Exhibit(string name, string purpose, UIComponent view, params ReadOnlySpan<UIComponent> controls)
    {
        var title = Lettering.Plain(name, 27);
        title.MinFontSize = 16;
        title.Align = new(0, .5f);
        title.Rect.PreferredHeight = 34;
        var text = Lettering.Sentence(purpose, 21, Palette.Mocha);
        // The text fills the remaining height, so that the controls are at the bottom of every card.
        text.Rect.Grow = 1;
        With =
        [
            new ShapeImage { Shape = new BlockShape(Palette.Card, 26, 7) },
            new Column { Gap = 8, Padding = new(Padding, Padding, Padding, Padding + 7), Stretches = true }
        ];
        Children = [view, title, text];
        if (controls.Length == 0)
            return;
        var row = new Panel { With = [new Row { Gap = 10, Align = new(0, .5f) }], Rect = { PreferredHeight = 60 } };
        foreach (var control in controls)
        {
            control.Rect.Grow = 1;
            row.Object.AddChild(control);
        }
        Object.AddChild(row);
    }

    /// <summary>Puts cards side by side. All get the height of the highest one.</summary>
    public static UIComponent Row(params ReadOnlySpan<Exhibit> exhibits)
    {
        int count = Math.Max(exhibits.Length, UsualCount);
        var row = new Panel { With = [new Row { Gap = Gap, Stretches = true }] };
        foreach (var exhibit in exhibits)
        {
            exhibit.Rect.PreferredWidth = (RowWidth - (count - 1) * Gap) / count;
            row.Object.AddChild(exhibit);
        }
        return row;
    }

    public static BlockButton Button(string text, Action clicked) =>
        new(Tone.Milk, text, 18) { FontSize = 22, Clicked = clicked, Rect = { Size = new(90, 56) } };
}
