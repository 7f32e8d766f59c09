namespace Corvane.Gui;

/// <summary>Shows a count and its limit, such as "3/5". When the limit is reached, another component replaces the numbers.</summary>
public sealed class SimpleItemWithLimitView : SimpleItemView, IDataView<SimpleItemWithLimitView.Data>
{
    readonly SceneObject _countRoot, _limitReachedRoot;
    readonly LText _secondCount;
    Data? _data;

    /// <param name="limitReached">Replaces the numbers when the limit is reached.</param>
    public SimpleItemWithLimitView(UIComponent limitReached, float size = 46) : base(CreateIcon(size), new LText(Lettering.Plain("", size * .65f)))
    {
        _secondCount = new LText(Lettering.Plain("", size * .5f, Palette.Mocha));
        _limitReachedRoot = limitReached.Object;
        _countRoot = new Panel { With = [new Row { Align = new(0, .5f) }], Children = [count, _secondCount] }.Object;
        With = [new Row { Align = new(0, .5f), Gap = size * .1f }];
        Children = [icon, _countRoot, _limitReachedRoot];
    }

    public sealed class Data
    {
        public Sprite? icon { get; init; }
        public int count { get; set; }
        public int limit { get; init; }
    }

    public Sprite? Icon => _data?.icon;

    public void SetData(Data data)
    {
        _data = data;
        SetData((data.icon, data.count));
        bool isReached = data.count >= data.limit;
        if (!isReached)
            _secondCount.text = GlobalKeys.RelativeTip[data.limit];
        _countRoot.Active = !isReached;
        _limitReachedRoot.Active = isReached;
    }
}
