namespace Corvane.Gui;

/// <summary>Shows a count and its limit, such as "3/5". When the limit is reached, another component replaces the numbers.</summary>
public sealed class SimpleItemWithLimitView : SimpleItemView, IDataView<SimpleItemWithLimitView.Data>
{
    readonly SceneObject _countRoot, _limitReachedRoot;
    Data? _data;

    /// <summary>The limit, such as "/5".</summary>
    readonly LText _secondCount;

    public SimpleItemWithLimitView(UIComponent limitReached, float size = 46) : base(size)
    {
        _secondCount = new LText(Lettering.Plain("", size * .5f, Palette.Mocha));
        _countRoot = new Row { Align = new(0, .5f), Children = [count, _secondCount] };
        _limitReachedRoot = limitReached;
        Children = [icon, _countRoot, _limitReachedRoot];
    }

    public Sprite? Icon => _data?.icon;

    public void SetData(Data data)
    {
        _data = data;
        SetData((data.icon, data.count));
        _secondCount.text = GlobalKeys.RelativeTip[data.limit];
        _countRoot.Active = !data.IsComplete;
        _limitReachedRoot.Active = data.IsComplete;
    }

    public sealed class Data
    {
        public Sprite? icon { get; init; }
        public int count { get; init; }
        public int limit { get; init; }
        public bool IsComplete => count >= limit;
    }
}
