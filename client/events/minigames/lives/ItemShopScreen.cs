using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>All ways to get more of something that a game costs.</summary>
/// <remarks>What was got first is the answer of the screen, even if it stays open for more. It does so, too, for whoever has gone to the bank.</remarks>
public abstract class ItemShopScreen : UIScreen<PurchaseResult?>
{
    protected const float Gap = 24;
    const float Margin = 56;

    readonly SimpleList<ItemUIView, LifeUIStateData> _lifesList;

    bool _hasResult;

    protected ItemShopScreen() : this(new(() => new ItemUIView()) { container = new Panel { With = [new Row { Gap = Gap, Align = new(.5f) }], Rect = { Anchor = Anchor.FillTop } } })
    {
        _lifesList.container.Rect.Margins = new(0, 84, 0, 0);
        _lifesList.container.Rect.Size = new(0, ItemUIView.Size.Y);
        Popup = new("", 700, 560) { Closing = Close };
        Popup.Content.Add(_lifesList.container);
        Children = [Popup];
    }

    /// <param name="lifesList">Lies in a window of the screen's own.</param>
    protected ItemShopScreen(SimpleList<ItemUIView, LifeUIStateData> lifesList)
    {
        _lifesList = lifesList;
        SubscribeWhenActive(ShowCosts).To<Inventory>();
    }

    public IEnumerable<ItemUIView> Rows => _lifesList.Elements;

    /// <summary>None if the screen has a window of its own.</summary>
    protected Popup? Popup { get; }

    protected virtual TitleBoard Title => Popup!.Board;

    public ItemUIView GetFreeItem() => _lifesList.Elements.First(row => row.StateType == ItemUIStateType.Free);

    /// <summary>The player has got something, and can get more.</summary>
    public void SetResult(PurchaseResult result) => SetResultInternal(result);

    protected abstract IEnumerable<LifeUIStateData> GetLifesList();

    /// <summary>To be called when it is known what the shop is for.</summary>
    protected void SetupInternal()
    {
        _lifesList.SetData(GetLifesList().Where(row => row.CanShowState));
        Popup?.Rect.Size = new(MathF.Max(620, _lifesList.itemsCount * (ItemUIView.Size.X + Gap) - Gap + 2 * Margin), Popup.Rect.Size.Y);
    }

    protected override void Arrange() => Popup?.Object.Scale = new(FitWidth(Popup.Rect.Size.X));

    protected override void SetResultInternal(PurchaseResult? result)
    {
        if (_hasResult)
            return;
        _hasResult = result is { HasError: false };
        base.SetResultInternal(result);
    }

    protected internal override Task OnOpen()
    {
        _hasResult = false;
        return base.OnOpen();
    }

    void ShowCosts()
    {
        foreach (var row in Rows)
            (row.CurrentState as ItemUIOfferState)?.ShowCost();
    }
}
