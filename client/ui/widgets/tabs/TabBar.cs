namespace Corvane.Gui;

/// <summary>Tabs of which one is chosen. They stand below it from the start, or are added for each page: <c>_tabs.AddTab(page, page.caption)</c>.</summary>
public sealed class TabBar : UIObject
{
    const float Overlap = 20;

    List<Tab>? _tabs;
    Tab? _activeTab;

    /// <summary>Gets the tab that was chosen; null for none.</summary>
    public Action<Tab?>? OnTabChange { get; set; }

    /// <summary>Makes added tabs.</summary>
    public Func<Tab> tabPrototype { get; set; } = () => new TintTab();

    /// <summary>Tabs overlap like those of folders, the chosen one on top. A layout group can't do that: it would follow the new order.</summary>
    public bool reorderTabsOnActivate { get; init; }

    public int ActiveTabIndex { get; private set; } = -1;

    public int Length => _tabs?.Count ?? 0;

    /// <summary>0 when all are disabled.</summary>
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

    /// <summary>Takes all tabs away.</summary>
    public void Clear()
    {
        foreach (var tab in Tabs)
            tab.DestroyObject();
        Tabs.Clear();
        (_activeTab, ActiveTabIndex) = (null, -1);
    }

    public Tab GetTab(int index) => Tabs[index];

    /// <summary>Null when no tab has the key.</summary>
    public Tab? GetTab(object key) => Tabs.Find(tab => Equals(tab.key, key));

    /// <summary>-1 for a tab of another bar.</summary>
    public int GetTabIndex(Tab tab) => Tabs.IndexOf(tab);

    public void SetActiveTab(Tab tab) => SetActiveTab(GetTabIndex(tab), true);

    /// <summary>The tab with that key. A number is the place of a tab instead.</summary>
    public void SetActiveTab(object key) => SetActiveTab(Tabs.FindIndex(tab => Equals(tab.key, key)), true);

    /// <param name="index">-1 for none.</param>
    /// <param name="dispatchEvent">Whether <see cref="OnTabChange"/> is called.</param>
    public void SetActiveTab(int index, bool dispatchEvent = true)
    {
        var next = index < 0 ? null : Tabs[index];
        _activeTab?.SetActive(false);
        ActiveTabIndex = index;
        _activeTab = next;
        next?.SetActive(true);
        if (reorderTabsOnActivate && next != null)
            Reorder(index);
        if (dispatchEvent)
            Refresh();
    }

    /// <summary>Tells again which tab is chosen.</summary>
    public void Refresh() => OnTabChange?.Invoke(_activeTab);

    /// <summary>Forgets which one was chosen; it keeps its look.</summary>
    public void Setup() => ActiveTabIndex = -1;

    protected override void OnCreate() => _ = Tabs;

    /// <summary>Those that stand below the bar from the start have their places as keys.</summary>
    List<Tab> Tabs
    {
        get
        {
            if (_tabs != null)
                return _tabs;
            _tabs = [];
            foreach (var child in Children)
                if (child.Get<Tab>() is { } tab)
                {
                    tab.SetOwner(this, _tabs.Count);
                    _tabs.Add(tab);
                }
            return _tabs;
        }
    }

    void PlaceOverlapping(Tab tab)
    {
        tab.Rect.Anchor = Anchor.BottomLeft;
        tab.Rect.Position = new(GetTabIndex(tab) * (tab.Rect.Size.X - Overlap), 0);
    }

    /// <summary>The chosen tab lies in front. On both sides of it, each tab covers the one farther away.</summary>
    void Reorder(int active)
    {
        for (int i = Tabs.Count - 1; i > active; i--)
            Tabs[i].Object.SiblingIndex = -1;
        for (int i = active; i >= 0; i--)
            Tabs[i].Object.SiblingIndex = 0;
        Tabs[active].Object.SiblingIndex = -1;
    }
}
