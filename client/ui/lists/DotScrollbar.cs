namespace Corvane.Gui;

/// <summary>A dot for each page of something that is turned page by page. A click on a dot asks for its page.</summary>
public class DotScrollbar : UIComponent
{
    readonly SimpleList _list;

    public DotScrollbar()
    {
        _list = new() { prefab = () => MakeDot(), OnClickItem = page => changed?.Invoke(page), With = [new Row { Align = new(.5f), FitsWidth = true }] };
        Rect.Size = new(float.NaN, 56);
        With = [new Row { Align = new(.5f) }];
        Children = [_list];
    }

    /// <summary>Gets the page that is asked for.</summary>
    public event Action<int>? changed;

    /// <summary>The page that is open.</summary>
    public int active { get; private set; }

    public int count { get; private set; }

    public virtual void SetParameters(int count, int active)
    {
        if ((this.count, this.active) == (count, active))
            return;
        (this.count, this.active) = (count, active);
        _list.SetData(Enumerable.Range(0, count).Select(page => page == active));
    }

    protected IEnumerable<DotView> Dots => _list.Elements<DotView>();

    protected virtual DotView MakeDot() => new();
}
