namespace Corvane.Gui;

/// <summary>Shows a count and its limit, such as "3/5". When the limit is reached, another component replaces the numbers.</summary>
public sealed class SimpleItemWithLimitView : SimpleItemView, IDataView<SimpleItemWithLimitView.Data>
{
    readonly SceneObject _countRoot, _limitReachedRoot;
    readonly LText _limit;

    /// <param name="limitReached">Visible instead of the numbers when the limit is reached, such as a check mark.</param>
    public SimpleItemWithLimitView(UIComponent limitReached, float size = 46) : base(size)
    {
        _limit = new LText(Lettering.Plain("", size * .5f, Palette.Mocha));
        _countRoot = new Row { Align = new(0, .5f), Children = [count, _limit] };
        _limitReachedRoot = limitReached;
        Children = [icon, _countRoot, _limitReachedRoot];
    }

    public Sprite? Icon { get; private set; }

    public void SetData(Data data)
    {
        Icon = data.icon;
        SetData((data.icon, data.count));
        _limit.text = GlobalKeys.RelativeTip[data.limit]; // With a slash, such as "/5".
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
