/*
 * Tests a tab bar through clicks, indices and keys, and checks the active tab, the reported
 * changes and the order of the tabs. The shared bar uses words as keys; two tests build their own
 * bar.
 */
namespace Corvane.Client.Tests;

public sealed class TabBarTests : IDisposable
{
    readonly Stage _stage = new();
    readonly TabBar _bar = new() { With = [new Row { Gap = 8 }] };
    readonly List<object?> _changes = [];

    public TabBarTests()
    {
        foreach (string word in (string[])["Seeds", "Houses", "Pets", "Trees", "Roads"])
            _bar.AddTab(word, (LString)word);
        _bar.OnTabChange = tab => _changes.Add(tab?.key);
        _stage.Show(_bar);
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void ClickSelectsATabUnlessItIsDisabled()
    {
        _bar.SetActiveTab(0);
        _bar.GetTab(3).SetDisabled(true);
        _stage.App.Click(_bar.GetTab(2).Rect);
        _stage.App.Click(_bar.GetTab(3).Rect);

        Assert.Equal(["Seeds", "Pets"], _changes);
        Assert.Equal((2, 4), (_bar.ActiveTabIndex, _bar.GetLastNonDisableIndex()));
        Assert.Equal("Pets", Active());
        _bar.SetActiveTab((object)"Houses");
        Assert.Equal("Houses", Active());
        // Index -1 leaves no tab active and reports a null key.
        _bar.SetActiveTab(-1);
        Assert.Equal((null, ""), (_changes[^1], Active()));
    }

    [Fact]
    public void TabsOverlapLikeThoseOfFolders()
    {
        var bar = new TabBar { reorderTabsOnActivate = true, tabPrototype = () => new StateTab() };
        for (int i = 0; i < 5; i++)
            bar.AddTab(i, i);
        _stage.Show(bar).SetActiveTab(2);
        // The active tab 2 comes last among the children, and the tabs after it run backwards, so
        // 4 precedes 3. Their positions still follow the index.
        Assert.Equal("0 1 4 3 2", string.Join(' ', bar.Children.Select(tab => tab.Get<Tab>()!.key)));
        Assert.True(bar.GetTab(3).Rect.Position.X < bar.GetTab(4).Rect.Position.X);
    }

    [Fact]
    public void TabsThatAreChildrenFromTheStartHaveIndicesAsKeys()
    {
        var bar = _stage.Show(new TabBar { Children = [new TintTab(), new TintTab()] });
        // The cast to object makes 1 a key. A plain int would be taken as an index.
        bar.SetActiveTab((object)1);
        Assert.Equal((2, 1), (bar.Length, bar.ActiveTabIndex));
    }

    /// <summary>
    /// Lists the key of each active tab, so a second active tab would show up too.
    /// </summary>
    string Active() =>
        string.Join(' ', Enumerable.Range(0, _bar.Length).Select(_bar.GetTab).Where(tab => tab.state == UISimpleObject.State.active).Select(tab => tab.key));
}
