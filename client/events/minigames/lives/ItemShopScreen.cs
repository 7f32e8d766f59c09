using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>A shop that offers all ways to get one item, such as lives for a game.</summary>
/// <remarks>The shop can stay open after the player has got something. Its result describes only what the player got first.</remarks>
public abstract class ItemShopScreen : UIScreen<PurchaseResult?>
{
    protected const float Gap = 24;
    const float Margin = 56;

    readonly SimpleList<ItemUIView, LifeUIStateData> _offers;

    bool _hasResult;

    protected ItemShopScreen()
        : this(new(() => new ItemUIView()) { container = new Panel { With = [new Row { Gap = Gap, Align = new(.5f) }], Rect = { Anchor = Anchor.FillTop } } })
    {
        _offers.container.Rect.Margins = new(0, 84, 0, 0);
        _offers.container.Rect.Size = new(0, ItemUIView.Size.Y);
        Popup = new("", 700, 560) { Closing = Close };
        Popup.Content.Add(_offers.container);
        Children = [Popup];
    }

    /// <summary>Creates a shop without the usual <see cref="Popup"/>.</summary>
    /// <param name="offers">The list of offers. The subclass places it in its own window.</param>
    protected ItemShopScreen(SimpleList<ItemUIView, LifeUIStateData> offers)
    {
        _offers = offers;
        SubscribeWhenActive(ShowCosts).To<Inventory>();
    }

    public IEnumerable<ItemUIView> Rows => _offers.Elements;

    /// <summary>The popup with the offers, or null if the screen has its own window.</summary>
    protected Popup? Popup { get; }

    /// <summary>The board with the shop's title. Subclasses without a <see cref="Popup"/> must override this.</summary>
    protected virtual TitleBoard Title => Popup!.Board;

    public ItemUIView GetFreeItem() => _offers.Elements.First(row => row.StateType == ItemUIStateType.Free);

    /// <summary>Sets the screen's result without closing the screen, because the player can get more. Later results are ignored.</summary>
    public void SetResult(PurchaseResult result) => SetResultInternal(result);

    protected abstract IEnumerable<LifeUIStateData> GetLifesList();

    /// <summary>Fills the list of offers. Subclasses call this when they know what to sell.</summary>
    protected void SetupInternal()
    {
        _offers.SetData(GetLifesList().Where(row => row.CanShowState));
        float contentWidth = _offers.itemsCount * (ItemUIView.Size.X + Gap) - Gap;
        Popup?.Rect.Size = new(MathF.Max(620, contentWidth + 2 * Margin), Popup.Rect.Size.Y);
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
