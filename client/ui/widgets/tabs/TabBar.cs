namespace Corvane.Gui;

/// <summary>A row or column of tabs, one of which is selected. Declare tabs as children, or add them later: <c>_tabs.AddTab(page, page.caption)</c>.</summary>
/// <remarks>A tab's key is often its page. Declared tabs have their index as key. To find a tab by an <c>int</c> key, cast that to <c>object</c>.</remarks>
public sealed class TabBar : UIObject
{
    /// <summary>How far tabs overlap with <see cref="reorderTabsOnActivate"/>, in UI units.</summary>
    const float Overlap = 20;

    Tab? _activeTab;

    /// <summary>Called with the selected tab, even if it was already selected, or with null if none is selected.</summary>
    public Action<Tab?>? OnTabChange { get; set; }

    /// <summary>Creates the tabs that <see cref="AddTab"/> adds.</summary>
    public Func<Tab> tabPrototype { get; set; } = () => new TintTab();

    /// <summary>Whether tabs overlap, with the selected one in front. Don't add a layout group then, because it would move them at each selection.</summary>
    public bool reorderTabsOnActivate { get; init; }

    /// <summary>The index of the selected tab, or -1.</summary>
    public int ActiveTabIndex { get; private set; } = -1;
    public int Length => Tabs.Count;

    /// <summary>All tabs, the declared ones first. The first use registers these: in <see cref="OnCreate"/>, or earlier if a screen needs its tabs.</summary>
    List<Tab> Tabs => field ??= RegisterChildren();

    /// <summary>Returns the index of the last tab that isn't disabled, or 0 if all are disabled.</summary>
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
            tab.In(Anchor.BottomLeft, new(GetTabIndex(tab) * (tab.Rect.Size.X - Overlap), 0, 0, 0));
    }

    /// <summary>Removes all tabs without calling <see cref="OnTabChange"/>.</summary>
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
    protected override void OnCreate() => _ = Tabs;

    List<Tab> RegisterChildren()
    {
        List<Tab> tabs = [.. Children.Select(child => child.Get<Tab>()).OfType<Tab>()];
        for (int i = 0; i < tabs.Count; i++)
            tabs[i].SetOwner(this, i);
        return tabs;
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
