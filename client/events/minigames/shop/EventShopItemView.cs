using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Trade;

namespace Corvane.Gui.Events;

/// <summary>An offer on a shelf of an event's shop, with its price or the reason why it can't be bought.</summary>
public sealed class EventShopItemView : UIComponent, IDataView<EventShopItemView.Data>
{
    public const float Width = 282, Height = 376;

    /// <summary>The distance from the top of the view to the shelf on which the item stands, in UI units.</summary>
    const float Floor = 270;

    /// <summary>The distance from the top of the view to the centre of the button below the shelf, in UI units.</summary>
    const float ButtonY = Floor + 62;

    const float ButtonWidth = 224;

    static readonly Lkey AllBoughtText = new("Digger.EventShop.Bought", "Sold out"), PlayerHasItemText = new("Digger.EventShop.Exists", "You own it");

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
            _itemView.On(Anchor.Top, y: Floor - 92),
            _padlock.On(Anchor.Top, y: Floor - 70),
            _limit.On(Anchor.Top, 92, Floor - 186),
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

    public void Explain()
    {
        if (_data?.Requirement is { } missing)
            ScreenController.Screen<PopulationLimitScreen>().Show((missing, PopulationLimitScreen.Character.Vova)).Forget();
        else if (_data != null)
            Object.GetAbove<EventShopRenderer>()?.Tooltip.Show(_itemView.Rect, _data.Item);
    }

    async Task OnBuyButtonClick()
    {
        if (!CanBuy || _buying.Locked || _data is not { } data)
            return;
        using var busy = _buying.Lock();
        // So far, only the digging event has a shop, so analytics gets its location.
        var request = new Promotions.EventShopBuyItem { itemIndex = data.Index, data = data.behavior.EventData };
        var response = await data.behavior.Send(request, data.Cost, LocationType.GoldDiggerMiniGame);
        if (response == null)
            return;
        bool isShopOpen = await ShowRewards(data, [.. response.rewards ?? []]);
        if (isShopOpen)
            data.onBuyItemCallback(data.Index);
    }

    /// <summary>Shows the items that the player has bought.</summary>
    /// <returns>False if the shop was closed, because the purchase was a new decoration that is shown in the town.</returns>
    static async Task<bool> ShowRewards(Data data, ItemStack[] rewards)
    {
        bool isChest = data.Item.stackType == StackType.DropTable;
        if (isChest && data.Item.dropTable is SurpriseDecorChest chest)
        {
            bool leadsToTown = await GameSceneBureau.OpenSurpriseDecorChest(chest, rewards);
            return !leadsToTown;
        }
        if (isChest)
            await ScreenController.Screen<ChestScreen>().Show(new ChestScreen.Data(data.Item.dropTable, rewards)).WaitForClose();
        else
            await data.behavior.ShowPurchasedItems(rewards).WaitForClose();
        return true;
    }

    /// <summary>An offer as it was when the shop was last updated. After a purchase, the shop creates new data.</summary>
    public sealed record Data(EventShopItemData itemInfo, IEventWithShopBehavior behavior, Action<int> onBuyItemCallback)
    {
        /// <summary>Stands for the next copy of a decoration that the player will place, instead of the index of an existing copy.</summary>
        const int NextCopy = -1;

        public int Index => itemInfo.index;
        public ItemStack Item => itemInfo.item.item;
        public ItemStack[] Cost => itemInfo.cost;
        public int InStockAmount => Math.Max(0, itemInfo.item.buyLimit - itemInfo.boughtAmount);

        /// <summary>Whether the offer is a skin that the player already has, in the town or in the inventory.</summary>
        public bool PlayerHasSkin { get; } = itemInfo.item.item is { stackType: StackType.CitySlotSkin } skin
            && (Inventory.InstanceReadonly.Count(skin) > 0 || PlayerCity.InstanceReadonly.HasSkin(skin.citySlotSkin));

        /// <summary>The first unmet requirement for placing the item on the farm. Null if there is none.</summary>
        public Requirement? Requirement { get; } =
            itemInfo.item.item is { stackType: StackType.FarmDecor } decor ? decor.decorData.GetRequirement(NextCopy) : null;

        public bool IsSoldOut => PlayerHasSkin || InStockAmount == 0;

        /// <summary>A short text that says why the player can't buy the item. Null if the player can.</summary>
        public LString? Obstacle => this switch
        {
            { Requirement: { type: Requirement.Type.Level, value: var level } } => GlobalKeys.LevelNumber[level],
            { Requirement: { } missing } => missing.ToLStringShort(),
            { InStockAmount: 0 } => AllBoughtText,
            { PlayerHasSkin: true } => PlayerHasItemText,
            _ => null,
        };
    }
}
