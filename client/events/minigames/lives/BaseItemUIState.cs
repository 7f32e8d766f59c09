using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>The content of a card in an <see cref="ItemShopScreen"/>: the item with its amount, and the button that gets it for the player.</summary>
/// <remarks>Each way to get the item has a subclass. In names, a life is the item, even if it is something else, such as energy.</remarks>
public abstract class BaseItemUIState : UIComponent
{
    /// <summary>The distance from the lower edge of the card to the centre of the button, in UI units.</summary>
    protected const float ButtonY = 64;

    readonly NestedLock _buyButtonLock;
    readonly Panel _picture = new();
    readonly Label _lifeCountArea;
    readonly bool _isFood;

    /// <param name="tone">The colour of the button.</param>
    /// <param name="foodFor">If the item is food, the icon of what the player gets for eating it, such as energy. Otherwise null.</param>
    protected BaseItemUIState(Tone tone, string? foodFor)
    {
        BuyButton = new(tone) { FontSize = 36, IgnoresDoubleClicks = true, Clicked = () => BuyLife().Forget() };
        _buyButtonLock = new(_ => UpdateButton());
        Rect.Size = ItemUIView.Size;
        Children = [_picture.In(Anchor.Fill), BuyButton.Sized(260, 84).On(Anchor.Bottom, y: ButtonY), CountdownLayer.In(Anchor.Fill)];
        _isFood = foodFor != null;
        _lifeCountArea = foodFor == null ? AddCard() : AddPlate(foodFor);
    }

    public BlockButton BuyButton { get; }

    protected Image IconArea { get; } = new() { KeepsAspect = true, TakesPointers = false };

    /// <summary>The parent for the countdown of a subclass. It is in front of a card, but behind the amount of food.</summary>
    protected Panel CountdownLayer { get; } = new();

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

    /// <summary>The amount of the item. For food, the amount of what the player gets for eating it.</summary>
    public int Count
    {
        get;
        protected set
        {
            field = value;
            _lifeCountArea.Localized(_isFood ? (LString)$"+{value:N0}" : GlobalKeys.XValueMerged[value]);
        }
    }

    /// <summary>Shows one way to get the item. Subclasses set the icon, the <see cref="Count"/>, and the text or price on the button.</summary>
    public abstract void SetData(LifeUIStateData data);

    /// <summary>Updates the price, if any. It shows whether the player can pay it, so it depends on the wallet.</summary>
    public virtual void ShowCost() { }

    /// <summary>Hides the card with the item and its amount, for screens that show them in their own way. Doesn't hide the amount of food.</summary>
    public void ShowOnlyButton() => _picture.Object.Active = false;

    /// <summary>Disables the button until the result is disposed.</summary>
    public LockInstance LockBuyButton() => _buyButtonLock.Lock();

    /// <summary>Gets the item for the player, for example by a purchase. The button is disabled until the task completes.</summary>
    protected abstract Task OnBuyLifeClick();

    protected static Task ShowRewards(IEnumerable<ItemStack> rewards) => ScreenController.Screen<SuccessBuyScreen>().Show(rewards).WaitForClose();

    async Task BuyLife()
    {
        using var busy = LockBuyButton();
        await OnBuyLifeClick();
    }

    void UpdateButton() => BuyButton.Interactable = CanBuy && !_buyButtonLock.Locked;

    /// <summary>Shows the item on a card.</summary>
    /// <returns>The label for the amount.</returns>
    Label AddCard()
    {
        var amount = Lettering.Outlined("", 44, Tone.Honey.Ink);
        _picture.Object.Add(new BlockShape(Palette.Card, 26, 7).Drawn());
        _picture.Add(
            new PlateShape(Color.Hex(0xFFF0C9), 92).Drawn().Sized(184, 184).On(Anchor.Top, y: 128),
            IconArea.Sized(164, 164).On(Anchor.Top, y: 122),
            amount.On(Anchor.Top, y: 232));
        return amount;
    }

    /// <summary>Shows food on a plate, without a card.</summary>
    /// <inheritdoc cref="AddCard"/>
    Label AddPlate(string gainIcon)
    {
        var gain = new Amount(gainIcon, "", 32);
        _picture.Add(
            new PlateShape(Palette.White, 112) { HasShadow = true, Line = (Palette.Biscuit, 4) }.Drawn().Sized(224, 224).On(Anchor.Top, y: 126),
            IconArea.Sized(164, 164).On(Anchor.Top, y: 122));
        this.Add(new Pill(54, gain).On(Anchor.Top, y: 226));
        return gain.Label;
    }
}
