namespace Corvane.Gui;

/// <summary>A row or column of tabs, one of which is selected. Declare tabs as children, or add them later: <c>_tabs.AddTab(page, page.caption)</c>.</summary>
public sealed class TabBar : UIObject
{
    const float Overlap = 20;

    List<Tab>? _tabs;
    Tab? _activeTab;

    /// <summary>Called with the selected tab, or with null if none is selected.</summary>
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

    public Tab? GetTab(object key) => Tabs.Find(tab => Equals(tab.key, key));

    public int GetTabIndex(Tab tab) => Tabs.IndexOf(tab);

    public void SetActiveTab(Tab tab) => SetActiveTab(GetTabIndex(tab), true);

    /// <summary>Selects the tab with this key. If the argument is an <c>int</c>, it is the index of the tab instead.</summary>
    public void SetActiveTab(object key) => SetActiveTab(Tabs.FindIndex(tab => Equals(tab.key, key)), true);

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

    /// <summary>Calls <see cref="OnTabChange"/> again with the selected tab.</summary>
    public void Refresh() => OnTabChange?.Invoke(_activeTab);

    /// <summary>Sets <see cref="ActiveTabIndex"/> to -1, but doesn't deselect the tab.</summary>
    public void Setup() => ActiveTabIndex = -1;

    protected override void OnCreate() => _ = Tabs;

    /// <summary>All tabs. Those that were children from the start have their index as key.</summary>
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

    /// <summary>Changes the drawing order. The selected tab is in front, and on both sides of it, each tab covers the next one.</summary>
    void Reorder(int active)
    {
        for (int i = Tabs.Count - 1; i > active; i--)
            Tabs[i].Object.SiblingIndex = -1;
        for (int i = active; i >= 0; i--)
            Tabs[i].Object.SiblingIndex = 0;
        Tabs[active].Object.SiblingIndex = -1;
    }
}
