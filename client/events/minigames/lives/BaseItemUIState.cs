using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>The content of a card in an <see cref="ItemShopScreen"/>: the item with its amount, and the button that gets it for the player.</summary>
/// <remarks>Each way to get the item has a subclass. In names, a life is the item, even if it is something else, such as energy.</remarks>
public abstract class BaseItemUIState : UIComponent
{
    /// <summary>The distance from the lower edge of the card to the centre of the button, in UI units.</summary>
    protected const float ButtonY = 64;

    readonly NestedLock _buyButtonLock;
    readonly ItemPicture _picture;

    protected BaseItemUIState(Tone tone, ItemPicture picture)
    {
        _picture = picture;
        BuyButton = new(tone) { FontSize = 36, IgnoresDoubleClicks = true, Clicked = () => BuyLife().Forget() };
        _buyButtonLock = new(_ => UpdateButton());
        Rect.Size = ItemUIView.Size;
        Children = [picture.In(Anchor.Fill), BuyButton.Sized(260, 84).On(Anchor.Bottom, y: ButtonY), CountdownLayer.In(Anchor.Fill), .. picture.Foreground];
    }

    public BlockButton BuyButton { get; }

    protected Image IconArea => _picture.Icon;

    /// <summary>The parent for the countdown of a subclass. It is in front of the picture, but behind its <see cref="ItemPicture.Foreground"/>.</summary>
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

    /// <summary>The amount of the item. For food, the energy that the player gets for eating it.</summary>
    public int Count
    {
        get;
        protected set
        {
            field = value;
            _picture.SetAmount(value);
        }
    }

    /// <summary>Shows one way to get the item. Subclasses set the icon, the <see cref="Count"/>, and the text or price on the button.</summary>
    public abstract void SetData(LifeUIStateData data);

    /// <summary>Updates the price, if any. It shows whether the player can pay it, so it depends on the wallet.</summary>
    public virtual void ShowCost() { }

    /// <summary>Hides the picture, for screens that show the item and its amount in their own way. Doesn't hide the amount of food.</summary>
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
}
