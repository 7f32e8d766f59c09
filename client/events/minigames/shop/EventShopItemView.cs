using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Trade;

namespace Corvane.Gui.Events;

/// <summary>An offer on a shelf of an event's shop, with its price or the reason why it can't be bought.</summary>
/// <remarks>EventShopItemView.Data.cs contains the rules for the offer.</remarks>
public sealed partial class EventShopItemView : UIComponent, IDataView<EventShopItemView.Data>
{
    /// <summary>The size of the view, and the distance from its top to the board on which the item stands, in UI units.</summary>
    public const float Width = 282, Height = 376, ShelfY = 270;

    /// <summary>The distances from the top of the view to the centres of the item and of the button below the shelf, in UI units.</summary>
    const float ItemY = 178, ButtonY = 332;

    const float ButtonWidth = 224;

    readonly ThingView _itemView = new(206);
    readonly Label _limitCounter = Lettering.Plain("", 28);
    readonly Pill _limit;
    readonly CostList _costView;
    readonly Label _inactiveDesc = Lettering.Plain("", 30, Tone.Off.Ink).Centred();
    readonly ShapeImage _inactiveState = new BlockShape(Tone.Off, 24, 7).Drawn();
    readonly Image _padlock = Icons.Image("lock", 96);
    readonly NestedLock _buying = new();
    Data? _data;

    public EventShopItemView()
    {
        BuyButton = new(Tone.Leaf) { IgnoresDoubleClicks = true, Clicked = () => OnBuyButtonClick().Forget() };
        _costView = new(BuyButton, 60);
        _limit = new(44, _limitCounter) { Color = Palette.Butter };
        _inactiveState.Add(_inactiveDesc.In(Anchor.Fill, new(14, 4, 14, 10)));
        Rect.Size = new(Width, Height);
        With = [new TouchArea(), new Button { Clicked = Explain }];
        Children =
        [
            _itemView.On(Anchor.Top, y: ItemY),
            _padlock.On(Anchor.Top, y: ItemY + 22),
            _limit.On(Anchor.Top, 92, ItemY - 94),
            BuyButton.Sized(ButtonWidth, 78).On(Anchor.Top, y: ButtonY),
            _inactiveState.Sized(ButtonWidth, 74).On(Anchor.Top, y: ButtonY)
        ];
    }

    public BlockButton BuyButton { get; }

    /// <summary>The index of the offer, or -1 before <see cref="SetData"/>.</summary>
    public int ItemIndex => _data?.Index ?? -1;

    public bool CanBuy => _data is { Obstacle: null };

    public void SetData(Data data)
    {
        _data = data;
        bool canBuy = CanBuy;
        _itemView.SetData(data.Item);
        _itemView.IsGrey = !canBuy;
        _limit.Object.Active = BuyButton.Object.Active = canBuy;
        _inactiveState.Object.Active = !canBuy;
        _padlock.Object.Active = data.Requirement != null;
        _limitCounter.Localized(GlobalKeys.XValue[data.InStockAmount]);
        _costView.SetData(data.Cost);
        _inactiveDesc.Localized(data.Obstacle);
    }

    /// <summary>Tells the player which requirement is missing or, if there is none, what the item is.</summary>
    public void Explain()
    {
        if (_data?.Requirement is { } missing)
            ScreenController.Screen<PopulationLimitScreen>().Show((missing, PopulationLimitScreen.Character.Vova)).Forget();
        else if (_data != null)
            Object.GetAbove<EventShopRenderer>()?.Tooltip.Show(_itemView.Rect, _data.Item);
    }

    /// <summary>Buys the item, shows it to the player, and then lets the shop continue.</summary>
    async Task OnBuyButtonClick()
    {
        if (!CanBuy || _buying.Locked || _data is not { } data)
            return;
        using var busy = _buying.Lock();
        var request = new Promotions.EventShopBuyItem { itemIndex = data.Index, data = data.behavior.EventData };
        // Analytics always gets the location of the digging event, because no other event has a shop.
        var response = await data.behavior.Send(request, data.Cost, LocationType.GoldDiggerMiniGame);
        // The player can't pay, even after an offer of the missing items, or the event has ended.
        if (response == null)
            return;
        bool leadsToTown = await ShowPurchase(data, [.. response.rewards ?? []]);
        if (!leadsToTown)
            data.onBuyItemCallback(data.Index);
    }

    /// <summary>Shows what the player has bought. Completes when the player has closed the screen.</summary>
    /// <returns>True if the shop closes, too, because the player now gets to see a new decoration in the town.</returns>
    static async Task<bool> ShowPurchase(Data offer, ItemStack[] goods)
    {
        if (offer.Item.stackType != StackType.DropTable)
            await offer.behavior.ShowPurchasedItems(goods).WaitForClose();
        else if (offer.Item.dropTable is SurpriseDecorChest chest)
            return await GameSceneBureau.OpenSurpriseDecorChest(chest, goods);
        else
            await ScreenController.Screen<ChestScreen>().Show(new ChestScreen.Data(offer.Item.dropTable, goods)).WaitForClose();
        return false;
    }
}
