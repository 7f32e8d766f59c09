namespace Corvane.Gallery;

/// <summary>A page of flat things: sections below each other, which scroll. Register it with <c>[Template("Gallery/Group/Title")]</c>; the list at the left finds it by itself.</summary>
/// <remarks>Pages of the world need no such base: they build cameras and objects.</remarks>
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

    /// <summary>A heading and what it is about.</summary>
    protected void Add(string heading, params ReadOnlySpan<UIComponent> things)
    {
        var section = new Panel { With = [new Column { Gap = 16 }], Children = [Lettering.Plain(heading, 28, Palette.Mocha)] };
        foreach (var thing in things)
            section.Object.AddChild(thing);
        _sections.Object.AddChild(section);
    }

    /// <summary>Takes all sections away.</summary>
    protected void Clear() => _sections.Object.DestroyChildren();

    /// <summary>Side by side.</summary>
    protected static UIComponent Line(params ReadOnlySpan<UIComponent> things)
    {
        var line = new Panel { With = [new Row { Gap = 24, Align = new(0, .5f) }] };
        foreach (var thing in things)
            line.Object.AddChild(thing);
        return line;
    }
}
