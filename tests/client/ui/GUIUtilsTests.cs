namespace Corvane.Client.Tests;

public sealed class GUIUtilsTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void SwipeFindsAllElementsThatItCrosses()
    {
        var row = _stage.Show(new Panel { With = [new Row { Gap = 20 }], Children = [Named("a"), Named("b"), Named("c"), Named("d")] });
        Vector2 At(int child) => row.Children[child].Rect.ScreenAt(.5f, .5f);
        string Crossed(Vector2 from, Vector2 to) => string.Join(' ', GUIUtils.GetElementsInSegment<Box>(from, to, 10).Select(box => box.Object.Name));

        Assert.Equal("a b c d", Crossed(At(0), At(3)));
        Assert.Equal("c b", Crossed(At(2), At(1)));
        // This swipe is shorter than the distance between two checked points, so only its end is checked.
        Assert.Equal("b", Crossed(At(1) - new Vector2(0, 40), At(1)));
        Assert.Equal("", Crossed(new(5, 5), new(5, 9000)));

        var inner = row.Children[0].Children[0];
        Assert.Equal(inner, GUIUtils.GetUnderMouseElement(At(0)));
        Assert.Equal("a", GUIUtils.GetUnderMouseElement<Box>(At(0))!.Object.Name);
        Assert.False(GUIUtils.IsUnderGameObject(row.Object, At(0)));
    }

    /// <summary>The list has ten cards, which are 100 UI units wide. Three of them are visible at a time.</summary>
    /// <param name="card">The index of the card to which the list scrolls.</param>
    /// <param name="edge">The expected offset of the list when it has scrolled the card to the list's left edge, or as far as possible.</param>
    /// <param name="middle">The expected offset of the list when it has scrolled the card to the list's centre, or as far as possible.</param>
    [Theory]
    [InlineData(5, 500, 400)]
    [InlineData(0, 0, 0)]
    [InlineData(9, 700, 700)]
    public void ListScrollsToACard(int card, float edge, float middle)
    {
        var row = new Panel { With = [new Row()], Children = [.. Enumerable.Range(0, 10).Select(_ => new Panel { Rect = { Size = new(100) } }.Object)] };
        var scroll = _stage.Show(new ScrollView { Horizontal = true, Content = row.Rect, Rect = { Size = new(300, 100) } });
        var item = row.Children[card].Rect;
        float Offset()
        {
            _stage.App.Frames();
            return scroll.Rect.Local.X - row.Rect.In(scroll.Rect).X;
        }

        GUIUtils.ScrollTo(scroll, item);
        Assert.Equal(edge, Offset(), .01f);
        GUIUtils.CenterScrollOn(scroll, item);
        Assert.Equal(middle, Offset(), .01f);
        GUIUtils.DoScrollTo(scroll, item, .2f);
        _stage.App.Advance(.5f);
        Assert.Equal(edge, Offset(), .01f);

        // All cards are visible, so there is nothing to scroll.
        scroll.Rect.Size = new(1000, 100);
        GUIUtils.ScrollTo(scroll, item);
        Assert.Equal(0, Offset(), .01f);
    }

    static SceneObject Named(string name) => new Box { Object = { Name = name } };

    sealed class Box : UIComponent
    {
        public Box()
        {
            Rect.Size = new(100);
            Children = [new Image { Rect = { Size = new(100) } }];
        }
    }
}
