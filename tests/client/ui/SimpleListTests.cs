/*
 * Tests lists that show data through reusable elements, mostly a small Word that keeps the text it
 * was given. The tests put a list on a stage, set data once or several times, and compare the
 * active elements with the data. They cover reuse and hiding, clicks and selection, slow loading,
 * fixed elements and separators.
 */
namespace Corvane.Client.Tests;

public sealed class SimpleListTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void ElementsAreCreatedOnceAndHiddenWhenUnused()
    {
        int made = 0;
        var list = _stage.Show(new SimpleList { prefab = Make, With = [new Row()] });
        SceneObject Make()
        {
            made++;
            return new Word();
        }

        // Five elements are made for the first data. Two and then four of them are reused, so the
        // count stays at five and the fifth remains as an inactive child.
        list.SetData(["a", "b", "c", "d", "e"]);
        list.SetData(["f", "g"]);
        list.SetData(["h", "i", "j", "k"]);

        Assert.Equal((5, 4, "h i j k"), (made, list.itemsCount, Shown(list)));
        Assert.Equal([true, true, true, true, false], list.Children.Select(element => element.Active));
        Assert.Equal("Word #4", list.Children[4].Name);
        list.SetData<string>(null);
        Assert.Equal("", Shown(list));
    }

    [Fact]
    public void ClickInsideAnElementReturnsItsIndex()
    {
        var clicks = new List<string>();
        var list = _stage.Show(new SimpleSelectableList { prefab = () => new Word(), With = [new Row { Gap = 10 }] });
        list.selectionChanged += index => clicks.Add($"chosen {index}");
        list.OnClickItem = index => clicks.Add($"clicked {index}");
        list.SetData(["a", "b", "c", "d"]);

        // The click hits the image inside the third element, not the element itself, and still has
        // to yield index 2. The selection is reported before the click.
        _stage.App.Click(list.GetElement(2)!.Object.Children[0]);
        Assert.Equal(["chosen 2", "clicked 2"], clicks);
        Assert.Equal("c", Chosen(list));

        // The selection stays at the same index when the data changes.
        list.SetData(["x", "y", "z"]);
        Assert.Equal("z", Chosen(list));
        // Index -1 clears the selection. This raises selectionChanged but not OnClickItem, so the
        // last entry is "chosen -1".
        list.SetSelected(-1);
        Assert.Equal(("", "chosen -1"), (Chosen(list), clicks[^1]));
    }

    [Fact]
    public void WithoutAHandlerElementsLetClicksThrough()
    {
        int clicks = 0;
        var list = _stage.Show(new SimpleList { prefab = () => new Word(), With = [new Row()] });
        list.SetData(["a"]);
        list.OnClickItem = _ => clicks++;
        list.OnClickItem = null;

        _stage.App.Click(list.GetElement(0)!);
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void SlowElementsReplaceTheOldOnesWhenAllAreReady()
    {
        var loads = new List<TaskCompletionSource>();
        var list = _stage.Show(new SimpleList { prefab = () => new Word { Loading = () => loads[^1].Task } });
        list.SetData([1, 2, 3, 4, 5]);

        // All three words wait for this one task, because Loading reads the last source when it is
        // called. Until it completes, the five old elements still count.
        loads.Add(new());
        var shown = list.SetDataAsync(["a", "b", "c"]);
        _stage.App.Frames();
        Assert.Equal(5, list.itemsCount);
        loads[0].SetResult();
        _stage.App.Await(shown);
        Assert.Equal("a b c", Shown(list));
    }

    [Fact]
    public void FixedLengthListFillsItsExistingElements()
    {
        var list = _stage.Show(new FixedLengthList { Children = [new Word(), new Word()] });
        // The list has no prefab to grow with, so "c" gets no element and is dropped.
        list.SetData(["a", "b", "c"]);
        Assert.Equal((2, "a b"), (list.Children.Count, Shown(list)));
        list.SetData(["d"]);
        Assert.Equal("d", Shown(list));
    }

    [Fact]
    public void SeparatorsAreBetweenElements()
    {
        var list = new SimpleList<Word, string>(() => new Word(), () => new SceneObject("|"));
        _stage.Show(list.container);
        // A separator has no Word, so its name "|" appears in the result.
        string Order() => string.Join(' ', list.container.Children.Where(child => child.Active).Select(child => child.Get<Word>()?.Text ?? child.Name));

        list.SetData(["a", "b", "c"]);
        Assert.Equal("a | b | c", Order());
        list.SetData(["d"]);
        Assert.Equal("d", Order());
        list.SetData(["e", "f"]);
        Assert.Equal("e | f", Order());
        Assert.Equal(1, list.FindIndex(word => word.Text == "f"));
        // Word never clears its text, so a hidden third element could still hold "c". Find must
        // not return it.
        Assert.Null(list.Find(word => word.Text == "c"));
    }

    static string Shown(SimpleList list) => string.Join(' ', list.Elements<Word>().Select(word => word.Text));

    static string Chosen(SimpleList list) => string.Join(' ', list.Elements<Word>().Where(word => word.IsSelected).Select(word => word.Text));

    sealed class Word : UIComponent, IDataView<string>, IDataView<int>, IDataViewAsync<string>, ISelectableListElement
    {
        public Word()
        {
            Rect.Size = new(80, 60);
            Children = [new Image { Rect = { Size = new(60, 40) } }];
        }

        public string Text { get; private set; } = "";
        public bool IsSelected { get; private set; }
        public Func<Task> Loading { get; init; } = () => Task.CompletedTask;

        public void SetData(string data) => Text = data;

        public void SetData(int data) => Text = $"{data}";

        public void SetSelected(bool selected) => IsSelected = selected;

        /// <summary>
        /// Explicit, because it differs from the other SetData for strings only in its return type.
        /// SetDataAsync waits for the task returned here.
        /// </summary>
        Task IDataViewAsync<string>.SetData(string data)
        {
            Text = data;
            return Loading();
        }
    }
}
