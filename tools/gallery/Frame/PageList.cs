namespace Corvane.Gallery;

/// <summary>All pages by their groups.</summary>
sealed class PageList : UIComponent
{
    readonly List<PageLink> _links = [];
    readonly Dictionary<string, Label> _groups = [];

    public PageList() => With = [new Column { Gap = 2, Stretches = true, FitsHeight = true }];

    public Action<string>? Chosen { get; set; }

    /// <param name="pages">Names such as <c>Gallery/Text/Fonts</c>, in order.</param>
    public void Show(IEnumerable<string> pages)
    {
        foreach (string page in pages)
        {
            string[] parts = page.Split('/');
            string group = parts[1];
            if (!_groups.ContainsKey(group))
            {
                _groups[group] = Object.AddChild(Lettering.Plain(group, 18, Palette.Mocha));
                _groups[group].Align = new(0, 0);
                _groups[group].Rect.PreferredHeight = 32;
            }
            _links.Add(Object.AddChild(new PageLink(page, group, parts[^1]) { Clicked = () => Chosen?.Invoke(page) }));
        }
    }

    /// <summary>Leaves those whose name or group holds the text.</summary>
    public void Filter(string text)
    {
        foreach (var link in _links)
            link.Object.Active = link.Page.Contains(text.Trim(), StringComparison.OrdinalIgnoreCase);
        foreach (var (group, heading) in _groups)
            heading.Object.Active = _links.Exists(link => link.Group == group && link.Object.Active);
    }

    public void Mark(string page)
    {
        foreach (var link in _links)
            link.IsChosen = link.Page == page;
    }

    /// <summary>The page of that name, else one whose name holds the text, else the first.</summary>
    public string? Find(string name) =>
        (_links.Find(link => link.Page.EndsWith("/" + name, StringComparison.OrdinalIgnoreCase))
            ?? _links.Find(link => link.Page.Contains(name, StringComparison.OrdinalIgnoreCase))
            ?? _links.FirstOrDefault())?.Page;

    /// <summary>Null when the search left none.</summary>
    public string? FirstShown => _links.Find(link => link.Object.Active)?.Page;

    public UIRect? Link(string page) => _links.Find(link => link.Page == page)?.Rect;

    /// <summary>The next or previous one that the search left.</summary>
    public string Beside(string page, int step)
    {
        var shown = _links.FindAll(link => link.Object.Active);
        int index = shown.FindIndex(link => link.Page == page) + step;
        return shown.Count == 0 ? page : shown[Math.Clamp(index, 0, shown.Count - 1)].Page;
    }
}
