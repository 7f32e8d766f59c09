namespace Corvane.Gallery;

/// <summary>A page with UI: sections below each other, which can be scrolled.</summary>
/// <remarks>The list of pages finds each page by its attribute <c>[Template("Gallery/Group/Title")]</c>.
/// Pages that show the world don't need this base class. They create their own camera and objects.</remarks>
public abstract class Page : PaperPage
{
    readonly Panel _sections = new() { With = [new Column { Padding = 40, Gap = 40, Stretches = true }] };

    protected Page() => Area.Object.AddChild(new ScrollView
    {
        Vertical = true,
        With = [new TouchArea()],
        Content = _sections.Rect,
        Rect = { Anchor = Anchor.Fill, Margins = 0 },
    });

    /// <summary>Adds a section with a heading.</summary>
    protected void Add(string heading, params ReadOnlySpan<UIComponent> things)
    {
        var section = new Panel { With = [new Column { Gap = 16 }], Children = [Lettering.Plain(heading, 28, Palette.Mocha)] };
        foreach (var thing in things)
            section.Object.AddChild(thing);
        _sections.Object.AddChild(section);
    }

    /// <summary>Removes all sections.</summary>
    protected void Clear() => _sections.Object.DestroyChildren();

    /// <summary>Puts components side by side.</summary>
    protected static UIComponent Line(params ReadOnlySpan<UIComponent> things)
    {
        var line = new Panel { With = [new Row { Gap = 24, Align = new(0, .5f) }] };
        foreach (var thing in things)
            line.Object.AddChild(thing);
        return line;
    }
}
