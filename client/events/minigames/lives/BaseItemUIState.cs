using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>The content of a card in an <see cref="ItemShopScreen"/>: one way to get an item, with the amount and the button for it.</summary>
/// <remarks>In all names here, a life is the item that the shop offers, even if it is something else, such as energy.</remarks>
public abstract class BaseItemUIState : UIComponent
{
    /// <summary>The distance from the lower edge of the card to the centre of the button, in UI units.</summary>
    protected const float ButtonY = 64;

    readonly ShapeImage _card = new BlockShape(Palette.Card, 26, 7).Drawn();
    readonly ShapeImage _plate = new PlateShape(Color.Hex(0xFFF0C9), 92).Drawn();
    readonly Label _lifeCountArea = Lettering.Outlined("", 44, Tone.Honey.Ink);
    readonly NestedLock _buyButtonLock;

    /// <summary>The label with what the player gets for eating the food. Null if <see cref="PutOnPlate"/> wasn't called.</summary>
    Amount? _gain;

    protected BaseItemUIState(Tone tone)
    {
        BuyButton = new(tone) { FontSize = 36, IgnoresDoubleClicks = true, Clicked = () => BuyLife().Forget() };
        _buyButtonLock = new(_ => UpdateButton());
        With = [_card];
        Rect.Size = ItemUIView.Size;
        Children =
        [
            _plate.Sized(184, 184).On(Anchor.Top, y: 128),
            IconArea.Sized(164, 164).On(Anchor.Top, y: 122),
            _lifeCountArea.On(Anchor.Top, y: 232),
            BuyButton.Sized(260, 84).On(Anchor.Bottom, y: ButtonY)
        ];
    }

    public BlockButton BuyButton { get; }

    protected Image IconArea { get; } = new() { KeepsAspect = true, TakesPointers = false };

    /// <summary>Whether the item can be obtained now. Otherwise the button is disabled.</summary>
    protected bool CanBuy
    {
        get;
        set
        {
            field = value;
            UpdateButton();
        }
    } = true;

    public int Count
    {
        get;
        protected set
        {
            field = value;
            _lifeCountArea.Localized(GlobalKeys.XValueMerged[value]);
            _gain?.Text = $"+{value:N0}";
        }
    }

    /// <summary>Shows one way to get the item. Subclasses set the icon, the <see cref="Count"/>, and the text or price on the button.</summary>
    public abstract void SetData(LifeUIStateData data);

    /// <summary>Updates the price, if any. It shows whether the player can pay it, so it depends on the wallet.</summary>
    public virtual void ShowCost() { }

    /// <summary>Shows the item on a plate instead of a card. Used for food, which the player eats to get something else, such as energy.</summary>
    /// <param name="icon">The icon of what the player gets for eating the food.</param>
    /// <remarks>Call it once, before <see cref="SetData"/>.</remarks>
    public void PutOnPlate(string icon)
    {
        _card.Enabled = false;
        _lifeCountArea.Object.Active = false;
        _gain = new(icon, "", 32);
        this.Add(new Pill(54, _gain).On(Anchor.Top, y: 226));
        _plate.Shape = new PlateShape(Palette.White, 112) { HasShadow = true, Line = (Palette.Biscuit, 4) };
        _plate.Sized(224, 224).On(Anchor.Top, y: 126);
    }

    /// <summary>Hides the card, the item and its amount, for screens that show the item in their own way.</summary>
    public void ShowOnlyButton()
    {
        _card.Enabled = false;
        _plate.Object.Active = IconArea.Object.Active = _lifeCountArea.Object.Active = false;
    }

    public LockInstance LockBuyButton() => _buyButtonLock.Lock();

    /// <summary>Gets the item for the player, for example by a purchase. The button is disabled until the task completes.</summary>
    protected abstract Task OnBuyLifeClick();

    protected static Task ShowRewards(IEnumerable<ItemStack> rewards) => ScreenController.Screen<SuccessBuyScreen>().Show(rewards).WaitForClose();

    async Task BuyLife()
    {
        if (_buyButtonLock.Locked)
            return;
        using var busy = LockBuyButton();
        await OnBuyLifeClick();
    }

    void UpdateButton() => BuyButton.Interactable = CanBuy && !_buyButtonLock.Locked;
}
