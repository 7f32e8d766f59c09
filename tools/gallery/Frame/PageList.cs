namespace Corvane.Gallery;

/// <summary>The list of all pages, divided into groups.</summary>
sealed class PageList : UIComponent
{
    readonly List<PageLink> _links = [];
    readonly Dictionary<string, Label> _groups = [];

    public PageList() => With = [new Column { Gap = 2, Stretches = true, FitsHeight = true }];

    public Action<string>? Chosen { get; set; }

    /// <summary>Adds pages to the list.</summary>
    /// <param name="pages">The names of the pages in alphabetical order, such as <c>Gallery/Text/Fonts</c>.</param>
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

    /// <summary>Shows only pages whose name or group contains a text.</summary>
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

    /// <summary>Returns the page with this name, otherwise the first page whose name or group contains it, otherwise the first page of the list.</summary>
    public string? Find(string name) =>
        (_links.Find(link => link.Page.EndsWith("/" + name, StringComparison.OrdinalIgnoreCase))
            ?? _links.Find(link => link.Page.Contains(name, StringComparison.OrdinalIgnoreCase))
            ?? _links.FirstOrDefault())?.Page;

    /// <summary>The first page that the search has found, or null if there is none.</summary>
    public string? FirstShown => _links.Find(link => link.Object.Active)?.Page;

    public UIRect? Link(string page) => _links.Find(link => link.Page == page)?.Rect;

    /// <summary>Returns the page before or after another one, among those that the search has found.</summary>
    /// <param name="step">1 for the next page, -1 for the previous one.</param>
    public string Beside(string page, int step)
    {
        var shown = _links.FindAll(link => link.Object.Active);
        int index = shown.FindIndex(link => link.Page == page) + step;
        return shown.Count == 0 ? page : shown[Math.Clamp(index, 0, shown.Count - 1)].Page;
    }
}
