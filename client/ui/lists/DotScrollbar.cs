namespace Corvane.Gui;

/// <summary>Shows a row of dots, one for each page, and highlights the one of the open page. Clicking a dot requests its page.</summary>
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

    /// <summary>Raised when the player clicks a dot, with the index of its page.</summary>
    public event Action<int>? changed;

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
