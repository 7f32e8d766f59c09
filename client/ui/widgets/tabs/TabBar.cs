namespace Corvane.Gui;

/// <summary>A row or column of tabs, one of which is selected. Declare tabs as children, or add them later: <c>_tabs.AddTab(page, page.caption)</c>.</summary>
/// <remarks>Tabs have keys, often the pages that they open. To find one by an <c>int</c> key, convert it to <c>object</c>: an <c>int</c> is an index.</remarks>
public sealed class TabBar : UIObject
{
    const float Overlap = 20;

    /// <summary>Null until the declared tabs are registered. <see cref="Tabs"/> registers them if necessary.</summary>
    List<Tab>? _tabs;
    Tab? _activeTab;

    /// <summary>Called with the selected tab, even if it was already selected, or with null if none is selected.</summary>
    public Action<Tab?>? OnTabChange { get; set; }

    /// <summary>Creates the tabs that <see cref="AddTab"/> adds.</summary>
    public Func<Tab> tabPrototype { get; set; } = () => new TintTab();

    /// <summary>Whether tabs overlap, with the selected one in front. Don't add a layout group then, because it would move them at each selection.</summary>
    public bool reorderTabsOnActivate { get; init; }

    public int ActiveTabIndex { get; private set; } = -1;
    public int Length => _tabs?.Count ?? 0;

    public int GetLastNonDisableIndex() => Math.Max(0, Tabs.FindLastIndex(tab => tab.state != UISimpleObject.State.disabled));

    public Tab AddTab(object key, LString text, Sprite? icon = null)
    {
        var tab = tabPrototype();
        tab.SetData(text, icon);
        AddExistingTab(key, tab);
        return tab;
    }

    public void AddExistingTab(object key, Tab tab)
    {
        Tabs.Add(tab);
        tab.SetOwner(this, key);
        if (tab.Object.Parent != Object)
            Object.AddChild(tab);
        tab.Object.Active = true;
        if (reorderTabsOnActivate)
            PlaceOverlapping(tab);
    }

    public void Clear()
    {
        foreach (var tab in Tabs)
            tab.DestroyObject();
        Tabs.Clear();
        (_activeTab, ActiveTabIndex) = (null, -1);
    }

    public Tab GetTab(int index) => Tabs[index];

    /// <summary>Returns the tab with this key, or null.</summary>
    public Tab? GetTab(object key) => Tabs.Find(tab => Equals(tab.key, key));
    public int GetTabIndex(Tab tab) => Tabs.IndexOf(tab);

    public void SetActiveTab(Tab tab) => SetActiveTab(GetTabIndex(tab));

    /// <summary>Selects the tab with this key, or none if the key is unknown.</summary>
    public void SetActiveTab(object key) => SetActiveTab(Tabs.FindIndex(tab => Equals(tab.key, key)));

    /// <summary>Selects the tab at this index, or none if the index is negative.</summary>
    public void SetActiveTab(int index, bool dispatchEvent = true)
    {
        var next = index < 0 ? null : Tabs[index];
        _activeTab?.SetActive(false);
        ActiveTabIndex = index;
        _activeTab = next;
        next?.SetActive(true);
        if (reorderTabsOnActivate && next != null)
            BringToFront(index);
        if (dispatchEvent)
            Refresh();
    }

    /// <summary>Calls <see cref="OnTabChange"/> again with the selected tab.</summary>
    public void Refresh() => OnTabChange?.Invoke(_activeTab);

    /// <summary>Sets only <see cref="ActiveTabIndex"/> to -1. The selected tab still looks selected, so the caller must select a tab afterwards.</summary>
    public void Setup() => ActiveTabIndex = -1;

    // Until a declared tab is registered, it ignores clicks.
    protected override void OnCreate() => _tabs ??= RegisterChildren();

    /// <summary>All tabs, the declared ones first. Registers these if a screen needs the tabs before <see cref="OnCreate"/>, in its constructor.</summary>
    List<Tab> Tabs => _tabs ??= RegisterChildren();

    /// <summary>Gives the tabs that were declared as children their index as key, and returns them.</summary>
    List<Tab> RegisterChildren()
    {
        List<Tab> tabs = [.. Children.Select(child => child.Get<Tab>()).OfType<Tab>()];
        for (int i = 0; i < tabs.Count; i++)
            tabs[i].SetOwner(this, i);
        return tabs;
    }

    void PlaceOverlapping(Tab tab)
    {
        tab.Rect.Anchor = Anchor.BottomLeft;
        tab.Rect.Position = new(GetTabIndex(tab) * (tab.Rect.Size.X - Overlap), 0);
    }

    /// <summary>Draws a tab in front of all others. On both sides of it, each tab covers the one that is further away.</summary>
    void BringToFront(int selected)
    {
        for (int i = selected - 1; i >= 0; i--)
            Tabs[i].Object.SiblingIndex = 0;
        for (int i = Tabs.Count - 1; i >= selected; i--)
            Tabs[i].Object.SiblingIndex = -1;
    }
}
